/*
 * Draws the fate screen from FateModel: the strip of heroes, the slots around the protagonist, the
 * buttons and the thread animations. initUI fills mSlots with widgets, and showFates then draws
 * the slots and restores the selection. After a change to the model, the callers run showSlot,
 * showFateMark and select in that order. showSlot writes the current bonus, and select puts a
 * pending roll over it, so select has to come last.
 */
#include "hero/fate/LayerHeroFate.h"

#include <algorithm>
#include <cmath>

#include "Utils/ResourceUtils.h"
#include "engine/scene/Actions.h"
#include "hero/HeroModel.h"
#include "hero/fate/FateModel.h"
#include "ui/Kit.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/UIToolHeader.h"
#include "ui/kit/Armatures.h"

using namespace engine;

namespace {

constexpr int kCellsInView = 7;
constexpr float kCellWidth = 100.8f;
// The thread of slot i carries the tag 10000 + i on the board, by which it is found and removed.
constexpr int kFirstLineTag = 10000;

std::string global(const std::string& file) {
    return ResourceUtils::getIconGlobalPath(file);
}

void setFrames(UIToolHeader* icon, bool lit) {
    const std::string frame = lit ? "btn_yuanfen_kuang_yikaifang" : "btn_yuanfen_kuang_weikaifang";
    icon->setStateImg(global(frame + "_1.png"), global(frame + "_2.png"));
}

// Slot 1 gives img_kaifang12ji.png, and slot 5, the second VIP slot, gives img_kaifang22_V.png.
std::string lockPictureOf(int slot) {
    return global(FateSlots::isVip(slot) ? format("img_kaifang2%d_V.png", slot - FateSlots::kOfAKind + 1)
                                         : format("img_kaifang1%dji.png", slot + 1));
}

Armature* playThread(const std::string& movement, Node* parent, int zOrder) {
    Armature* thread = playArmature(parent, "Anijieyuanxian", movement);
    thread->setZOrder(zOrder);
    return thread;
}

}  // namespace

bool LayerHeroFate::init() {
    HeroFateController::getInstance();  // hears the replies from now on
    initUI();
    HeroModel::getInstance()->addObserver(this);
    // With the list already loaded the screen is drawn at once; otherwise it stays bare until the
    // list reply reaches updateSelf.
    if (FateModel::getInstance()->isInited()) {
        initHeroList();
        showFates();
    }
    return true;
}

void LayerHeroFate::onEnter() {
    askServer(this, [] {
        // Once a list reply has marked the model as inited, coming back to the screen sends no
        // further request.
        if (!FateModel::getInstance()->isInited()) HeroFateController::sendGetFateMsg();
    });
}

