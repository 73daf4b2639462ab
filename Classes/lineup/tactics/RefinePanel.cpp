/*
 * Shows one tactics in the screen's upper panel and sends the requests to use or refine it. The
 * panel keeps just the place of the tactics in the model's list and looks it up for each redraw or
 * click. A click asks the rules for a reason against it, shows that reason as a tip or sends the
 * message; the view changes when the screen passes on the model's event.
 */
#include "lineup/tactics/RefinePanel.h"

#include "lineup/tactics/ModelTactics.h"
#include "lineup/tactics/TacticsController.h"
#include "lineup/tactics/TacticsEffects.h"
#include "lineup/tactics/TacticsRules.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

// The rows must be loaded, since their pointers are not checked here.
int getLowestRowLevel() {
    auto level = [](eRowType row) { return ModelTactics::getInstance()->getCurRowData(row)->level; };
    return std::min({level(ROW_FRONT), level(ROW_MIDDLE), level(ROW_BACK)});
}

}  // namespace

RefinePanel::RefinePanel(Widget* panel) : mPanel(panel) {
    bindButtons(panel, {{"Btn_Use", [this] { use(); }}, {"Btn_Refine", [this] { refine(); }}});
    setDeliberate({panel->need("Btn_Refine")}, [this] {
        const tacticsData* tactics = getTactics();
        return tactics ? tactics->level : 0;  // each takes more than the one before
    });
}

// Null while nothing is selected or the list has not come. The pointer should not be kept, because
// initFromSvr fills the list anew.
const tacticsData* RefinePanel::getTactics() const {
    return ModelTactics::getInstance()->findTactics(mSelected);
}

void RefinePanel::show(int index) {
    mSelected = index;
    updateDataRefineView();
}

// The first attribute is the present bonus, the second what the next level adds to it. At the top
// level there is no price, so the coin and its number are hidden.
void RefinePanel::updateDataRefineView() {
    const tacticsData* tactics = getTactics();
    if (!tactics) return;
    putIcon(mPanel->need("Img_ZhenFaIcon"), UIToolHeader::create(tactics->resId));
    setText(mPanel, "Lab_TacticsName", tactics->name);
    setShown(mPanel, "Lab_quality", tactics->actived);
    setText(mPanel, "Lab_quality", "当前品质:" + writeGrade(*tactics));
    setShown(mPanel, "Lab_Activation", !tactics->actived);
    setText(mPanel, "Lab_Activation", format("未激活 (等级%d级)", tactics->getLimitLevel()));
    setText(mPanel, "Lab_Attribute1", writeBonus(*tactics, tactics->attrValue));
    setText(mPanel, "Lab_Attribute2", writeBonus(*tactics, tactics->nextAttrAdd));

    const bool atTop = tactics->level >= kTopTacticsLevel;
    setText(mPanel, "Lab_CountCoin", atTop ? "" : std::to_string(tactics->costCoin));
    setShown(mPanel, "Img_refineLayer/Img_Coin", !atTop);
    for (auto [holder, itemId] :
         {std::pair{"Pnl_Item1", tactics->mat1Id}, {"Pnl_Item2", tactics->commonMatId}})
        putItemIcon(mPanel->need(holder), {itemId, getOwnedMaterial(itemId)});
    showRequirement(*tactics);
}

// Names the first thing that stands in the way, so the order of the cases matters. An inactive
// tactics shows the lowest row: rows at 3, 5 and 4 with a limit of 5 give "3/5" in red. Material
// is counted last: 12 held of 10 needed gives "12/10" in green.
void RefinePanel::showRequirement(const tacticsData& tactics) {
    auto write = [this](const char* caption, const std::string& count, bool enough) {
        setText(mPanel, "Lab_Tips4", caption);
        auto* label = mPanel->need<Text>("Lab_CountMaterial");
        label->setString(count);
        label->setTextColor(enough ? Rgb{84, 221, 81} : Rgb{255, 9, 9});
        label->setOutline(enough ? Rgb{29, 47, 7} : Rgb{27, 1, 1}, 2);
    };
    const int held = getRefineMaterial(tactics), limit = tactics.getLimitLevel();
    if (!tactics.actived)
        write("所需等级：", format("%d/%d", getLowestRowLevel(), limit), false);
    else if (tactics.level >= kTopTacticsLevel)
        write("已达最高级", "", true);
    else if (!ModelTactics::getInstance()->areRowsHighEnough(tactics))
        write("所需等级：", std::to_string(limit), false);
    else
        write("所需材料：", format("%d/%d", held, tactics.amount1), held >= tactics.amount1);
}

void RefinePanel::use() {
    const tacticsData* tactics = getTactics();
    if (!tactics) return;
    if (const char* why = whyNotUse(*tactics)) return CustomTips::show(why);
    TacticsController::getInstance()->sendUseTacticsMsg(tactics->id);
}

void RefinePanel::refine() {
    const tacticsData* tactics = getTactics();
    if (!tactics) return;
    if (const char* why = whyNotRefine(*tactics)) return CustomTips::show(why);
    // Remembered apart from mSelected, because the player can choose another tab before the reply
    // comes.
    mRefining = mSelected;
    TacticsController::getInstance()->sendUpgradeTacticsMsg(tactics->id);
}

void RefinePanel::onRefined() {
    // Taking the index resets it to -1, for which findTactics gives null. An upgrade that was not
    // sent from this panel therefore redraws without the effect.
    if (const tacticsData* refined = ModelTactics::getInstance()->findTactics(std::exchange(mRefining, -1)))
        playUpgradeTacAni(mPanel, *refined);
    updateDataRefineView();
}
