#include "shop/limited/LimitTimeHeroLayer.h"

#include "Utils/ResourceUtils.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "shop/limited/LimitShopChouLayer.h"
#include "shop/limited/LimitShowBoxLayer.h"
#include "shop/limited/LimitTakeCardLayer.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/Badges.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/Armatures.h"
#include "ui/popups/LayerGameRules.h"
#include "ui/popups/PopReward.h"
#include "ui/skeleton/SpineAnimation.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

constexpr int kBoxButtons = 7;
constexpr int kRewardPlaces = 3;
constexpr float kRowGap = 4;
constexpr float kNameWidth = 132;
constexpr char kOver[] = "活动已结束";

std::string boxButton(int index) {
    return format("Btn_box_%d", index + 1);
}

void showCanGetAni(Widget* button, bool shown) {
    const std::string name = button->getName() + "_Ani";
    Node* present = button->getParent() ? button->getParent()->getChildByName(name) : nullptr;
    if (present && !shown) present->removeFromParent();
    if (present || !shown || !button->getParent()) return;
    Armature* glow = loadArmature("AniXingjijiangli");
    glow->setPosition(button->getPosition() + Vec2{6, 10});
    glow->setScale(0.8f);
    glow->play("back", Armature::Loop::Forever);
    button->getParent()->addChild(glow, button->getZOrder() - 1, name);
}

void showBox(Button* button, const RewardBox& box) {
    auto picture = [&box](int pressState) {
        if (box.gotten) return std::string("Image/UIxssj/Image/img_baoxiang2_3.png");
        return format("Image/UIxssj/Image/img_baoxiang2_%d_%d.png", box.canGet ? 2 : 1, pressState);
    };
    button->loadTextures(picture(1), picture(2), "");
    setText(button, "Lab_score", box.point);
}

}  // namespace

bool LimitTimeHeroLayer::init() {
    LimitTimeHeroController::getInstance();  // hears the replies from now on
    if (!Layer::init()) return false;
    mRoot = loadLayout(this, "Image/UIxssj/UIxssj_main.ExportJson", "Image/Bg/img_bg_advance.png");
    LayerCommHeadInfo::addTo(this, HEAD_INFO_LIMIT_TIME_HERO, [this] { leave(); });
    bindButton(mRoot->need("Btn_help"), [this] { showRules(); });
    for (auto [name, kind] : {std::pair{"Btn_one", CHOU_KA_ONE}, {"Btn_ten", CHOU_KA_TEN}}) {
        bindButton(mRoot->need(name), [this, kind = kind] { takeCard(kind); });
        setDeliberate({mRoot->need(name)}, [kind = kind] {
            return Offer(LimitTimeHeroModel::getInstance()->getPrice(kind), 1 + kind);
        });
    }
    for (int index = 0; index < kBoxButtons; ++index)
        bindButton(mRoot->need(boxButton(index)), [this, index] { onBoxClicked(index); });
    mScoreRow = takePattern(mRoot, "Pnl_scoreItem");
    mRewardRow = takePattern(mRoot, "Pnl_rewardItem");
    for (const char* list : {"Scroll_score", "Scroll_reward"})
        CustomScrollBar::addTo(mRoot->need<ScrollView>(list));
    return true;
}

void LimitTimeHeroLayer::onEnter() {
    LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    model->addObserver(this);
    model->setActState();
    if (!model->getActData())
        scheduleOnce("LimitTimeHeroLayer::showPop", [](float) {
            CustomPop::show(kOver, [](CustomPop*, CustomRetType) { Screens::enterCity(); });
        });
    else if (model->getActData()->isShown())
        askServer(this, [] { LimitTimeHeroController::sendGetMainInfoMsg(); });

    if (model->isOpen()) {
        endTime = model->getActData()->overTime;
        LocalTimer::getInstance()->addLocalTimerListener(this);
    }
    showDownTime();
}

void LimitTimeHeroLayer::onExit() {
    if (LocalTimer::exists()) LocalTimer::getInstance()->removeLocalTimerListener(this);
    if (LimitTimeHeroModel::exists()) LimitTimeHeroModel::getInstance()->removeObserver(this);
}

void LimitTimeHeroLayer::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case LimitTimeHeroModel::kClosed:
            return leave();
        case LimitTimeHeroModel::kMainInfoCame:
            return updateUI();
        case LimitTimeHeroModel::kDrawn:
            return onTakeCardBoxEvent();
        case LimitTimeHeroModel::kBoxClaimed:
            updateRewardBoxState();
            return showBoxRewardGetted();
    }
}

void LimitTimeHeroLayer::timeTick(int) {
    LimitTimeHeroModel::getInstance()->setActState();
    showDownTime();
}

void LimitTimeHeroLayer::updateUI() {
    const ActData* act = LimitTimeHeroModel::getInstance()->getActData();
    if (!act) return;
    showHero(*act);
    showCosts();
    upateRankRewardView(*act);
    updateScoreRankState();
    updateRewardBoxState();
}

void LimitTimeHeroLayer::showHero(const ActData& act) {
    setText(mRoot, "Label_reward", act.type == ACT_HERO_DRAW ? "必得英雄&万能碎片" : "必得万能碎片宝箱");
    const RowData* hero = DataManager::getInstance()->searchCharacterById(act.heroId);
    const RowData* item = DataManager::getInstance()->searchToolById(act.heroId);
    if (!hero || !item) return;
    setText(mRoot, "Lab_heroName", hero->getStringData("name"));
    setPicture(mRoot, "Img_zizhiLv", ResourceUtils::getHeroTalentPath(hero->getIntData("apt")));
    setPicture(mRoot, "Img_heroNick", ResourceUtils::getNickNamePath(item->getIntData("resId")));
    showHeroAni(item->getIntData("resId"));
}