void LayerHeroFate::initUI() {
    Widget* root = loadLayout(this, "Image/UINewfate/UINewfate_main.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_HERO_FATE, [this] {
        onBtnBack();
    })->setName("_layerCommHeadInfo");
    mBoard = root->need("Panel_jieyuan");
    mStrip = root->need<ScrollView>("Panel_yingxiong/ScrollView_liebiao");

    const HeroParam* protagonist = HeroModel::getInstance()->getMainHero();
    setPicture(mBoard, "Image_zhujue",
               protagonist && protagonist->sexTyp != 0 ? "Image/UINewfate/Image/img_nv_fate.png"
                                                       : "Image/UINewfate/Image/img_nan_fate.png");
    // The label is written only when the lookup succeeds, since count has no value of its own
    // before that.
    if (int item, count; FateModel::getRefreshCost(item, count)) setText(mBoard, "Label_jieyuandan", count);

    for (int i = 0; i < FateSlots::kCount; ++i) {
        Slot& slot = mSlots[i];
        slot.panel = mBoard->need(format("Panel_yuefen%d", i + 1));
        slot.bonus = mBoard->need(format("Image_shuoming%d", i + 1));
        slot.icon = UIToolHeader::create();
        slot.icon->setScale(0.8f);
        slot.icon->setPosition(slot.panel->getContentSize().middle());
        slot.panel->addChild(slot.icon, 0, format("Slot_%d", i + 1));
        bindButton(slot.icon, [this, i] { onBtnFateClicked(i); });
        bindButton(slot.panel->need("Button_jiechuyuanfen"), [this, i] { onBtnRemoveFates(i); });
    }
    bindButtons(root, {{"Button_xiangzuo", [this] { moveStrip(-1); }},
                       {"Button_xiangyou", [this] { moveStrip(1); }}});
    setRepeating(root, {"Button_xiangzuo", "Button_xiangyou"});
    bindButtons(mBoard, {{"Panel_button3/Button_jieyuan", [this] { onBtnTiedFates(); }},
                         {"Panel_button3/Button_shuaxin", [this] { onBtnRefreshFates(); }},
                         {"Panel_button1/Button_shuaxin", [this] { onBtnRefreshFates(); }},
                         {"Panel_button2/Button_tihuan", [this] { onBtnRefreshReplace(); }}});
    setDeliberate({mBoard->need("Panel_button3/Button_jieyuan")});
    setDeliberate(
        {mBoard->need("Panel_button3/Button_shuaxin"), mBoard->need("Panel_button1/Button_shuaxin")});
}

// --- the strip

void LayerHeroFate::initHeroList() {
    std::vector<const HeroParam*> cells;  // null: a blank
    for (const HeroParam* hero : HeroModel::getInstance()->getHeroList())
        if (!hero->isMainHero()) cells.push_back(hero);
    // Blanks centre a short list. Four heroes get (7 - 4) / 2 = 1 blank in front, and the resize
    // adds two behind. An empty list gets none.
    if (!cells.empty() && std::ssize(cells) < kCellsInView) {
        cells.insert(cells.begin(), (kCellsInView - cells.size()) / 2, nullptr);
        cells.resize(kCellsInView);
    }

    mStrip->removeAllChildren();
    const float height = mStrip->getContentSize().height;
    mStrip->setInnerContainerSize({std::trunc(cells.size() * kCellWidth + 20), height});
    for (size_t i = 0; i < cells.size(); ++i) {
        const HeroParam* hero = cells[i];
        auto* icon = UIToolHeader::create(hero ? ResourceUtils::getSmallIconPath(hero->resId) : "",
                                          global("btn_kuang_juese_1.png"), global("btn_kuang_juese_2.png"));
        icon->setScale(0.84f);
        icon->setPosition(64.4f + i * kCellWidth, height / 2);
        mStrip->addChild(icon);
        // A blank gets no tag and no button. For a hero, the tag is the id by which showFateMark
        // finds the cell.
        if (!hero) continue;
        icon->setTag(hero->id);
        icon->setName(format("Hero_%d", hero->templateId));
        icon->setIconQua(hero->qua);
        icon->setLvl(hero->level);
        icon->setStarsNum(hero->stars, kStarsInsideBottom);
        bindButton(icon, [this, id = hero->id] { onBtnHeroClicked(id); });
        showFateMark(hero->id);
    }
}

void LayerHeroFate::showFateMark(int heroId) {
    auto* icon = static_cast<UIToolHeader*>(mStrip->getInnerContainer()->getChildByTag(heroId));
    if (!icon) return;
    // Three states: tied, placed but not yet tied, and no entry at all, which hides the mark.
    if (const FateItemInfo* fate = FateModel::getInstance()->getFateInfo(heroId))
        icon->setTiedFateIcon(global(fate->isTied ? "img_yijieyuan.png" : "img_kejieyuan.png"));
    else
        icon->setTiedFateIconFlag(false);
}

