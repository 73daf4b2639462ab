/*
 * Shows the selected camp: hero and stone names, the enlarged emblem with stone badges, and the
 * totals. showCamp() draws it, from init() if the list is already loaded and otherwise on the
 * kListRead event. The emblem is built once and kept; later passes refresh the names, badges and
 * totals around it. The chosen camp and hero are held in StarsCampModel, where the hero popup
 * reads them.
 */
#include "lineup/camp/StarsCampLayerOne.h"

#include "Utils/ResourceUtils.h"
#include "guide/GuideManager.h"
#include "lineup/camp/CampWidgets.h"
#include "lineup/camp/StarsCampLayerHero.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/Badges.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10029;
constexpr char kRedDot[] = "mail_flg";
constexpr char kStoneBadge[] = "stoname";
constexpr char kHeroPopup[] = "StarsCampLayerHero";

StarsCampModel& model() {
    return *StarsCampModel::getInstance();
}

}  // namespace

bool StarsCampLayerOne::init() {
    mRoot = loadLayout(this, "Image/UIAstrolabe2/UIAstrolabe2_6.ExportJson", "Image/Bg/img_bg.png");
    LayerCommHeadInfo::addTo(this, HEAD_INFO_STAR_CAMP_PAGE, Screens::enterStarCamp);
    model().addObserver(this);
    askForCamps(this);
    // askForCamps() sends nothing when the list is loaded, so no event would come to draw the
    // camp.
    if (model().isLoaded()) showCamp();
    GuideManager::getInstance()->startGuideNextFrame(kGuideInterface);
    return true;
}

void StarsCampLayerOne::showCamp() {
    // Must come before updateMid(), which looks for the hero panels inside the emblem.
    if (!mEmblem) initMid();
    updateLeft();
    updateMid();
    updateRight();
}

void StarsCampLayerOne::initMid() {
    mEmblem = createCampEmblem(model().getCleckWZ(), true);
    mEmblem->setScale(1.6f);
    putInto(mRoot->need("Panel_Astrolabe_3"), mEmblem);
    Widget* disc = mEmblem->need("Button_Astrolabe");
    disc->setTouchEnabled(false);
    // The highlighted look is the chosen picture, so the disc glows although it takes no touch.
    disc->setHighlighted(true);
    for (int place = 0; place < kHeroesInCamp; ++place) {
        Widget* button = getHeroPanel(mEmblem, place)->need("Button_Hero");
        button->setTouchEnabled(true);
        bindButton(button, [this, place, button] {
            // A tap clears the dot of this hero alone; the others keep theirs until tapped.
            showRedDot(button, kRedDot, false);
            jumpToOnHeroInfo(place);
        });
        showRedDot(button, kRedDot, model().getIsNewCamp());
    }
}

void StarsCampLayerOne::updateSelf(void* param) {
    if (eventOf(param).id == StarsCampModel::kListRead) showCamp();
}

std::vector<int> StarsCampLayerOne::getPlace() const {
    // The camp at position 4 with the popup of hero 2 open gives {4, 2}, and {4} when no popup is
    // open. goTo() reads the same order.
    std::vector<int> place = {model().getCleckWZ()};
    if (getChildByName(kHeroPopup)) place.push_back(model().getCleckHero());
    return place;
}

void StarsCampLayerOne::goTo(const std::vector<int>& place) {
    // The camp is set before the popup opens, as the hero's place is meant within it.
    model().setCleckWZ(place[0]);
    if (place.size() > 1) jumpToOnHeroInfo(place[1]);
}

void StarsCampLayerOne::updateLeft() {
    for (int place = 0; place < kHeroesInCamp; ++place) {
        const One_Hero_Attribute& hero = model().getOndeHeroInfoByWz(place);
        setText(mRoot, format("Label_Hero_%d", place + 1), getTemplateName(hero.templateId));
        showStoneName(mRoot, format("Label_Jewel_%d", place + 1), hero, "无");
    }
}

void StarsCampLayerOne::updateMid() {
    for (int place = 0; place < kHeroesInCamp; ++place) {
        Widget* panel = getHeroPanel(mEmblem, place);
        // Removed before the stone is checked, so a hero who no longer has one loses the badge
        // too.
        if (Node* old = panel->getChildByName(kStoneBadge)) old->removeFromParent();
        const One_Hero_Attribute& hero = model().getOndeHeroInfoByWz(place);
        if (!hero.hasStone()) continue;
        Picture* badge = addPicture(panel, ResourceUtils::getStarCampPathByStr(hero.stoneIcon),
                                    {panel->getContentSize().width / 2 + 2, 5});
        badge->setName(kStoneBadge);
        badge->setScale(0.25f);
    }
}

void StarsCampLayerOne::updateRight() {
    showCampNumbers(mRoot->need("Image_Bg_right"), "Label_Power_", model().getSelectedCamp().totals);
}

void StarsCampLayerOne::jumpToOnHeroInfo(int place) {
    // The hero is chosen before the popup is added, because the popup fills itself from the
    // selection. The name given to it is how getPlace() tells that it is open.
    model().setCleckHero(place);
    if (auto* popup = StarsCampLayerHero::create()) addChild(popup, 0, kHeroPopup);
}
