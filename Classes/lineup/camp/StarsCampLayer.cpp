/*
 * Shows the star camps as emblems on pages and the totals of the selected one. init() builds the
 * frame and asks for the list; the first kListRead event creates the emblems and page dots, and
 * later ones refresh the marks and the selection. The selected position lives in StarsCampModel,
 * so goTo() can set it before any emblem exists. mCampNodes is indexed by that same position,
 * which ties a camp to its page and column.
 */
#include "lineup/camp/StarsCampLayer.h"

#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/system/Settings.h"
#include "engine/ui/PageView.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "lineup/camp/CampWidgets.h"
#include "lineup/camp/StarsCampController.h"
#include "lineup/camp/StarsCampSceneOne.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/kit/Armatures.h"
#include "ui/popups/LayerGameRules.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10018;
constexpr int kCampsOnPage = StarsCampModel::kCampsOnPage;

StarsCampModel& model() {
    return *StarsCampModel::getInstance();
}

bool isOpen(const One_StarsCamp_Attribute& camp) {
    return HeroModel::getInstance()->getMainHeroLevel() >= camp.level;
}

}  // namespace

bool StarsCampLayer::init() {
    mRoot = loadLayout(this, "Image/UIAstrolabe2/UIAstrolabe2_1.ExportJson", "Image/Bg/img_bg.png");
    mPages = mRoot->need<PageView>("PageView_Astrolabe");
    mPages->addPageEventListener([this](PageView*, int) { showPageMarks(); });
    bindButtons(mRoot, {{"Button_Left", [this] { turnPage(-1); }},
                        {"Button_Right", [this] { turnPage(1); }},
                        {"Button_Jewel", [this] { enterCamp(); }},
                        {"Button_Tip", [] { showPopup(LayerGameRules::create(RULES_STAR_CAMP)); }}});
    setRepeating(mRoot, {"Button_Left", "Button_Right"});
    showPageMarks();
    LayerCommHeadInfo::addTo(this, HEAD_INFO_STAR_CAMP, Screens::enterCity);

    // The observer is added before the request, so it is in place when the answer is announced.
    model().addObserver(this);
    askServer(this, [] { StarsCampController::getInstance()->sendGetStarsCampInfo(); });
    return true;
}

void StarsCampLayer::updateSelf(void* param) {
    if (eventOf(param).id != StarsCampModel::kListRead) return;
    GuideManager::getInstance()->startGuide(kGuideInterface);
    // Taken before the emblems are built, because building fills mCampNodes. It is needed again
    // below, where only the first list may scroll the pages.
    const bool isFirst = mCampNodes.empty();
    if (isFirst) freshLayerForBigLayer();

    // Read before it is cleared, so a newly opened camp is announced by one list and not again by
    // the next. The clearing stands before the early return and so happens even when there are no
    // camps.
    const int newCamp = model().getNewCampId();
    Settings::setInt("isopencamp", 0);
    model().setNewCampId(StarsCampModel::kNoCamp);
    model().setIsNewCamp(model().hasCampAt(newCamp));
    // Without emblems there is no selected camp whose totals could be read.
    if (mCampNodes.empty()) return;

    if (model().getIsNewCamp()) setNewCampAnimation(newCamp);
    // A new camp takes over the selection; otherwise the model's choice stays. Zero seconds makes
    // the emblem large without a visible growth.
    freshCleckStarCamp(model().getIsNewCamp() ? newCamp : model().getCleckWZ(), 0);
    // Position 4 with three camps to a page lies on page 1, counted from 0. Later lists leave the
    // player on the page being looked at.
    if (isFirst) mPages->scrollToPage(model().getCleckWZ() / kCampsOnPage);
    showPageMarks();
}

std::vector<int> StarsCampLayer::getPlace() const {
    return {model().getCleckWZ()};
}

void StarsCampLayer::goTo(const std::vector<int>& place) {
    model().setCleckWZ(place[0]);
}

void StarsCampLayer::freshLayerForBigLayer() {
    const Size size = mPages->getContentSize();
    for (int position = 0; const One_StarsCamp_Attribute& camp : model().getAllStarCampInfo()) {
        const int column = position % kCampsOnPage;
        // A page is added when its first column comes up, so getPage() below finds it. Position 4
        // goes to page 1, column 1, and stands at 1.5 / 3 of the width, the middle.
        if (column == 0) mPages->addPage(Panel::create());
        Widget* node = createCampEmblem(position, isOpen(camp));
        node->setPosition(size.width * (static_cast<float>(column) + 0.5f) / kCampsOnPage, size.height / 2);
        bindButton(node->need("Button_Astrolabe"), [this, position] { freshCleckStarCamp(position, 0.1f); });
        mPages->getPage(position / kCampsOnPage)->addChild(node);
        mCampNodes.push_back(node);
        ++position;
    }
    if (!mCampNodes.empty()) addPageDots();
}

