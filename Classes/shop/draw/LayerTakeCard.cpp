#include "shop/draw/LayerTakeCard.h"

#include "Utils/ResourceLoader.h"
#include "Utils/TimeUtils.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "item/backpack/ToolModel.h"
#include "shop/draw/CardReveal.h"
#include "shop/draw/TakeCardController.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;
using Payment = TakeCardModel::Payment;

namespace {

constexpr int kCardsGuide = 10009, kRevealedGuide = 10010;
constexpr TakeCardType kKinds[] = {TAKE_CARD_COIN, TAKE_CARD_GOLD};
constexpr std::pair<const char*, int> kButtons[] = {{"btn_kaiyici", 1}, {"btn_kaishici", 10}};

/// What the layouts call the parts of one kind of draw, and the rows of "SYSTEM.d" with its prices.
struct KindNames {
    const char *card, *moneyIcon, *ticketIcon;
    const char *resultPanel, *oneIcon, *onePrice, *tenIcon, *tenPrice;
    int onePriceRow, tenPriceRow;
};
constexpr KindNames kCoinNames{"img_disha", "Img_yinbi",  "Img_dishaling", "coin", "img_yinbi1",
                               "yinbiyici", "img_yinbi2", "yinbishici",    10118,  10119};
constexpr KindNames kGoldNames{"img_tiangang", "Img_jinbi",  "Img_tiangangling", "gold", "img_jinbi1",
                               "jinbiyici",    "img_jinbi2", "jinbishici",       10116,  10117};

const KindNames& namesOf(TakeCardType kind) {
    return kind == TAKE_CARD_GOLD ? kGoldNames : kCoinNames;
}

int shownPrice(TakeCardType kind, int times) {
    const KindNames& names = namesOf(kind);
    return DataManager::getInstance()->getSystemNumber(times == 1 ? names.onePriceRow : names.tenPriceRow);
}

Offer getOffer(TakeCardType kind, int times) {
    const TakeCardModel* model = TakeCardModel::getInstance();
    const Payment payment = model->getPayment(kind, times);
    return {payment == Payment::Money ? model->getCost(kind, times) : 0, 1 + static_cast<int>(payment)};
}

std::string against(int count, int whole) {
    return format("(%d/%d)", count, whole);
}

/// The draws up to and including the one that is sure to bring a hero.
int drawsToGuarantee(TakeCardType kind) {
    const tag_TAKE_CARD_INFO& info = TakeCardModel::getInstance()->getTakeCardInfo();
    return kind == TAKE_CARD_GOLD ? info.goldTimes : info.coinTimes;
}

void showCost(Widget* panel, TakeCardType kind, int times, const std::string& ticketText) {
    const Payment payment = TakeCardModel::getInstance()->getPayment(kind, times);
    setShown(panel, namesOf(kind).moneyIcon, payment != Payment::Tickets);
    setShown(panel, namesOf(kind).ticketIcon, payment == Payment::Tickets);
    if (payment == Payment::Money)
        setText(panel, "Label_cost", shownPrice(kind, times));
    else
        setText(panel, "Label_cost", payment == Payment::Free ? "免费" : ticketText);
}

void showFront(Widget* card, bool front) {
    setShown(card, "Panel_zhengmian", front);
    setShown(card, "Panel_fanmian", !front);
}

void flip(Widget* card) {
    auto swapFaces = [card] { showFront(card, !card->need("Panel_zhengmian")->isVisible()); };
    card->stopAllActions();
    card->runAction(sequence({orbit(0.2f, 0, 135), call(swapFaces), orbit(0.2f, 315, 45)}));
}

}  // namespace

