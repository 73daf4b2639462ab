#include "modes/tower/trial/OpNode.h"

#include <algorithm>

#include "Utils/ResourceUtils.h"
#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

constexpr const char* kDifficultyNames[] = {"jiandan", "putong", "kunnan"};
constexpr size_t kCells = 9;
constexpr int kNobody = -1;

int getResId(int opponentId, matrixData cell) {
    if (cell.id < 0 || opponentId == 0) return kNobody;
    if (opponentId > 0) return cell.id / 100;
    const RowData* monster = DataManager::getInstance()->searchMonsterById(cell.id);
    return monster ? monster->getIntData("resID") : kNobody;
}

}  // namespace

bool OpNode::init(const tagUI_TOWER_OP_PARAM& opponent, std::function<void()> onChallenge) {
    Panel* root = LayoutReader::need("Image/UINewtower/UINewtower_OpHeroBg.ExportJson");
    setName("OpNode_" + std::to_string(opponent.index));
    setContentSize(root->getContentSize());
    addChild(root);
    mFlipAngle = static_cast<float>(opponent.index - 2) * 30 + 90;

    const char* difficulty = kDifficultyNames[opponent.index - 1];
    setPicture(this, "Img_Title", format("Image/UINewtower/Icon/img_%s.png", difficulty));
    setPicture(this, "Img_Face", format("Image/UINewtower/Icon/btn_%s_1.png", difficulty));
    setText(this, "Lab_Score", opponent.score);
    setText(this, "Lab_Seals", format("X%d", opponent.star));
    setText(this, "Lab_Level", format("LV%d", opponent.level));
    setPlainText(this, "Lab_Name", opponent.name, 170);
    setText(this, "Lab_Power", opponent.totalAtk);
    showPortrait(opponent);
    fillLineUp(opponent);
    bindButtons(this, {{"Img_Face", [this] { flip(); }}, {"Btn_Op_Challenge", std::move(onChallenge)}});
    return true;
}

void OpNode::showPortrait(const tagUI_TOWER_OP_PARAM& opponent) {
    const auto leader =
        std::ranges::find_if(opponent.matrixIds, [](matrixData cell) { return cell.id != -1; });
    const int resId = leader != opponent.matrixIds.end() ? getResId(opponent.id, *leader) : kNobody;
    if (resId == kNobody) return;
    setPicture(this, "Img_Portrait", ResourceUtils::getHeroCompleteCardPath(resId));
    std::vector<float> point;
    if (const RowData* row = DataManager::getInstance()->searchCardAcPointById(resId))
        StringFormat::parseCsvFloatVec(row->getStringData("point"), point);
    if (point.size() >= 2) need("Img_Portrait")->setAnchorPoint({point[0], point[1]});
}

void OpNode::fillLineUp(const tagUI_TOWER_OP_PARAM& opponent) {
    Widget* lineUp = need("Pnl_LineUp");
    for (size_t i = 0; i < kCells; ++i) {
        const int resId =
            i < opponent.matrixIds.size() ? getResId(opponent.id, opponent.matrixIds[i]) : kNobody;
        auto* icon = UIToolHeader::create(ResourceUtils::getSmallIconPath(resId), UIToolHeader::kNoTool);
        if (resId != kNobody) icon->setStarsNum(opponent.quaList[i], kStarsInsideBottom);
        icon->setScale(0.66f);
        // The front row is on the right, as the player's own is.
        const Vec2 cell{1 - static_cast<float>(i / 3), 1 - static_cast<float>(i % 3)};
        icon->setPosition(lineUp->getContentSize().middle() + cell * 70);
        lineUp->addChild(icon);
    }
}

void OpNode::flip() {
    Widget* frame = need("Img_Frame");
    if (frame->getRunningActionCount() > 0) return;
    frame->runAction(sequence({orbit(0.3f, 0, mFlipAngle),
                               call([this] { showForamtion(!need("Pnl_LineUp")->isVisible()); }),
                               orbit(0.3f, mFlipAngle + 180, 180 - mFlipAngle)}));
}

void OpNode::showForamtion(bool show) {
    setShown(this, "Pnl_LineUp", show);
    setShown(this, "Pnl_Prize", !show);
}

void OpNode::updateState(bool enabled) {
    setUsable(need("Btn_Op_Challenge"), enabled);
}
