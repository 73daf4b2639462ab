/*
 * Builds the top bar from a table: the type picks a Kind, which names the title picture and up to
 * three BarCounters, each a bundle of plain functions that read a value or open a way to more of
 * it. setInfo turns the chosen counters into slots that remember the number on display. Model
 * notices arrive through updateSelf, updateInfo compares each slot with the live value, and pop
 * animates the label where they differ.
 */
#include "ui/controls/LayerCommHeadInfo.h"

#include <array>

#include "Utils/ResourceLoader.h"
#include "Utils/ResourceUtils.h"
#include "Utils/StringFormat.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "hero/fate/FateModel.h"
#include "item/artifact/ArtifactModel.h"
#include "item/backpack/ToolModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

/// Something that the player has, as the bar shows it.
struct BarCounter {
    const char* icon;
    float iconScale;  ///< 0: as in the layout
    int (*value)();
    // Null hides the "+" button of the place.
    void (*getMore)() = nullptr;
    int (*maximum)() = nullptr;  ///< shown behind the value unless it is negative
    bool isMoney = false;        ///< large sums stay abbreviated when they change
};

namespace {

constexpr int kFatePill = 10015, kWashStone = 10008;
constexpr int kFirstMaze = 10001;

// Makes a separate plain function for each field, so that a constexpr BarCounter can hold it as a
// pointer.
template <int tagMainParam::*field>
int ofRole() {
    return MainModel::getInstance()->getMainParam().*field;
}

// With the id as a template argument the function has the same shape as ofRole and fits the same
// pointer. An item the player lacks counts as 0.
template <int templateId>
int inBackpack() {
    const tagTOOL_INFO* item = ToolModel::getInstance()->GetToolInfoBytemplateId(templateId);
    return item ? item->stack : 0;
}

int mazeSteps() {
    RowData* row = DataManager::getInstance()->searchMazeBaseById(ofRole<&tagMainParam::mazeId>());
    if (!row) row = DataManager::getInstance()->searchMazeBaseById(kFirstMaze);
    // With a row neither for the player's maze nor for the first one, -1 tells write to leave the
    // maximum out.
    return row ? row->getIntData("move") : -1;
}

template <COMMON_BUY_TYPE type>
void buy() {
    Screens::buyMore(type);
}

void recharge() {
    Screens::pushVip(VipPanel::Recharge);
}

void findFatePills() {
    Screens::showItemSource(Director::getInstance().getRunningScene(), kFatePill);
}

using Role = tagMainParam;
constexpr BarCounter kPower{"img_tili.png", 1.5f, ofRole<&Role::power>, buy<COMMON_BUY_POWER>,
                            ofRole<&Role::maxPower>};
constexpr BarCounter kEnergy{"img_jingli.png", 1.5f, ofRole<&Role::energy>, buy<COMMON_BUY_ENERGY>,
                             ofRole<&Role::maxEnergy>};
// Differs from kEnergy only in the scale: 0 makes setInfo leave the icon at its size in the
// layout.
constexpr BarCounter kEnergyAsLaidOut{kEnergy.icon, 0, kEnergy.value, kEnergy.getMore, kEnergy.maximum};
constexpr BarCounter kSteps{"img_xingdongli.png", 1.5f, ofRole<&Role::mazeMovePower>, buy<COMMON_BUY_ACTION>,
                            mazeSteps};
constexpr BarCounter kGold{"img_yuanbao.png", 1.7f, ofRole<&Role::gold>, recharge, nullptr, true};
// Gold without a way to more, so its "+" stays hidden.
constexpr BarCounter kGoldOnly{kGold.icon, kGold.iconScale, kGold.value, nullptr, nullptr, true};
constexpr BarCounter kSilver{"img_yinbi.png", 1.7f, ofRole<&Role::coin>, buy<COMMON_BUY_COIN>, nullptr, true};
constexpr BarCounter kHonor{"img_icon_rongyu.png", 1, ofRole<&Role::score>};
constexpr BarCounter kStars{"img_star_1.png", 0.4f, ofRole<&Role::starNum>};
constexpr BarCounter kHunTiandan{"img_huntiandan1.png", 1, ofRole<&Role::hunTiandan>};
constexpr BarCounter kJiuZhuandan{"img_jiuzhuandan1.png", 1, ofRole<&Role::jiuZhuandan>};
constexpr BarCounter kCredit{"img_shengwaihuobi.png", 1, ofRole<&Role::credit>};
constexpr BarCounter kFatePills{"img_jieyuandan.png", 1, inBackpack<kFatePill>, findFatePills};
constexpr BarCounter kWashStones{"img_xilianshi.png", 0.6f, inBackpack<kWashStone>};

/// The three places from left to right, as the layout calls them whatever they show, and their "+" buttons.
constexpr std::pair<const char*, const char*> kPlaces[] = {
    {"energy", "Button_add_energy"}, {"gold", "Button_add_gold"}, {"silver", "Button_add_coin"}};

// A null counter hides its place, and a row with only a title hides all three. In the first row
// the left place is hidden and honor stands in the one the layout calls "gold".
struct Kind {
    const char* title;
    std::array<const BarCounter*, std::size(kPlaces)> counters{};
};
/// By HEAD_INFO_TYPE.
constexpr Kind kKinds[] = {
    {"jingjichang", {nullptr, &kHonor, &kGold}},
    {"qingyuan"},
    {"shangcheng", {&kPower, &kGold, &kSilver}},
    {"zhuangbei", {&kPower, &kGold, &kSilver}},
    {"xingpan", {nullptr, &kGold, &kSilver}},
    {"xingxiu", {&kStars, &kGold, &kSilver}},
    {"yuanfen", {&kFatePills, &kGold, &kSilver}},
    {"lveduo", {&kEnergy, &kGold, &kSilver}},
    {"huodongguanqia", {&kPower, &kGold, &kSilver}},
    {"shilianta"},
    {"qiancengta"},
    {"didishilian"},
    {"beibao", {&kPower, &kEnergy, &kSilver}},
    {"zhenfa", {&kEnergyAsLaidOut, &kGold, &kSilver}},
    {"zhenxing"},
    {"huanjing", {&kSteps, &kGold, &kSilver}},
    {"lianhualu", {&kHunTiandan, &kJiuZhuandan, &kGold}},
    {"bangpai", {&kCredit, &kGold, &kSilver}},
    {"maoxian"},
    {"vip", {&kPower, &kGoldOnly, &kSilver}},
    {"jingcaihuodong"},
    {"juedifanji", {&kEnergyAsLaidOut, &kGold, &kSilver}},
    {"kaifukuanghuan", {&kEnergyAsLaidOut, &kGold, &kSilver}},
    {"paihangbang"},
    {"fulidating", {nullptr, &kGold, &kSilver}},
    {"tianfu"},
    {"shanggushenqi", {&kWashStones, &kGold, &kSilver}},
    {"xingshi", {nullptr, &kGold, &kSilver}},
    {"xingshijiachi", {nullptr, &kGold, &kSilver}},
    {"jishi", {nullptr, &kGold, &kSilver}},
    {"xianshishenjiang", {nullptr, &kGold, &kSilver}},
    {"yunhaixunlong", {&kCredit, &kGold, &kSilver}},
};
// The last type is 31, so 32 rows are needed; a new type without a row stops the build. It checks
// the number alone: the rows must still be kept in the order of the enum by hand.
static_assert(std::size(kKinds) == HEAD_INFO_GUILD_ACTIVITY + 1);

std::string write(const BarCounter& counter, int value, bool abbreviated) {
    const int maximum = counter.maximum ? counter.maximum() : -1;
    // A maximum outranks abbreviation: 35 of 120 is written "35/120" whatever the flag says.
    if (maximum >= 0) return format("%d/%d", value, maximum);
    return abbreviated ? StringFormat::formatNumber(value, true) : std::to_string(value);
}

}  // namespace

