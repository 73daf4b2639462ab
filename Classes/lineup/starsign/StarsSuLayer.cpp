#include "lineup/starsign/StarsSuLayer.h"

#include "Utils/ResourceLoader.h"
#include "Utils/ResourceUtils.h"
#include "Utils/SoundUtils.h"
#include "core/MainModel.h"
#include "core/tables/RowData.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/ui/ListView.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "lineup/starsign/StarsSuModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/kit/Armatures.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10046;
constexpr int kDrawings = 3;

const StarsSuInfo& info() {
    return *StarsSuModel::getInstance()->getStarssSuInfo();
}

const auto& player() {
    return MainModel::getInstance()->getMainParam();
}

int getProtagonistStars() {
    const HeroParam* hero = HeroModel::getInstance()->getMainHero();
    return hero ? hero->stars : 0;
}

/// Writes a name and a number for each gain into texts that follow one another; those left over are emptied.
void showGains(Widget* holder, const std::vector<StarGain>& gains, std::initializer_list<const char*> names,
               float gap) {
    Text* before = nullptr;
    for (size_t i = 0; const char* name : names) {
        Text* label = holder->need<Text>(name);
        if (i / 2 >= gains.size())
            label->setString("");
        else
            label->setString(i % 2 ? gains[i / 2].text : getStarAttributeName(gains[i / 2].attribute));
        if (before) label->setPosition(before->getPosition() + Vec2{before->getContentSize().width + gap, 0});
        before = label;
        ++i;
    }
}

}  // namespace

bool StarsSuLayer::init(bool isPushed) {
    mRoot = loadLayout(this, "Image/UINewstar/UINewstar.ExportJson",
                       player().sex != 0 ? "Image/Bg/img_bg2.jpg" : "Image/Bg/img_bg1.jpg");
    LayerCommHeadInfo::addTo(this, HEAD_INFO_STAR_SIGN, [isPushed] { ScreenScene::goBack(isPushed); });
    playArmature(mRoot->need("Panel_cankao"), "Anixingbeijing", "Animation1");
    initDrawings();

    Widget* attributes = mRoot->need("Pnl_shuxing");
    slideIn(attributes, {attributes->getContentSize().width, 0}, 0.5f,
            [] { GuideManager::getInstance()->startGuide(kGuideInterface); });
    CustomScrollBar::addTo(mRoot->need<ListView>("ListView_64"));

    const auto withStar = [this](void (StarsSuLayer::*action)(const RowData&)) {
        return [this, action] {
            if (const RowData* star = findStar(info().sId)) (this->*action)(*star);
        };
    };
    bindButtons(mRoot, {{"Button_zhanxing", withStar(&StarsSuLayer::onAstrology)},
                        {"Button_Onekey", withStar(&StarsSuLayer::onOneKey)},
                        {"Button_chongpo", withStar(&StarsSuLayer::onBreakOut)}});
    setDeliberate({mRoot->need("Button_zhanxing")},
                  [] { return info().freeCount > 0 ? Offer() : Offer(info().coinCost, true); });
    setDeliberate({mRoot->need("Button_chongpo")});

    mHeroStars = getProtagonistStars();
    StarsSuModel::getInstance()->addObserver(this);
    HeroModel::getInstance()->addObserver(this);
    return true;
}

void StarsSuLayer::initDrawings() {
    for (int drawing = 1; drawing <= kDrawings; ++drawing)
        for (int position = 1; position <= kStarsInDrawing; ++position)
            if (Widget* star = findStarImage(drawing, position)) {
                star->setTouchEnabled(true);
                star->addTouchEventListener(
                    [this, position](Widget*, TouchEventType type) { lookStarInfo(type, position); });
            }
}

Widget* StarsSuLayer::findStarImage(int resType, int position) const {
    const Widget* drawing = mRoot->find(format("Pnl_type%d", resType));
    return drawing ? drawing->findChild(format("Img_star%d", position)) : nullptr;
}