void StarsCampLayer::addPageDots() {
    constexpr float kApart = 70;
    Widget* row = mRoot->need("Panel_Star");
    const Own<Widget> pattern = takePattern(row, "Image_Sart_1");
    const int pages = model().getYeShu();
    for (int page = 0; page < pages; ++page) {
        Widget* dot = pattern->clone();
        dot->setVisible(true);
        // Spreads the dots evenly about the middle: three pages give offsets of -70, 0 and 70, two
        // give -35 and 35.
        dot->setPosition(row->getContentSize().middle() +
                         Vec2{kApart * static_cast<float>(2 * page + 1 - pages) / 2, 0});
        row->addChild(dot);
        mPageDots.push_back(dot);
    }
    row->setVisible(true);
}

// Called after a page turn as well as after a new selection, since the enter button depends on
// both.
void StarsCampLayer::showPageMarks() {
    const int current = mPages->getCurrentPage();
    setShown(mRoot, "Button_Left", current > 0);
    setShown(mRoot, "Button_Right", current + 1 < mPages->getPageCount());
    for (int page = 0; Widget * dot : mPageDots)
        setShown(dot, "Image_Sart", page++ == current);
    setUsable(mRoot->need("Button_Jewel"), seesSelectedCamp());
}

bool StarsCampLayer::seesSelectedCamp() const {
    const int position = model().getCleckWZ();
    // The first test also gives false while no emblems are built. The second compares pages:
    // position 4 is seen on page 1 alone.
    return position < std::ssize(mCampNodes) && position / kCampsOnPage == mPages->getCurrentPage();
}

void StarsCampLayer::setNewCampAnimation(int position) {
    // The position is checked against the emblems really built before it is used as an index.
    if (position >= std::ssize(mCampNodes)) return;
    Widget* node = mCampNodes[position];
    setShown(node, "Image_New", true);
    setShown(node, "Image_Open", false);
    setShown(node, "Label_Number", false);
    playArmature(node->need("Button_Astrolabe"), "Ani_xingPanBeiJing", "Animation1", Armature::Loop::Forever)
        ->setScale(0.3f);
}

// The model is set first, because the totals and the enter button below are read from it.
void StarsCampLayer::freshCleckStarCamp(int position, float seconds) {
    model().setCleckWZ(position);
    setBigOrSmall(model().getCleckWZ(), seconds);
    setAttbrute();
    showPageMarks();
}

void StarsCampLayer::setBigOrSmall(int position, float seconds) {
    for (int i = 0; Widget * node : mCampNodes) {
        const bool isSelected = i++ == position;
        // A scaling still under way would go on changing the size after the reset to 1, so it is
        // stopped first.
        node->stopAllActions();
        node->setScale(1);
        if (isSelected) node->runAction(scaleTo(seconds, 1.1f));
        Widget* disc = node->need("Button_Astrolabe");
        // The selected disc takes no taps, so its growth can't be started again by tapping it.
        disc->setTouchEnabled(!isSelected);
        disc->setBright(!isSelected);  // its disabled picture is the glowing one, and outlasts the finger
    }
}

void StarsCampLayer::setAttbrute() {
    const One_StarsCamp_Attribute& camp = model().getSelectedCamp();
    showCampNumbers(mRoot, "Label_Power_number_", camp.totals);
    // The ceilings are put in brackets: 120 reads "(最高120)".
    showCampNumbers(mRoot, "Label_Power_number_Max_", camp.ceilings, "(最高", ")");
    putCampTitle(mRoot->need("Image_Title"), camp.type, {139, 27});
}

void StarsCampLayer::turnPage(int by) {
    const int page = mPages->getCurrentPage() + by;
    // A step past either end finds no page and is dropped.
    if (mPages->getPage(page)) mPages->scrollToPage(page);
}

void StarsCampLayer::enterCamp() {
    // Checked here too, so a camp on another page can't be entered unseen.
    if (!seesSelectedCamp()) return;
    const One_StarsCamp_Attribute& camp = model().getSelectedCamp();
    // A camp above the protagonist's level can be selected and its totals read, but entering it
    // just shows the level it needs.
    if (!isOpen(camp)) return CustomTips::show(format("%d级开放!", camp.level));
    Director::getInstance().replaceScene(StarsCampSceneOne::create());
}