LayerCommHeadInfo* LayerCommHeadInfo::create(Widget::TouchHandler onBack, HEAD_INFO_TYPE type) {
    return engine::create<LayerCommHeadInfo>(std::move(onBack), type);
}

LayerCommHeadInfo* LayerCommHeadInfo::addTo(Node* screen, HEAD_INFO_TYPE type, std::function<void()> onBack,
                                            int zOrder) {
    // The null handler makes init hide the back button; the lines below then show it again if
    // there is something to go back to. That test has to come before onBack is moved from.
    LayerCommHeadInfo* bar = create(nullptr, type);
    auto* back = bar->mRoot->need<Widget>("back");
    back->setVisible(onBack != nullptr);
    bindButton(back, std::move(onBack));
    screen->addChild(bar, zOrder);
    return bar;
}

bool LayerCommHeadInfo::init(Widget::TouchHandler onBack, HEAD_INFO_TYPE type) {
    const Vec2 origin = Director::getInstance().getVisibleOrigin();
    const Size visible = Director::getInstance().getVisibleSize();
    mRoot = LayoutReader::need("Image/UICommHeadInfo/UICommHeadInfo.ExportJson");
    const float height = mRoot->getContentSize().height, top = origin.y + visible.height;
    mRoot->setContentSize({visible.width, height});
    mRoot->setPosition(origin.x, top);
    // Slides the bar down by its own height: with the visible top at 960 and a bar 80 high, y goes
    // from 960 to 880.
    mRoot->runAction(easeSineOut(moveTo(0.3f, {origin.x, top - height})));
    addChild(mRoot);

    auto* back = mRoot->need<Widget>("back");
    back->setVisible(onBack != nullptr);
    back->addTouchEventListener(std::move(onBack));
    setInfo(type);

    // Observing starts after setInfo, so a notice finds the slots filled.
    MainModel::getInstance()->addObserver(this);
    FateModel::getInstance()->addObserver(this);
    ArtifactModel::getInstance(false)->addObserver(this);
    return true;
}

