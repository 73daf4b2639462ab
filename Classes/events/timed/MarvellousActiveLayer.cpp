/*
 * Shows the model's timed activities as a row of cards. `init` subscribes to the model and asks
 * the server; the reply arrives in `updateSelf`, where the first one builds the cards and later
 * ones only renew their countdowns. Cards are found again by a name made from the activity's id. A
 * countdown that ends asks the server anew, which brings the next times by the same path.
 */
#include "events/timed/MarvellousActiveLayer.h"

#include "core/LocalTimer.h"
#include "core/tables/DataManager.h"
#include "events/timed/MarvellousActiveController.h"
#include "events/timed/MarvellousActiveModel.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10050;
const std::string kPictures = "Image/UI_BestAct/UI_jingcaihuodong/";

struct Mode {
    int id;
    const char* title;
    const char* icon;
    FUNCTION_TYPE gate;
    void (*open)();
};
// An activity whose id isn't here still gets a card, but its pictures stay as the layout has them
// and its button isn't bound.
constexpr Mode kModes[] = {
    {1, "img_biaoti_lveduo.png", "img_icon_lveduo.png", FUNCTION_PLUNDER, Screens::enterRob},
    {2, "img_biaoti_meiritianzhan.png", "img_icon_meirihuodong.png", FUNCTION_ACTIVITY_DUNGEON,
     Screens::enterActivity},
    {3, "img_biaoti_huanjing.png", "img_icon_huanjing.png", FUNCTION_MAZE, Screens::enterMaze},
    {4, "img_biaoti_juedifanji.png", "img_icon_juedifanji.png", FUNCTION_WORLD_BOSS, Screens::enterBoss},
};

std::string cardName(const MA_INFO& info) {
    return format("Mode_%d", info.id);
}

void setListTime(Widget* card, const MA_INFO& info, bool padHours, const std::function<void()>& onEnd) {
    const bool counts = info.time > 0;
    setShown(card, "Lab_Time", counts);
    setShown(card, "Lab_CD", counts);
    auto* time = card->need<Text>("Lab_CD");
    // Stops a countdown that an earlier reply may have started on this card.
    if (!counts) return stopCountdown(time);
    setText(card, "Lab_Time", info.flg ? "剩余时间：" : "下次开启：");
    setPicture(card, "Img_Open",
               kPictures + (info.flg ? "img_huodonging.png" : "img_meitiankaifangshijian.png"));
    // The end is a point in server time, added up in 64 bits so that a large `time` can't
    // overflow.
    startCountdown(time, int64_t{LocalTimer::getInstance()->getCurServerTime()} + info.time, onEnd);
    // Written after the start so that this text is the one that stands: 3725 seconds read 1:02:05,
    // with a single digit for the hour.
    if (!padHours)
        time->setString(format("%d:%02d:%02d", info.time / 3600, info.time % 3600 / 60, info.time % 60));
}

void showGate(Widget* card, int functionId) {
    const RowData* gate = DataManager::getInstance()->searchFunctionLevelById(functionId);
    // A function without a gate row gets level 0 and so counts as open.
    const int level = gate ? gate->getIntData("avlLv") : 0;
    const bool open = level <= HeroModel::getInstance()->getMainHeroLevel();
    for (const char* name : {"Btn_anniu", "Img_di", "Img_Open"})
        setShown(card, name, open);
    setShown(card, "Pnl_NotOpen", !open);
    const std::string needed = format("%d级开放", level);
    setText(card, "Lab_Level", needed);
    // The text is captured by value, since the button outlives this call.
    bindButton(card->need("Pnl_NotOpen"), [needed] { CustomTips::show(needed); });
}

void fillCard(Widget* card, const MA_INFO& info) {
    // Not checked for null, because the model drops entries that have no row.
    const RowData* row = DataManager::getInstance()->searchBestActById(info.id);
    card->setName(cardName(info));
    showGate(card, row->getIntData("functionLv"));
    for (int line : {1, 2}) {
        const std::string tips = row->getStringData(format("tips%d", line));
        // Tips appear only when `time` is below 0, and "-1" in the table means no tip; at exactly
        // 0 the card has neither tips nor countdown.
        setText(card, format("Lab_Tips%d", line), info.time < 0 && tips != "-1" ? tips : "");
    }
    const Mode* mode = std::ranges::find(kModes, info.id, &Mode::id);
    if (mode == std::end(kModes)) return;
    setPicture(card, "Img_Title", kPictures + mode->title);
    setPicture(card, "Img_Icon", kPictures + mode->icon);
    // `mode` points into the constant table, so it is still valid when the button is tapped.
    bindButton(card->need("Btn_anniu"), [mode] {
        if (GuideManager::getInstance()->isFunctionOpen(mode->gate, true)) mode->open();
    });
}

}  // namespace

bool MarvellousActiveLayer::init() {
    mRoot = loadLayout(this, "Image/UI_BestAct/UI_BestAct.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_TIMED_ACTIVITIES, Screens::enterCity);
    mList = mRoot->need<ScrollView>("ListView");
    mList->addEventListener([this](ScrollView*, ScrollEvent) { showArrows(); });
    showArrows();
    // Subscribed before asking, so the reply finds its observer.
    MarvellousActiveModel::getInstance()->addObserver(this);
    askServer(this, [] { MarvellousActiveController::getInstance()->getMaInfo(); });
    return true;
}

void MarvellousActiveLayer::onEnter() {
    GuideManager::getInstance()->startGuide(kGuideInterface);
}

void MarvellousActiveLayer::updateSelf(void* param) {
    if (eventOf(param).id != MA_EVENT_INFO) return;
    // `exchange` yields the old flag, so only the first reply sees false and builds the cards.
    const bool isFirst = !std::exchange(listBuilt, true);
    if (isFirst) setListView();
    updateCountDown(!isFirst);
}

void MarvellousActiveLayer::setListView() {
    const std::vector<MA_INFO>& list = MarvellousActiveModel::getInstance()->getList();
    fillRows(mList, LayoutReader::need("Image/UI_BestAct/UI_Activity.ExportJson"), list.size(),
             [&](Widget* card, int index) { fillCard(card, list[index]); });
    showArrows();
}

void MarvellousActiveLayer::showArrows() {
    // The container's x turns negative as the list scrolls: -120 means 120 are hidden on the left.
    // With 900 of content in a view of 640, 260 are hidden in all, so 140 remain on the right and
    // both arrows show.
    const float hiddenLeft = -mList->getInnerContainer()->getPosition().x;
    const float hidden = mList->getInnerContainerSize().width - mList->getContentSize().width;
    setShown(mRoot, "Img_Left", hiddenLeft > 1);
    setShown(mRoot, "Img_Right", hidden - hiddenLeft > 1);
}

void MarvellousActiveLayer::updateCountDown(bool padHours) {
    // An activity that was not in the first reply has no card and is passed over.
    for (const MA_INFO& info : MarvellousActiveModel::getInstance()->getList())
        if (Widget* card = mList->findChild(cardName(info)))
            setListTime(card, info, padHours, [] { MarvellousActiveController::getInstance()->getMaInfo(); });
}
