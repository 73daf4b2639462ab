/*
 * Keeps one level-up, with the player's energy and power before and after it, until a caller asks
 * for the popup. confirmLevelUp fills the record with today's numbers, so setBefore has to come
 * after it, or its values are overwritten. checkLevelUp adds the numbers after the level-up and
 * hands everything to the popup.
 */
#include "maincity/LevelUpController.h"

#include "core/MainModel.h"
#include "lineup/camp/StarsCampController.h"
#include "maincity/levelup/LayerLevelUp.h"
#include "maincity/levelup/LevelUpModel.h"
#include "ui/kit/PopupLayer.h"

void LevelUpController::confirmLevelUp(int level) {
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    mPending = {level, role.energy, role.power, role.energy, role.power};
}

void LevelUpController::setBefore(int energy, int power) {
    mPending.energyBefore = energy;
    mPending.powerBefore = power;
}

bool LevelUpController::checkLevelUp(std::function<void()> onClose) {
    if (mPending.level == 1) return false;
    noticeMainInfoLayer();
    StarsCampController::getInstance()->isShowNewCampRedFlag();

    // The exchange puts the level back to 1, so a second call returns false.
    tagUI_LEVEL_UP_PARAM levelUp = std::exchange(mPending, {});
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    levelUp.energyAfter = role.energy;
    levelUp.powerAfter = role.power;
    showPopup(LayerLevelUp::create(&levelUp, std::move(onClose)), stacking::kCelebration);
    return true;
}

void LevelUpController::noticeMainInfoLayer() {
    LevelUpModel::getInstance()->noticeMainInfoLayer();
}
