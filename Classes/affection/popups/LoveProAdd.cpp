/*
 * Shows what a hero's bonuses are worth and turns taps into requests; the hero's record is only
 * read here. A raise or a reset is checked against the model and the tables, then sent through
 * LoveController. The answer comes back as a LoveModel event to updateSelf, which redraws points,
 * levels and costs, and after a raise floats the gain of the bonus that mLastRaised remembers.
 */
#include "affection/popups/LoveProAdd.h"

#include "affection/LoveController.h"
#include "affection/LoveModel.h"
#include "affection/LoveRules.h"
#include "affection/LoveWidgets.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "hero/HeroWidgets.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

constexpr int kGuide = 10056;

std::string getBonusName(int bonus, int petId) {
    const std::string names[kLoveBonuses] = {love::getAttackName(petId), "血量上限", "物理防御", "法术防御"};
    return names[bonus];
}

// Null for an unknown hero as well as for a missing row, so a caller that gets a row also knows
// that its hero isn't null.
const RowData* findBonusRow(const LOVE_HERO_INFO* hero, int bonus) {
    return hero ? DataManager::getInstance()->searchLoveAtrributeById(hero->types[bonus]) : nullptr;
}

}  // namespace

bool LoveProAdd::init(int petId) {
    if (!initPopup("Image/UIqingyuan/UIAddition.ExportJson", "Img_di", "Btn_Close")) return false;
    mPetId = petId;
    bindButton(getRoot()->need("Btn_Reset"), [this] { offerReset(); });
    for (int bonus = 0; bonus < kLoveBonuses; ++bonus) {
        bindButton(getPanel(bonus)->need("Btn_Add"), [this, bonus] { raise(bonus); });
        setDeliberate({getPanel(bonus)->need("Btn_Add")});
        setRepeating(getPanel(bonus), {"Btn_Add"});
    }
    setFixedInfo();
    setActiveInfo();
    LoveModel::getInstance()->addObserver(this);
    return true;
}

void LoveProAdd::onEnter() {
    GuideManager::getInstance()->startGuideNextFrame(kGuide);
}

void LoveProAdd::updateSelf(void* param) {
    const int event = eventOf(param).id;
    if (event == LOVE_EVENT_ADD_ATTRIBUTE || event == LOVE_EVENT_RESET_ATTRIBUTE ||
        event == LOVE_EVENT_HERO_LIST)
        setActiveInfo();
    if (event == LOVE_EVENT_ADD_ATTRIBUTE) attributePiao();
}

Widget* LoveProAdd::getPanel(int bonus) const {
    return getRoot()->need(format("Pnl_Addition%d", bonus + 1));
}

void LoveProAdd::setFixedInfo() {
    setText(getRoot(), "Lab_Name", getItemName(mPetId));
    if (const RowData* row = DataManager::getInstance()->searchLoveHeroById(mPetId))
        setText(getRoot(), "Lab_Tips", row->getStringData("heroTips"));
    if (const RowData* row = DataManager::getInstance()->searchCharacterById(mPetId))
        showJobIcon(getRoot(), "Img_Position", row->getIntData("jobType"));
}

void LoveProAdd::setActiveInfo() {
    const LOVE_HERO_INFO* hero = LoveModel::getInstance()->getHeroByHeroId(mPetId);
    if (!hero) return;
    setText(getRoot(), "Lab_FriendShip", hero->friendShip);
    love::showBonuses(getRoot(), *hero);
    // The limit depends on the goodwill level. At 3 of 5 a panel reads 3/5 and shows the cost; at
    // 5 of 5 the cost gives way to Img_Max.
    const int limit = love::getBonusLimit(hero->level);
    for (int bonus = 0; bonus < kLoveBonuses; ++bonus) {
        const RowData* row = findBonusRow(hero, bonus);
        if (!row) continue;
        Widget* panel = getPanel(bonus);
        const int level = row->getIntData("strLevel");
        setText(panel, "Lab_Level", format("%d/%d", level, limit));
        setText(panel, "Lab_Cost", row->getIntData("cost"));
        setShown(panel, "Lab_Cost", level < limit);
        setShown(panel, "Img_Max", level >= limit);
    }
}

void LoveProAdd::raise(int bonus) {
    const LOVE_HERO_INFO* hero = LoveModel::getInstance()->getHeroByHeroId(mPetId);
    const RowData* row = findBonusRow(hero, bonus);
    if (!row) return;
    // Lack of points is reported first, so a bonus at its limit may still be answered with this
    // tip.
    if (hero->friendShip < row->getIntData("cost")) return CustomTips::show("友情点不足");
    if (row->getIntData("strLevel") >= love::getBonusLimit(hero->level))
        return CustomTips::show("已达最大等级");
    // attributePiao reads this when the answer arrives. It is kept counted from 0, while the
    // request counts from 1.
    mLastRaised = bonus;
    LoveController::addAttribute(mPetId, bonus + 1);
}

void LoveProAdd::offerReset() {
    const LOVE_HERO_INFO* hero = LoveModel::getInstance()->getHeroByHeroId(mPetId);
    if (!hero || !love::hasBonuses(*hero)) return CustomTips::show("已经初始值了");
    const int price = love::getResetPrice();
    // The hero's id and the price are copied in, so OK deals with the very price that the question
    // named. Gold is checked at that moment, not when the question opens.
    auto onOk = [petId = mPetId, price] {
        if (checkGold(price)) LoveController::resetAttribute(petId);
    };
    CustomPop::confirm(this, format("是否花费%d金币重置", price), onOk);
}

void LoveProAdd::attributePiao() {
    const LOVE_HERO_INFO* hero = LoveModel::getInstance()->getHeroByHeroId(mPetId);
    // mLastRaised is -1 until the first raise in this popup; an event before that floats nothing.
    if (!hero || mLastRaised < 0) return;
    Widget* floater = LayoutReader::need("Image/UIqingyuan/UIAtrributeAdd.ExportJson");
    setText(floater, "name", getBonusName(mLastRaised, mPetId));
    setText(floater, "add",
            love::formatBonus(mLastRaised, love::getBonusStep(mLastRaised, hero->types[mLastRaised])));
    Widget* board = getRoot()->need("Img_di");
    // With its anchor at the left end, a floater 200 wide on a board 600 wide stands at 300 - 100
    // = 200 and is centred.
    floater->setPosition(board->getContentSize().middle() - Vec2{floater->getContentSize().width / 2, 0});
    board->removeChild(board->getChildByName(floater->getName()));  // who taps on sees one at a time
    board->addChild(floater, 10);
    // The picture swells, settles and rises by 21 + 5 + 102 + 22 = 150 in 1.4 s. The actions run
    // on "img", but the last one removes the whole floater.
    floater->need("img")->runAction(sequence({
        easeSineOut(together({scaleTo(0.2f, 1.5f), moveBy(0.2f, {0, 21})})),
        easeSineIn(together({scaleTo(0.2f, 1), moveBy(0.2f, {0, 5})})),
        moveBy(0.8f, {0, 102}),
        together({fadeOut(0.2f), moveBy(0.2f, {0, 22})}),
        call([floater] { floater->removeFromParent(); }),
    }));
}
