/*
 * Hands the parts of one reply to the models that keep them, in the order the caller names. If the
 * main hero's level rose by it, LevelUpController gets the energy and power from before.
 */
#include "item/Changes.h"

#include "core/JsonRead.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "maincity/LevelUpController.h"

void mergeChanges(const Json::Value& changes, std::initializer_list<Change> order, Gains* gains) {
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    // Copied before the loop, since the merge may overwrite them in the model.
    const int energy = role.energy, power = role.power, level = HeroModel::getInstance()->getMainHeroLevel();
    for (Change change : order) {
        if (change == Change::Player)
            MainModel::getInstance()->updateData(changes, gains ? &gains->currencies : nullptr);
        else if (change == Change::Heroes)
            HeroModel::getInstance()->updateData(json::get(changes, "petList"));
        else
            ToolModel::getInstance()->updateToolJsonData(json::get(changes, "itemList"),
                                                         gains ? &gains->changedItems : nullptr,
                                                         gains ? &gains->newItems : nullptr);
    }
    // Going from level 11 to 12 counts; an unchanged level leaves the controller alone.
    if (HeroModel::getInstance()->getMainHeroLevel() > level)
        LevelUpController::getInstance()->setBefore(energy, power);
}
