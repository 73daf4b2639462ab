/*
 * Runs the artifact window: a row of artifacts and, for the selected one, either its activation
 * conditions or its attributes with the refine buttons. The artifacts' data stays in
 * ArtifactModel; the layer itself remembers the selected order, counted from 1, and whether gold
 * or coin pays. Activating, refining and saving send requests through ArtifactController, and
 * updateSelf() redraws the window when their events come in. A refine result waits in the model
 * until it is saved or cancelled, and selecting another artifact discards it.
 */
#include "item/artifact/ArtifactLayer.h"

#include "Utils/StringFormat.h"
#include "core/ClampToInt.h"
#include "item/artifact/ArtifactModel.h"
#include "shop/goods/PriceTag.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"

using namespace engine;

namespace {

constexpr int kMost = ArtifactStage::kMost;
constexpr Rgb kGreen{84, 221, 81}, kRed{244, 18, 18}, kUnchanged{143, 139, 141}, kUnmet{105, 105, 105};

ArtifactModel* model() {
    return ArtifactModel::getInstance(false);
}

/// The widget and clones of it, each a step beyond the one before.
std::vector<Widget*> lineUp(Widget* first, int count, Vec2 step) {
    std::vector<Widget*> widgets;
    for (int i = 0; i < count; ++i) {
        widgets.push_back(i == 0 ? first : first->clone());
        if (i == 0) continue;
        // Clones are numbered from 2, which gives each its own name for the tab paths in
        // initList(). With a step of (100, 0) the third widget ends in "_3" and stands 200 to the
        // right of the first.
        widgets[i]->setName(format("%s_%d", first->getName().c_str(), i + 1));
        widgets[i]->setPosition(first->getPosition() + step * static_cast<float>(i));
        first->getParent()->addChild(widgets[i]);
    }
    return widgets;
}

void setColoredText(Widget* root, const std::string& name, const std::string& text, Rgb color) {
    setText(root, name, text);
    root->need<Text>(name)->setTextColor(color);
}

void showCondition(Widget* row, const Condition& condition) {
    // A condition that doesn't show its progress reads "0/1" until it is done; then the same text
    // replaces either form.
    const std::string progress =
        condition.showProgress ? format("%d/%d", condition.cur, condition.need) : "0/1";
    setText(row, "Lab_Tips", condition.des);
    setColoredText(row, "Lab_Progress", condition.done() ? "已达成" : progress,
                   condition.done() ? kGreen : kUnmet);
    setShown(row, "Img_ZheZhao", !condition.done());
    setPicture(row, "Img_Jewel", ArtifactStage::getGemPath(condition.order));
}

std::string writeAmount(const FightAttri& attribute, float amount) {
    return attribute.isRate() ? StringFormat::floatToStr(amount * 100) + "%"
                              : std::to_string(truncateToInt(amount));
}

std::string writeCap(const FightAttri& attribute) {
    if (!attribute.isRate()) return writeAmount(attribute, attribute.maxValue);
    return std::to_string(truncateToInt(attribute.maxValue * 100 + 0.001f)) +
           "%";  // a float's 0.29 lies below 29 %
}

void showAttribute(Widget* row, const FightAttri& attribute, bool withChange) {
    setPicture(row, "Img_Icon", ArtifactModel::getAttriIconPath(attribute.type));
    setText(row, "Lab_Attribute", attribute.name);
    setText(row, "Lab_Count", writeAmount(attribute, attribute.value) + "/" + writeCap(attribute));
    setBar(row, "Bar_Attri", attribute.value, attribute.maxValue);
    setShown(row, "Img_jinduMax", attribute.isFull());

    // Plain amounts are cut to whole numbers before the sign is tested, so a change of 0.4 shows
    // "--" and not "+0". Rates keep their fraction, as 0.004 is already 0.4 %. Below, only the
    // plus is written by hand; a negative number brings its own sign.
    const float change = attribute.isRate() ? attribute.refineValue : std::trunc(attribute.refineValue);
    if (!withChange)
        setText(row, "Lab_Value", "");
    else if (change > 0)
        setColoredText(row, "Lab_Value", "+" + writeAmount(attribute, change), kGreen);
    else if (change < 0)
        setColoredText(row, "Lab_Value", writeAmount(attribute, change), kRed);
    else
        setColoredText(row, "Lab_Value", "--", kUnchanged);
}

}  // namespace