void StarsSuLayer::onEnter() {
    askServer(this, [this] {
        if (!StarsSuModel::getInstance()->isLoaded())
            return StarsSuController::getInstance()->onGetStarsInfo();
        upDateGetStarInfo(ProgressCause::FirstDraw);
    });
}

void StarsSuLayer::onExit() {
    ResourceLoader::removeUIResource("UINewstar");
}

void StarsSuLayer::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    if (event.sender == HeroModel::getInstance()) {
        const int stars = getProtagonistStars();
        if (stars > std::exchange(mHeroStars, stars))
            Screens::showHeroStarsUp(this, HeroModel::getInstance()->getMainHero()->id);
    } else if (event.id == STARSSU_INFO) {
        upDateGetStarInfo(ProgressCause::FirstDraw);
    } else if (event.id == STARSSU_RESULT && findStar(info().sId)) {
        upDateGetStarInfo(mLastOpType == ASTROLOGY_BREAK_OUT ? ProgressCause::BreakOut
                                                             : ProgressCause::Astrology);
        playResult();
    }
}

// --- what is shown

void StarsSuLayer::upDateGetStarInfo(ProgressCause cause) {
    const RowData* star = findStar(info().sId);
    if (!star) return;
    const bool firstDraw = cause == ProgressCause::FirstDraw;
    showRank(star->getIntData("stars"));
    setText(mRoot, "Lab_rank", star->getStringData("name"));
    showMode(isBreakOutNode(*star));
    if (isBreakOutNode(*star)) {
        showBreakOut(*star);
        if (!firstDraw) playStarLit();
    } else {
        showAstrology(*star);
        playProgress(planProgress(info(), cause));
    }
    setStarType(*star, firstDraw);
    addAttributeItem();
}

void StarsSuLayer::showRank(int stars) {
    for (int rank = 1; rank <= kMaxHeroStars; ++rank)
        setPicture(mRoot, format("Img_Rank%d", rank),
                   ResourceUtils::getIconGlobalPath(rank <= stars ? "img_star.png" : "img_star2.png"));
    setText(mRoot, "Lab_Tips", getRankHint(stars));
}

void StarsSuLayer::showMode(bool isBreakOut) {
    for (const char* name : {"Lab_1_0", "Lab_2_0", "Button_zhanxing", "Button_Onekey", "_Astrology_ball"})
        setShown(mRoot, name, !isBreakOut);
    for (const char* name : {"Lab_1", "Lab_2", "Button_chongpo", "_breakOut_ball", "Img_star"})
        setShown(mRoot, name, isBreakOut);
    setShown(mRoot, "freeCount", !isBreakOut && info().freeCount >= 1);
    setShown(mRoot, "Astrology_coin", !isBreakOut && info().freeCount < 1);
}

void StarsSuLayer::showAstrology(const RowData& star) {
    setText(mRoot, "freeCount", format("免费次数：%d", info().freeCount));
    setText(mRoot, "Astrology_coin_count", info().coinCost);
    setText(mRoot, "Astrology_percent", format("%d/%d", info().curPoint, star.getIntData("needStar")));
    setAstrologyPalyerDesc();
}

void StarsSuLayer::showBreakOut(const RowData& node) {
    const int owned = player().starNum, needed = node.getIntData("needStar");
    Text* count = mRoot->need<Text>("star_count");
    count->setString(format("%d/%d", owned, needed));
    count->setTextColor(owned >= needed ? Rgb{255, 255, 255} : Rgb{255, 23, 23});
    setBreakOutPalyerDesc();
    mRoot->need("ProgressBar_11")->stopAllActions();
    setBar(mRoot, "ProgressBar_11", 1, 1);
}

void StarsSuLayer::setAstrologyPalyerDesc() {
    showGains(mRoot, getStarGains(info().sId), {"Astrology_ball_desc", "Astrology_ball_desc_count"}, 10);
}