bool LayerTakeCard::init(bool pushed) {
    if (!Layer::init()) return false;
    Widget* root = loadLayout(this, "Image/UImall/UImall_main.ExportJson", "Image/Bg/img_shop_bg.jpg");
    LayerCommHeadInfo::addTo(
        this, HEAD_INFO_CARD_DRAW, [this, pushed] { goBack(pushed); }, 3)
        ->setName("layerCommHeadInfo_takeCard");

    Widget* innkeeper = root->need("laobang");
    innkeeper->setOpacity(0);
    innkeeper->runAction(fadeIn(0.5f));
    Widget* counter = root->need("Pnl_cankao");
    // The tutorial asks for a tap on a card, which would turn one back that was tapped before.
    counter->setChildrenTouchable(false);
    slideIn(counter, {counter->getContentSize().width - counter->getPositionX(), 0}, 0.5f, [counter] {
        counter->setChildrenTouchable(true);
        GuideManager::getInstance()->startGuide(kCardsGuide);
    });

    mCards = counter->need("Panel_chouka");
    for (TakeCardType kind : kKinds)
        initCard(kind);
    initResultView();
    redraw();
    TakeCardModel::getInstance()->addObserver(this);
    return true;
}

void LayerTakeCard::initCard(TakeCardType kind) {
    Widget* card = cardOf(kind);
    auto draw = [this, kind](int times) {
        if (!ToolModel::getInstance()->backpackIsUsable())
            return CustomPop::show("你背包满了，整理下再来吧!");
        takeCard(kind, times);
    };
    bindButton(card, [card] { flip(card); });
    for (auto [name, times] : kButtons) {
        bindButton(card->need(name), [=, times = times] { draw(times); });
        setDeliberate({card->need(name)}, [=, times = times] { return getOffer(kind, times); });
    }
}

void LayerTakeCard::initResultView() {
    mResultView = loadLayout(this, "Image/UImall/UImall_getcard.ExportJson", "Image/Bg/img_shangcheng.jpg");
    mResultView->setZOrder(2);
    mResultView->setVisible(false);
    for (auto [name, times] : kButtons) {
        bindButton(mResultView->need(name), [this, times = times] { takeCard(mKind, times); });
        // The cards are seen before the next ones are paid.
        setDeliberate({mResultView->need(name)}, [this, times = times] {
            Offer offer = getOffer(mKind, times);
            if (mReveal->isBusy()) offer.price = -1;
            return offer;
        });
    }
    mReveal = CardReveal::addTo(this, mResultView->need("Pnl_chouka"),
                                [] { GuideManager::getInstance()->startGuide(kRevealedGuide); });
}

Widget* LayerTakeCard::cardOf(TakeCardType kind) const {
    return mCards->need(namesOf(kind).card);
}

void LayerTakeCard::onEnter() {
    askServer(this, [] { TakeCardController::getInstance()->onGetCardInfo(); });
}

std::vector<int> LayerTakeCard::getPlace() const {
    std::vector<int> turned;
    for (TakeCardType kind : kKinds)
        if (cardOf(kind)->need("Panel_fanmian")->isVisible()) turned.push_back(kind);
    return turned;
}

void LayerTakeCard::goTo(const std::vector<int>& place) {
    for (int kind : place)
        showFront(cardOf(static_cast<TakeCardType>(kind)), false);
}

void LayerTakeCard::onExit() {
    LayoutReader::destroyInstance();
    ResourceLoader::getInstance()->removeUIResource("UImall");
}

void LayerTakeCard::updateSelf(void* param) {
    const int event = eventOf(param).id;
    if (event == TakeCardModel::kDrawn) onTakeCardResult();
    if (event != TakeCardModel::kDrawIsFree) redraw();
}

void LayerTakeCard::takeCard(TakeCardType kind, int times) {
    if (mReveal->isBusy()) return;
    const TakeCardModel* model = TakeCardModel::getInstance();
    if (!model->canPay(kind, times))
        return kind == TAKE_CARD_GOLD ? showPopup(CustomGoldTips::create())
                                      : Screens::buyMore(COMMON_BUY_COIN);
    mKind = kind;
    mPayment = model->getPayment(kind, times);
    TakeCardController::getInstance()->onTakeCard(kind, times);
}

void LayerTakeCard::goBack(bool pushed) {
    if (!mResultView->isVisible()) return ScreenScene::goBack(pushed);
    if (mReveal->isBusy()) return;
    showResultView(false);
    for (TakeCardType kind : kKinds)
        showFront(cardOf(kind), true);
}

