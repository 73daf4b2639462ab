/*
 * Fills one corner of the display with either of two offers. setFuncState chooses between them
 * each time it is called, and both ways go through show, which writes the label and changes
 * picture and glow only when the icon differs. The button's handler is bound anew with each
 * choice: it enters the boss, or opens the window of tips, which reads the row last stored in
 * mNext.
 */
#include "maincity/display/NextFunctionCorner.h"

#include <optional>

#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/anim/Armature.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "ui/Kit.h"
#include "ui/kit/ActionCreator.h"

using namespace engine;

namespace {

constexpr char kBossIcon[] = "btn_90025";

std::string iconPath(const std::string& icon, int state) {
    return format("Image/Icon/Func/%s_%d.png", icon.c_str(), state);
}

std::string opensAt(int level) {
    return format("%d级开放", level);
}

// Finds the lowest level above the hero's, whatever the order of the rows: at level 12, rows for
// 10, 20 and 15 give the one for 15. Of rows with the same level the first met wins, and there is
// no result once everything is open.
std::optional<openFuncData> firstClosed(int heroLevel) {
    std::optional<openFuncData> first;
    for (const auto& [id, row] : DataManager::getInstance()->getDTOpenFunction()->getTableData()) {
        const int level = row.getIntData("level");
        if (level > heroLevel && (!first || level < first->level))
            first = {id, level, row.getStringData("name"), row.getStringData("icon"),
                     row.getStringData("dec")};
    }
    return first;
}

}  // namespace

bool NextFunctionCorner::init(Widget* display, std::function<void()> enterBoss) {
    mEnterBoss = std::move(enterBoss);
    mCorner = display->need<Widget>("Img_newFunc");
    auto* label = mCorner->need<Text>("Lab_open");
    setTextAddStroke(label, {0, 0, 0}, 2);

    mTips = loadLayout(this, "Image/UImainui2/UImainui2_2.ExportJson");
    mTips->setVisible(false);
    bindButtons(mTips, {{"Btn_Close", [this] { mTips->setVisible(false); }}});
    return true;
}

// Both are needed for the boss: he is awake and the player's level has opened him.
void NextFunctionCorner::setFuncState() {
    if (MainModel::getInstance()->bossOpenFlag &&
        GuideManager::getInstance()->isFunctionOpen(FUNCTION_WORLD_BOSS, false))
        setActiveState();
    else
        setNextFuncOpen();
}

void NextFunctionCorner::setActiveState() {
    show(kBossIcon, "活动进行中", true);
    bindButtons(mCorner, {{"Btn_newFunc", mEnterBoss}});
}

void NextFunctionCorner::setNextFuncOpen() {
    const auto next = firstClosed(HeroModel::getInstance()->getMainHeroLevel());
    // With nothing left to open the corner disappears; show brings it back if the boss wakes.
    if (!next) return mCorner->setVisible(false);
    // Stored because the tips are filled at the tap, long after this call.
    mNext = *next;
    show(mNext.icon, opensAt(mNext.level), false);
    bindButtons(mCorner, {{"Btn_newFunc", [this] { showFuncOpenTips(); }}});
}

void NextFunctionCorner::show(const std::string& icon, const std::string& words, bool active) {
    mCorner->setVisible(true);
    setText(mCorner, "Lab_open", words);
    // The player's model tells of every change in his purse: the glow must not begin anew each time.
    if (std::exchange(mShownIcon, icon) == icon) return;
    mCorner->need<Button>("Btn_newFunc")->loadTextures(iconPath(icon, 1), iconPath(icon, 2), "");
    showActiveAni(active);
}

// Both names are cleared, as the glow to be replaced may be of the other kind. The boss's glow
// lies one step behind the button, the other one in front of it.
void NextFunctionCorner::showActiveAni(bool active) {
    for (const char* name : {"Active_Ani", "Func_Ani"})
        mCorner->removeChild(mCorner->getChildByName(name));
    const auto* button = mCorner->need<Widget>("Btn_newFunc");
    Armature* glow = Armature::load(active ? "Image/AniXingjijiangli/AniXingjijiangli.ExportJson"
                                           : "Image/AniGongnengtishi/AniGongnengtishi.ExportJson");
    glow->setPosition(button->getPosition());
    glow->setScale(0.2f);
    glow->play(active ? "back" : "Animation1");
    mCorner->addChild(glow, button->getZOrder() + (active ? -1 : 1), active ? "Active_Ani" : "Func_Ani");
}

void NextFunctionCorner::showFuncOpenTips() {
    setPicture(mTips, "Img_funcIcon", iconPath(mNext.icon, 1));
    setText(mTips, "Lab_Level", opensAt(mNext.level));
    setText(mTips, "Lab_Details", mNext.description);
    mTips->setVisible(true);
    ActionCreator::runCommDlgAction(mTips->need<Widget>("Img_Bg"), nullptr);
}