bool ArtifactLayer::init() {
    if (!Layer::init()) return false;
    model()->addObserver(this);
    mRoot = loadLayout(this, "Image/UIArtifacts/UIArtifacts.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_ARTIFACT, Screens::enterCity);
    mStage.initUI(mRoot);
    initList();
    Widget* condition = mRoot->need("Pnl_Require");
    // Each row stands its own height plus 13 below the one before: at a height of 60 the offsets
    // are 0, −73, −146.
    mConditionRows = lineUp(condition, kMost, {0, -13 - condition->getContentSize().height});
    bindButtons(mRoot, {{"Btn_Activation", [this] { activate(); }},
                        {"Btn_Normal", [this] { setRefineMode(false); }},
                        {"Btn_High", [this] { setRefineMode(true); }},
                        {"Btn_One", [this] { refine(1); }},
                        {"Btn_Ten", [this] { refine(10); }},
                        {"Btn_Cancel", [this] { cancel(); }},
                        {"Btn_Save", [this] { save(); }}});
    for (const char* name : {"Btn_One", "Btn_Ten"})
        setDeliberate({mRoot->need(name)});
    playEnterAni();
    return true;
}

void ArtifactLayer::initList() {
    Widget* first = mRoot->need("Pnl_Icon");
    // Never more than kMost, and fewer when the model holds fewer.
    const int count = std::min<int>(kMost, model()->getAllArtifact().size());
    mListItems = lineUp(first, count, {first->getContentSize().width + 5, 0});
    if (mListItems.empty()) return;

    std::vector<TabRow::Tab> tabs;
    for (const Widget* item : mListItems)
        tabs.push_back({item->getName() + "/Btn_Artifact"});
    // Tabs count from 0 and orders from 1, so tab 0 stands for order 1. The callback and the gate
    // both convert.
    mList.bind(mRoot->need("Pnl_List"), tabs, [this](int index) { select(index + 1); });
    mList.setGate([](int index) { return model()->isRevealed(index + 1); });
    mList.select(0);
}

void ArtifactLayer::onEnter() {
    askServer(this, [] { ArtifactController::getInstance()->sendGetArtifactMainMsg(); });
}

// Needs two entries: the order, then whether gold pays. With mSelectedOrder already set, select()
// returns at once if the tab row calls it, so neither the waiting result nor mForGold is reset.
// That is also why updateUI() is called here.
void ArtifactLayer::goTo(const std::vector<int>& place) {
    mSelectedOrder = place[0];  // first, as a change of it throws the last refine away
    mForGold = place[1];
    mList.select(mSelectedOrder - 1);
    updateUI();
}

void ArtifactLayer::playEnterAni() {
    slideIn(mRoot->need("Pnl_Main"), {450, 0}, 0.5f);
}

void ArtifactLayer::updateSelf(void* param) {
    const int event = eventOf(param).id;
    // A list or an activation can change the row of artifacts too; refining and saving concern
    // only the selected one, so the main panel is enough.
    if (event == ARTIFACT_LIST || event == ARTIFACT_ACTIVE) updateUI();
    if (event == ARTIFACT_REFINE || event == ARTIFACT_SAVE) updateMainPanel();
}

void ArtifactLayer::updateUI() {
    const ArtifactParam* artifact = model()->getArtifactByOrder(mSelectedOrder);
    // While the model has no artifact of this order, the window stays as it is.
    if (!artifact) return;
    mStage.show(*artifact);
    updateListState();
    updateMainPanel();
}

void ArtifactLayer::updateListState() {
    setShown(mRoot, "Pnl_List", true);
    for (int order = 1; order <= std::ssize(mListItems); ++order) {
        Widget* item = mListItems[order - 1];
        // Three looks: an unrevealed artifact gets only Img_Unknown, a revealed but inactive one
        // the two covers, an active one none of them.
        const bool revealed = model()->isRevealed(order), asleep = revealed && !model()->isActived(order);
        setPicture(item, "Img_Artifact", ArtifactStage::getPicturePath(order));
        setShown(item, "Img_Inactive", asleep);
        setShown(item, "Img_zhezhao", asleep);
        setShown(item, "Img_Unknown", !revealed);
    }
}

void ArtifactLayer::updateMainPanel() {
    const ArtifactParam* artifact = model()->getArtifactByOrder(mSelectedOrder);
    if (!artifact) return;
    // Just one of the three Img_di pictures is shown: the first before activation, the second
    // while something is left to refine, the third when isRefineAll() holds.
    setShown(mRoot, "Img_di1", !artifact->actived);
    setShown(mRoot, "Pnl_AttriList", artifact->actived);
    setShown(mRoot, "Img_di2", artifact->actived && !artifact->isRefineAll());
    setShown(mRoot, "Img_di3", artifact->actived && artifact->isRefineAll());
    // Before activation only the conditions are filled; the attributes and the refine buttons wait
    // until it is active.
    if (!artifact->actived) return updateActiveStates(*artifact);
    updateRefineData(*artifact);
    updateRefineStates(*artifact);
}

void ArtifactLayer::updateActiveStates(const ArtifactParam& artifact) {
    for (int i = 0; i < kMost; ++i) {
        Widget* row = mConditionRows[i];
        // The number of rows is fixed. With 3 conditions the first three rows are filled and the
        // others hidden, and the check that follows keeps the index within the list.
        row->setVisible(i < std::ssize(artifact.activeCondition));
        if (row->isVisible()) showCondition(row, artifact.activeCondition[i]);
    }
}

void ArtifactLayer::updateRefineData(const ArtifactParam& artifact) {
    for (int i = 0; i < kMost; ++i) {
        Widget* row = mRoot->need(format("Pnl_Attribute%d", i + 1));
        row->setVisible(i < std::ssize(artifact.fightAttribute));
        // The refined flag lets the changes appear only while a result waits for an answer.
        if (row->isVisible()) showAttribute(row, artifact.fightAttribute[i], artifact.refined);
    }
}

void ArtifactLayer::updateRefineStates(const ArtifactParam& artifact) {
    Widget* panel = mRoot->need("Pnl_Refine");
    const RefineCost& cost = model()->getRefineCost();
    setShown(panel, "Btn_Normal/Img_Sel", !mForGold);
    setShown(panel, "Btn_High/Img_Sel", mForGold);
    setPicture(panel, "Img_Coin", mForGold ? kGoldIcon : kCoinIcon);
    // These are the costs of a single refine, whichever button is pressed.
    setText(panel, "Lab_Cost1", cost.stoneCost);
    setText(panel, "Lab_Cost2", mForGold ? cost.goldCost : cost.coinCost);
    // A waiting result swaps the two pairs of buttons: it has to be saved or cancelled before the
    // refine buttons return.
    for (const char* button : {"Btn_One", "Btn_Ten"})
        setShown(panel, button, !artifact.refined);
    for (const char* button : {"Btn_Cancel", "Btn_Save"}) {
        setShown(panel, button, artifact.refined);
        setDeliberate({panel->need(button)});  // each time: it's another result
    }
}

void ArtifactLayer::select(int order) {
    // Without this, touching the tab already selected would discard a waiting result and switch
    // back to coin.
    if (order == mSelectedOrder) return;
    model()->resetCancelRefine();
    mSelectedOrder = order;
    mForGold = false;
    playEnterAni();
    updateUI();
}

// Does two things: tells the model which artifact the coming request is about, and returns the id
// for the server. With an offset of 100, say, order 3 would be sent as 103. Activating, refining
// and saving all take their id from here, as the handlers for activation and saving pass the model
// nothing from the reply.
int ArtifactLayer::addressSelected() const {
    model()->setCurArtifactID(mSelectedOrder);
    return mSelectedOrder + ArtifactModel::kWireOffset;
}

void ArtifactLayer::activate() {
    const ArtifactParam* artifact = model()->getArtifactByOrder(mSelectedOrder);
    if (!artifact || !artifact->isCanActive()) return CustomTips::show("激活条件未达成");
    ArtifactController::getInstance()->sendActiveArtifactMsg(addressSelected());
}

// Only a choice on the screen; the model and the server learn of it with the next refine.
void ArtifactLayer::setRefineMode(bool forGold) {
    mForGold = forGold;
    updateMainPanel();
}

bool ArtifactLayer::isCanRefine() {
    using Check = ArtifactModel::RefineCheck;
    // A shortage of stones opens the places where they are found, while missing gold or coin only
    // brings a tip.
    const Check check = model()->checkRefine(mForGold);
    if (check == Check::ShortOfStones) Screens::showItemSource(this, ArtifactModel::kRefineStone);
    if (check == Check::ShortOfGold) CustomTips::show("金币不足");
    if (check == Check::ShortOfCoin) CustomTips::show("银币不足");
    return check == Check::Fine;
}

void ArtifactLayer::refine(int times) {
    if (!isCanRefine()) return;
    // Set before sending, because parseRefineMsg() reads it when the reply comes: ten for gold
    // store 10, any number for coin stores 0.
    model()->setRefineType(mForGold ? times : 0);
    ArtifactController::getInstance()->sendRefineArtifactMsg(
        addressSelected(), times, mForGold ? ArtifactController::kForGold : ArtifactController::kForCoin);
}

// Nothing is sent, so no event will follow to redraw the panel; it's done here.
void ArtifactLayer::cancel() {
    model()->resetCancelRefine();
    updateMainPanel();
}

// The panel stays as it is until ARTIFACT_SAVE reaches updateSelf().
void ArtifactLayer::save() {
    ArtifactController::getInstance()->sendSaveRefineMsg(addressSelected());
}
