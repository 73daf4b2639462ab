/// The player's affection for his heroes: so far, which of them are new to it.
#pragma once

#include <vector>

#include "core/Singleton.h"

class LoveModel : public Singleton<LoveModel> {
public:
    /// Ids below 1, and heroes that are listed already, change nothing.
    void addNewPetId(int petId, bool fromBattle);
    bool findNewPetId(int petId) const;

private:
    LoveModel() = default;
    friend class Singleton<LoveModel>;

    std::vector<int> mNewPetIds;
};