void LimitTimeHeroLayer::showHeroAni(int resId) {
    Widget* stage = mRoot->need("Pnl_hero");
    const Vec2 feet{stage->getContentSize().width / 2, 28};
    stage->removeAllChildren();
    SpineAnimation* figure = SpineAnimation::createFighterWithResId(resId);
    figure->setPosition(feet);
    figure->setAnimation(0, "wait", true);
    stage->addChild(figure, 1, "HeroSpine");
    for (auto [movement, zOrder] : {std::pair{"red_front", 99}, {"red_back", -99}}) {
        Armature* aura = loadArmature("AniCharaparticle");
        aura->setPosition(feet);
        aura->play(movement);
        stage->addChild(aura, zOrder);
    }
}

void LimitTimeHeroLayer::showCosts() {
    const LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    const bool free = model->isCanBuyFree();
    setShown(mRoot, "Img_Free", free);
    setShown(mRoot, "Image_jinbi", !free);
    setText(mRoot, "Label_danchou", free ? "" : std::to_string(model->getCost(CHOU_KA_ONE)));
    setText(mRoot, "Label_shilian", model->getCost(CHOU_KA_TEN));
}

void LimitTimeHeroLayer::upateRankRewardView(const ActData& act) {
    auto fill = [&act](Widget* row, int index) {
        const auto& [from, to, items] = act.rankRewards[index];
        setText(row, "Lab_rank", from == to ? format("第%d名", from) : format("第%d~%d名", from, to));
        putItemsInPlaces(row, "Pnl_reward", kRewardPlaces, items);
    };
    auto* list = mRoot->need<ScrollView>("Scroll_reward");
    fillRows(list, mRewardRow, act.rankRewards.size(), fill, kRowGap);
    list->jumpToTop();
}

void LimitTimeHeroLayer::updateScoreRankState() {
    const LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    const ScoreRank& own = model->getMyScoreData();
    setText(mRoot, "Lab_myScore", own.score);
    setText(mRoot, "Lab_myRank", own.topId == 0 ? "未上榜" : std::to_string(own.topId));

    auto fill = [model](Widget* row, int index) {
        const ScoreRank& line = model->getScoreRankData()[index];
        setText(row, "Lab_score", line.score);
        setPlainText(row, "Lab_name", line.nickName, kNameWidth);
        setShown(row, "Img_rank", hasMedal(index + 1));
        if (hasMedal(index + 1))
            setPicture(row, "Img_rank", format("Image/UIxssj/Image/img_paiming_%d.png", index + 1));
        else
            setText(row, "Lab_rank", line.topId);
    };
    auto* list = mRoot->need<ScrollView>("Scroll_score");
    fillRows(list, mScoreRow, model->getScoreRankData().size(), fill, kRowGap);
    list->jumpToTop();
}

void LimitTimeHeroLayer::updateRewardBoxState() {
    const LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    setText(mRoot, "Lab_gold", MainModel::getInstance()->getMainParam().gold);
    setBar(mRoot, "bar_score", model->getBoxProgress(), 1);
    for (int index = 0; index < kBoxButtons; ++index) {
        auto* button = mRoot->need<Button>(boxButton(index));
        const RewardBox* box = model->getRewardBoxById(index);
        button->setVisible(box);
        showCanGetAni(button, box && box->canGet);
        if (box) showBox(button, *box);
    }
}

void LimitTimeHeroLayer::showDownTime() {
    constexpr int kHour = 3600, kDay = 24 * kHour;
    const ActData* act = LimitTimeHeroModel::getInstance()->getActData();
    const int left = act ? std::max(act->leftTime, 0) : 0;
    setText(mRoot, "Label_tian", format("%d天", left / kDay));
    setText(mRoot, "Label_time",
            format("%02d时%02d分%02d秒", left % kDay / kHour, left % kHour / 60, left % 60));
}

void LimitTimeHeroLayer::showRules() {
    const ActData* act = LimitTimeHeroModel::getInstance()->getActData();
    const bool heroes = act && act->type == ACT_HERO_DRAW;
    showPopup(LayerGameRules::create(heroes ? RULES_LIMIT_TIME_HERO : RULES_LIMIT_TIME_BOX));
}

void LimitTimeHeroLayer::takeCard(ChouKaType kind) {
    const LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    if (!model->isOpen()) return CustomTips::show(kOver);
    if (!model->canPay(kind)) return showPopup(CustomGoldTips::create());
    LimitTimeHeroController::sendTakeCardMsg(kind);
}

void LimitTimeHeroLayer::onTakeCardBoxEvent() {
    const LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    const size_t count = model->getBuyItemParam().size();
    if (model->getIsAddBuyLayer() || !model->getActData() || (count != 1 && count != 10)) return;
    if (model->getActData()->type == ACT_HERO_DRAW)
        addChild(LimitTakeCardLayer::create());
    else
        addChild(LimitShopChouLayer::create());
}

void LimitTimeHeroLayer::onBoxClicked(int index) {
    const RewardBox* box = LimitTimeHeroModel::getInstance()->getRewardBoxById(index);
    if (!box || !box->canGet) return showPopup(LimitShowBoxLayer::create(index));
    mClaimedBox = index;
    LimitTimeHeroController::sendGetScoreRewardMsg(index);
}

void LimitTimeHeroLayer::showBoxRewardGetted() {
    const RewardBox* box =
        LimitTimeHeroModel::getInstance()->getRewardBoxById(std::exchange(mClaimedBox, -1));
    if (box) PopReward::showItems(box->items);
}

void LimitTimeHeroLayer::leave() {
    // Not within a notification: the city's button observes the model too.
    scheduleOnce("LimitTimeHeroLayer::leave", [](float) { Screens::enterCity(); });
}