void LayerHeroFate::moveStrip(int cells) {
    // Blanks count as cells here. With ten cells the first visible one can be 0 to 3; with seven
    // or fewer there is nothing to scroll, and the return also keeps zero out of the divisions.
    const int lastFirst = static_cast<int>(mStrip->getChildren().size()) - kCellsInView;
    if (lastFirst < 1) return;
    // Rounds to the nearest cell, as a drag may stop between two. With ten cells, 33 percent is
    // 0.99, so cell 1; a step to the right then aims at 2 of 3.
    const int first = static_cast<int>(std::lround(mStrip->getScrolledPercent().x / 100 * lastFirst));
    mStrip->scrollToPercentHorizontal(100 * share(first + cells, lastFirst), 0.1f);
}

// --- the slots

void LayerHeroFate::showFates() {
    for (int i = 0; i < FateSlots::kCount; ++i) {
        showSlot(i);
        Slot& slot = mSlots[i];
        // Has to follow showSlot, which sets isFree by the tie alone and would wipe this out.
        if (slot.heroId > 0 && FateSlots::isVip(i)) slot.isFree = false;
        if (FateModel::getInstance()->heroIsTiedFate(slot.heroId)) playTiedFatesLineAni(i);
    }
    // A selection made earlier is kept. Otherwise slot 0 is chosen as soon as the model has an
    // entry, even if that hero sits elsewhere.
    if (mSelectedSlot == kNoSlot && !FateModel::getInstance()->getFateInfos().empty()) mSelectedSlot = 0;
    select(mSelectedSlot);
}

void LayerHeroFate::showSlot(int index) {
    Slot& slot = mSlots[index];
    const bool open = FateSlots::current().isOpen(index);
    // The model counts positions from 1. A closed slot ignores an entry that names it and shows
    // its lock.
    const FateItemInfo* fate = open ? FateModel::getInstance()->getFateInfoByPos(index + 1) : nullptr;
    const HeroParam* hero = fate ? HeroModel::getInstance()->searchHeroById(fate->petId) : nullptr;
    const bool tied = fate && fate->isTied;

    // The two markers are negative, so a test for heroId > 0 is enough to tell whether a hero is
    // in the slot.
    slot.heroId = fate ? fate->petId : open ? kEmpty : kLocked;
    slot.isFree = !tied;
    slot.icon->setMainIcon(hero   ? ResourceUtils::getSmallIconPath(hero->resId)
                           : open ? global("img_kaifang0_jia.png")
                                  : lockPictureOf(index));
    slot.icon->setIconQua(hero ? hero->qua : 0);
    slot.bonus->setVisible(tied);
    if (tied)
        showBonus(index, *fate);
    else
        mBoard->removeChild(mBoard->getChildByTag(kFirstLineTag + index));
}

void LayerHeroFate::showBonus(int slot, const FateItemInfo& fate, bool rolled) {
    Widget* bonus = mSlots[slot].bonus;
    setPicture(bonus, "Image_shuxing", FateModel::getAttriIconName(fate.propTyp));
    setText(bonus, "Label_shuxingming", FateModel::getFateAttriName(fate.propTyp));
    auto* value = bonus->need<Text>("Label_shuxing");
    value->setString(FateModel::getBonusText(rolled ? fate.newVal : fate.propVal));
    value->setTextColor(FateModel::getColorByQua(rolled ? fate.newQua : fate.qua));
    // The arrow appears only for a roll that differs: from 0.05 to 0.08 it points up, from 0.05 to
    // 0.03 down, and an equal roll has none.
    setShown(bonus, "Image_shangsheng", rolled && fate.newVal != fate.propVal);
    setPicture(bonus, "Image_shangsheng", global(fate.newVal > fate.propVal ? "img_up.png" : "img_down.png"));
}

