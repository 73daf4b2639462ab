#include "modes/tower/climb/LayerTrailRewardPreview.h"

#include "Utils/SoundUtils.h"
#include "modes/tower/TowerController.h"
#include "modes/tower/TowerModel.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

bool LayerTrailRewardPreview::init() {
    if (!initPopup("Image/UINewtower/UINewtower_Box.ExportJson", "Img_Preview_Bg", "Btn_Close")) return false;
    mRow = takePattern(getRoot(), "RewardPreviewNode");
    CustomScrollBar::addTo(getRoot()->need<ScrollView>("ScrollView_Content"));
    TowerModel::getInstance()->addObserver(this);
    TowerController::getInstance()->handleTowerReward();
    SoundUtils::playSoundEffect(kPopupSound);
    return true;
}

void LayerTrailRewardPreview::updateSelf(void* param) {
    if (eventOf(param).id != OBS_TOWER_REWARD_PREVIEW) return;
    const auto& floors = *eventOf(param).data.as<const std::vector<tagRewardPreviewParam>>();
    fillRows(getRoot()->need<ScrollView>("ScrollView_Content"), mRow, floors.size(), [&](Widget* row, int i) {
        setText(row, "Lab_Floor", format("第%d层", floors[i].floor));
        putItemRow(row->need("Pnl_Items"), toItemCounts(floors[i].rewardShow));
    });
}