void LayerTakeCard::onTakeCardResult() {
    const TakeCardModel* model = TakeCardModel::getInstance();
    const DrawResults& results = model->gettakeCardResulHeros();
    mReveal->play(results);
    showResultView(true);
    if (mKind != TAKE_CARD_GOLD || mPayment != Payment::Money) return;
    if (results.size() == 1) TalkingData::onPurchase("抽卡一次", 1, model->getCost(mKind, 1));
    if (results.size() == 10) TalkingData::onPurchase("抽卡十次", 1, model->getCost(mKind, 10));
}

void LayerTakeCard::showResultView(bool shown) {
    mResultView->setVisible(shown);
    mCards->setVisible(!shown);
}

void LayerTakeCard::redraw() {
    for (TakeCardType kind : kKinds)
        setTakeCardInfo(kind);
    setRewardText();
}

void LayerTakeCard::setTakeCardInfo(TakeCardType kind) {
    const TakeCardModel* model = TakeCardModel::getInstance();
    const tag_TAKE_CARD_INFO& info = model->getTakeCardInfo();
    const bool gold = kind == TAKE_CARD_GOLD;
    const int tickets = TakeCardModel::getTickets(kind);
    const int seconds = gold ? model->getgoldCardSeconds() : model->getcoinCardSeconds();
    const int toGuarantee = drawsToGuarantee(kind);

    Widget* front = cardOf(kind)->need("Panel_zhengmian");
    const bool waits = model->getPayment(kind, 1) != Payment::Free && (gold || info.coinFreeCount >= 1);
    setShown(front, "Img_daojishi", waits);
    setShown(front, "lab_daojishi", seconds >= 1);
    setText(front, "lab_daojishi", formatTime(seconds, ':'));
    setShown(front, "Img_cishu", !waits);
    if (gold) {
        setText(front, "Lab_cishu", against(1, 1));
        setShown(front, "Img_shouchou", model->getloaded() && !model->getFirstGet());
    } else {
        setText(front, "Lab_cishu",
                format(toGuarantee < 2 ? "%d/%d" : "(%d/%d)", info.coinFreeCount, info.coinMaxFree));
    }
    showCost(front->need("Img_cost_bg"), kind, 1, format("x %d", tickets));

    Widget* back = cardOf(kind)->need("Panel_fanmian");
    showCost(back->need("Img_cost_yici_bg"), kind, 1, against(tickets, 1));
    showCost(back->need("Img_cost_shici_bg"), kind, 10, against(tickets, 10));
    setShown(back, "img_bichu", toGuarantee < 2);
    setShown(back, "Img_buy1", toGuarantee >= 2);
    if (toGuarantee >= 2)
        setPicture(back, "Img_cishu1", format("Image/Icon/global/img_cishu1_%d.png", toGuarantee - 1));
}

void LayerTakeCard::setRewardText() {
    const bool gold = mKind == TAKE_CARD_GOLD;
    const int toGuarantee = drawsToGuarantee(mKind);
    setShown(mResultView, "BuyBichu", toGuarantee < 2);
    setShown(mResultView, "buyView", toGuarantee >= 2);
    if (toGuarantee >= 2)
        setPicture(mResultView, "Img_ci1", format("Image/Icon/global/img_cishu2_%d.png", toGuarantee - 1));
    Widget* tips = mResultView->need(toGuarantee < 2 ? "BuyBichu" : "buyView");
    setShown(tips, "Img_tips1", !gold);
    setShown(tips, "Img_tips2", gold);
    setShown(mResultView, "Image_xiao", !gold);
    setShown(mResultView, "Image_zhong", gold);

    const TakeCardModel* model = TakeCardModel::getInstance();
    const KindNames& names = namesOf(mKind);
    setShown(mResultView, "coin", !gold);
    setShown(mResultView, "gold", gold);
    setShown(mResultView, "imgNowFree", model->getPayment(mKind, 1) == Payment::Free);
    Widget* costs = mResultView->need(names.resultPanel);
    for (int times : {1, 10}) {
        const Payment payment = model->getPayment(mKind, times);
        const std::string tickets = format("cardCount%d", times);
        setShown(costs, times == 1 ? names.oneIcon : names.tenIcon, payment == Payment::Money);
        setText(costs, times == 1 ? names.onePrice : names.tenPrice, shownPrice(mKind, times));
        setShown(costs, tickets, payment == Payment::Tickets);
        setText(costs, tickets, against(TakeCardModel::getTickets(mKind), times));
    }
}
