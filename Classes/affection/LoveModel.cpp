#include "affection/LoveModel.h"

#include <algorithm>

void LoveModel::addNewPetId(int petId, bool) {
    if (petId >= 1 && !findNewPetId(petId)) mNewPetIds.push_back(petId);
}

bool LoveModel::findNewPetId(int petId) const {
    return std::find(mNewPetIds.begin(), mNewPetIds.end(), petId) != mNewPetIds.end();
}