void LayerHeroFate::select(int selected, bool popsButton) {
    // Set first, because getSelectedHeroId reads it on the next line. kNoSlot is allowed: it
    // yields kEmpty, matches no slot in the loop and hides the buttons.
    mSelectedSlot = selected;
    const FateItemInfo* fate = FateModel::getInstance()->getFateInfo(getSelectedHeroId());
    const bool tied = fate && fate->isTied, rolled = tied && fate->hasRoll;
    for (int i = 0; i < FateSlots::kCount; ++i) {
        setFrames(mSlots[i].icon, i == selected && mSlots[i].heroId > 0);
        mSlots[i].icon->setSelected(i == selected);
        setShown(mSlots[i].panel, "Button_jiechuyuanfen", i == selected && tied);
    }
    // The order of the tests matters: a rolled fate is also tied, and a tied one also has a hero,
    // so the narrowest case is asked first.
    showButtons(rolled                    ? Buttons::RefreshOrReplace
                : tied                    ? Buttons::Refresh
                : getSelectedHeroId() > 0 ? Buttons::Bind
                                          : Buttons::None,
                popsButton);
    if (!rolled) return;
    // rolled implies that there is an entry, so fate isn't null from here on.
    showBonus(selected, *fate, true);
    setDeliberate({mBoard->need("Panel_button2/Button_tihuan")});  // each time: it's another roll
    // A better roll isn't rolled away by a hasty finger.
    setUsable(mBoard->need("Panel_button1/Button_shuaxin"), fate->newVal <= fate->propVal);
}

void LayerHeroFate::showButtons(Buttons buttons, bool pops) {
    constexpr std::pair<const char*, Buttons> kButtons[] = {
        {"Panel_button3/Button_jieyuan", Buttons::Bind},
        {"Panel_button3/Button_shuaxin", Buttons::Refresh},
        {"Panel_button1/Button_shuaxin", Buttons::RefreshOrReplace},
        {"Panel_button2/Button_tihuan", Buttons::RefreshOrReplace}};
    for (auto [name, shownWith] : kButtons) {
        Widget* button = mBoard->need(name);
        // Buttons::None matches no row, so it hides the four of them.
        button->setVisible(shownWith == buttons);
        // Lifts the lock that select may have put on the refresh button for an earlier roll.
        // select therefore sets its lock after this call.
        setUsable(button, true);
        // A pop that is still running would go on changing the scale set below.
        button->stopAllActions();
        button->setScale(pops ? 0.1f : 1);
        if (pops) button->runAction(easeSineOut(scaleTo(0.5f, 1)));
    }
}

// --- the red thread

void LayerHeroFate::playTiedFatesLineAni(int slot) {
    // An older thread goes first, so that no two share the tag and a later removal leaves none
    // behind.
    mBoard->removeChild(mBoard->getChildByTag(kFirstLineTag + slot));
    // Slots 0 and 4 share Ani_1xian, slots 1 and 5 Ani_2xian, and so on. The test at the end
    // mirrors slots 1, 3, 4 and 6, so the two slots of a pair face opposite ways.
    const int line = slot % FateSlots::kOfAKind;
    Armature* thread = playThread(format("Ani_%dxian", line + 1), mBoard, 0);
    thread->setPosition(thread->getPosition() - Vec2{6, 22});
    thread->setTag(kFirstLineTag + slot);
    // The movements lead to the left and to the right in turn.
    if ((line % 2 == 0) == FateSlots::isVip(slot)) thread->setScaleX(-1);
}

void LayerHeroFate::playTiedFatesHeartAni(int slot) {
    Armature* onHero = playThread("Ani_xin", mSlots[slot].panel, 99);
    onHero->onMovement = [onHero](MovementEvent, const std::string&) { onHero->removeFromParent(); };

    Armature* onProtagonist = playThread("Ani_xin", mBoard->need("Image_zhujue"), 99);
    // The thread is drawn only once this heart reports its movement. The tie is looked up again
    // then, because the slot may have changed while the heart was playing.
    onProtagonist->onMovement = [this, onProtagonist, slot](MovementEvent, const std::string&) {
        onProtagonist->removeFromParent();
        if (FateModel::getInstance()->heroIsTiedFate(mSlots[slot].heroId)) playTiedFatesLineAni(slot);
    };
}