void LayerCommHeadInfo::setInfo(HEAD_INFO_TYPE type) {
    // The cast turns a negative type into a huge number, so one comparison rejects both ends of
    // the range.
    if (static_cast<size_t>(type) >= std::size(kKinds)) return;
    setPicture(mRoot, "title", format("Image/Icon/title/img_%s.png", kKinds[type].title));
    for (size_t i = 0; i < std::size(kPlaces); ++i) {
        const auto& [place, plusName] = kPlaces[i];
        const BarCounter* counter = kKinds[type].counters[i];
        setShown(mRoot, format("Image_%s", place), counter != nullptr);
        if (!counter) continue;

        auto* icon = mRoot->need<Picture>(format("Image_%s_1", place));
        icon->loadTexture(ResourceUtils::getIconGlobalPath(counter->icon));
        if (counter->iconScale > 0) icon->setScale(counter->iconScale);

        auto* label = mRoot->need<Text>(format("Label_%s_2", place));
        label->setString(write(*counter, counter->value(), true));
        // pop keeps a reference to its slot until the animation has rewritten the label. Growing
        // the vector later could move the slots and leave that reference dangling, so they are all
        // added here, before a pop can start.
        mSlots.push_back({counter, label, counter->value()});

        auto* plus = mRoot->need<Widget>(plusName);
        plus->setVisible(counter->getMore != nullptr);
        bindButton(plus, counter->getMore);
    }
}

void LayerCommHeadInfo::updateSelf(void*) {
    updateInfo();
}

void LayerCommHeadInfo::updateInfo() {
    for (Slot& slot : mSlots) {
        // During the first half of a pop, shown is still the old number, so this stays true and
        // pop is called again; its swelling flag turns that into nothing.
        if (slot.counter->value() != slot.shown)
            pop(slot);
        else if (slot.counter->maximum)  // which may have changed alone
            slot.label->setString(write(*slot.counter, slot.shown, false));
    }
}

void LayerCommHeadInfo::pop(Slot& slot) {
    // A change while the label is still growing needs no pop of its own, since the running one
    // reads the value at its peak. If 100 drops to 90 and then to 80 within those 0.15 seconds,
    // the label swells once and shows 80.
    if (std::exchange(slot.swelling, true)) return;
    auto rewrite = [&slot] {
        // Cleared at the peak, not at the end: the number is settled now, and a change during the
        // shrinking has to start a new pop.
        slot.swelling = false;
        slot.shown = slot.counter->value();
        // Money stays abbreviated here; other counters without a maximum switch to the full number
        // after their first change.
        slot.label->setString(write(*slot.counter, slot.shown, slot.counter->isMoney));
    };
    // Such a new pop cuts off the shrinking of the one before, so that two scalings don't pull at
    // one label.
    slot.label->stopAllActions();
    slot.label->runAction(
        sequence({easeSineOut(scaleTo(0.15f, 1.6f)), call(rewrite), easeSineIn(scaleTo(0.1f, 1))}));
}

void LayerCommHeadInfo::onEnter() {
    updateInfo();  // the backpack may have changed in a scene above, and tells nobody
}

void LayerCommHeadInfo::onExit() {
    LayoutReader::destroyInstance();
    ResourceLoader::removeUIResource("UICommHeadInfo");
}
