#include "modes/tower/climb/LayerTrailRanking.h"

#include "Utils/ResourceUtils.h"
#include "Utils/SoundUtils.h"
#include "modes/tower/TowerController.h"
#include "modes/tower/TowerModel.h"
#include "ui/Kit.h"
#include "ui/icons/Badges.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/LayerCommFormation.h"
#include "ui/text/PlainText.h"

using namespace engine;

bool LayerTrailRanking::init(TOWER_TYPE mode) {
    if (!initPopup("Image/UINewtower/UINewtower_RankingList.ExportJson", "Img_Ranking_Bg", "Btn_Close"))
        return false;
    setVisible(false);
    const Own<Widget> pattern = takePattern(getRoot(), "RankNode");
    mList = LazyList::createIn(getRoot()->need("ScrollView_Content"), {pattern->getContentSize()}, pattern,
                               [this](Widget* node, int index) { fillRankNode(node, mRows[index]); });
    CustomScrollBar::addTo(mList);
    TowerModel::getInstance()->addObserver(this);
    TowerController::getInstance()->handleRanking(mode);
    SoundUtils::playSoundEffect(kPopupSound);
    return true;
}

void LayerTrailRanking::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    if (event.id != OBS_TOWER_TOWER_RANKING && event.id != OBS_TOWER_TRAIL_RANKING) return;
    const auto& ranking = *event.data.as<const tagUI_TRAIL_RANKING_PARAM>();
    mRows = ranking.list;
    setText(getRoot(), "Lab_Ranking", ranking.orderNum);
    mList->setCount(mRows.size());
    setVisible(true);
}

void LayerTrailRanking::fillRankNode(Widget* node, const tagRankingData& player) {
    setPicture(node, "Img_Rank", getMedalPath(player.index + 1));
    setText(node, "Lab_Rank", player.isTopThree ? "" : std::to_string(player.index + 1));
    putIcon(node->need("Pnl_Head"),
            UIToolHeader::create(ResourceUtils::getSmallIconPath(player.petResId), UIToolHeader::kNoTool));
    setPlainText(node, "Lab_Name", player.nickname, 250);
    setText(node, "Lab_Top", format("%d层", player.topId));
    bindButton(node->need("Pnl_Head"), [this, index = player.index] { onRankingNodeClicked(index); });
}

void LayerTrailRanking::onRankingNodeClicked(size_t index) {
    if (index >= mRows.size()) return;
    const tagRankingData& player = mRows[index];
    showPopup(LayerCommFormation::create({.resID = player.petResId,
                                          .name = player.nickname,
                                          .group = player.group,
                                          .atk = player.totalAtk,
                                          .pvporder = player.index,
                                          .vipLevel = player.vipLevel,
                                          .matrixIds = player.matrixIds}));
}