void StarsSuLayer::setBreakOutPalyerDesc() {
    showGains(mRoot, getStarGains(info().sId),
              {"breakOut_ball_desc1", "breakOut_ball_desc_1count", "breakOut_ball_desc_2",
               "breakOut_ball_desc_2count"},
              10);
}

void StarsSuLayer::setStarType(const RowData& star, bool fadeIn) {
    const int shown = star.getIntData("resType");
    for (int drawing = 1; drawing <= kDrawings; ++drawing)
        setShown(mRoot, format("Pnl_type%d", drawing), drawing == shown);

    const int current = isBreakOutNode(star) ? kStarsInDrawing + 1 : star.getIntData("position");
    for (int position = 1; position <= kStarsInDrawing; ++position) {
        auto* image = dynamic_cast<Picture*>(findStarImage(shown, position));
        if (!image) continue;
        image->loadTexture(ResourceUtils::getIconGlobalPath(position < current    ? "img_StarSu1.png"
                                                            : position == current ? "img_StarSu2.png"
                                                                                  : "img_StarSu3.png"));
        if (!fadeIn) continue;
        image->setOpacity(0);
        image->runAction(engine::fadeIn(0.5f));
    }
}

void StarsSuLayer::addAttributeItem() {
    auto* list = mRoot->need<ListView>("ListView_64");
    for (int i = 0; i < kStarAttributeCount; ++i) {
        if (!list->getItem(i))
            list->pushBackItem(LayoutReader::need("Image/UINewstar/UINewstar_3.ExportJson"));
        Widget* row = list->getItem(i);
        setPicture(row, "Img_gongji_0", getStarAttributeIcon(i));
        setText(row, "Lab_gongji", getStarAttributeName(i));
        setText(row, "Lab_shuzhi1", "+" + getAttributeData(info().sId, i));
    }
}

void StarsSuLayer::lookStarInfo(TouchEventType type, int position) {
    Widget* tips = mRoot->need("tips");
    if (type == TouchEventType::Moved) return;
    if (type != TouchEventType::Began) return tips->setVisible(false);

    SoundUtils::playSoundEffect(kClickSound);
    const RowData* current = findStar(info().sId);
    const Widget* image = current ? findStarImage(current->getIntData("resType"), position) : nullptr;
    if (!image) return;
    showGains(tips, getStarGains(findStarOfDrawing(current->getIntData("rank"), position)), {"name", "count"},
              9);
    const float words =
        tips->need("name")->getContentSize().width + tips->need("count")->getContentSize().width;
    tips->setContentSize({words + 45, tips->getContentSize().height});
    tips->setPosition(image->getPosition());
    tips->setVisible(true);
}

// --- the three buttons

void StarsSuLayer::onAstrology(const RowData&) {
    if (info().freeCount >= 1) return send(ASTROLOGY_FREE);
    send(ASTROLOGY_SILVER, info().coinCost);
}

void StarsSuLayer::onOneKey(const RowData&) {
    const int64_t price = getOneKeyPrice(info());
    CustomPop::confirm(this, "消耗" + std::to_string(price) + "银币直接点亮当前星宿",
                       [this, price] { send(ASTROLOGY_ONE_KEY, price); });
}

void StarsSuLayer::onBreakOut(const RowData& node) {
    if (player().starNum >= node.getIntData("needStar")) return send(ASTROLOGY_BREAK_OUT);
    CustomPop::confirm(this, "星星不足，是否前往冒险关卡获得", [] {
        if (!GuideManager::getInstance()->isFunctionOpen(FUNCTION_CAMPAIGN, true)) return;
        Director::getInstance().popToRootScene();
        Screens::enterCampaign();
    });
}

void StarsSuLayer::send(ASTROLOGY_TYPE type, int64_t silver) {
    if (player().coin < silver) return Screens::buyMore(COMMON_BUY_COIN);
    mLastOpType = type;
    StarsSuController::getInstance()->onAstrologyAndBreakOut(type);
}
