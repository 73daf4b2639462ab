/*
 * Builds the frame around the chapter map and registers itself as the frame view of
 * `ChapterController`. The map is made on the first request for it and then kept in `mMap`. Until
 * then the index buttons have no effect. Hiding the frame hides the map along with it.
 */
#include "campaign/map/LayerFrame.h"

#include "campaign/ChapterController.h"
#include "campaign/map/LayerChapter.h"
#include "campaign/map/SceneChapter.h"
#include "engine/scene/Director.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/controls/LayerCommHeadInfo.h"

using namespace engine;

namespace {

constexpr int kIndexButtons = 5;
constexpr int kAbovePages = 9;

}  // namespace

bool LayerFrame::init() {
    ChapterController::getInstance()->setFrameView(this);
    Widget* root = loadLayout(this, "Image/UIChapter/UIFrame.ExportJson");
    root->setZOrder(kAbovePages);
    mPanel = root->need("Pnl_Frame");
    mPanel->setContentSize(root->getContentSize());
    // The bar sits inside the root, so the root's own offset is subtracted to undo it.
    LayerCommHeadInfo::addTo(
        mPanel, HEAD_INFO_CHAPTER, [this] { goBack(); }, 9)
        ->setPosition(Vec2{} - root->getPosition());
    for (int index = 0; index < kIndexButtons; ++index)
        bindButton(root->need(format("Btn_%d", index + 1)),
                   [this, index] { onChapterIndexBtnClicked(index); });
    return true;
}

LayerFrame::~LayerFrame() {
    // Withdraws only its own registration: a newer frame may have taken the place already and must
    // keep it.
    if (ChapterController::exists() && ChapterController::getInstance()->getFrameView() == this)
        ChapterController::getInstance()->setFrameView(nullptr);
}

void LayerFrame::onEnter() {
    // A campaign may have lain over this one.
    ChapterController::getInstance()->setFrameView(this);
}

void LayerFrame::switchLayerChapter(CHAPTER_TYPE page, int zOrder) {
    // A repeated request keeps the existing map, and other pages are ignored.
    if (page != CHAPTER_MAP || mMap) return;
    mMap = LayerChapter::create();
    addChild(mMap, zOrder);
}

void LayerFrame::setFrameEnabled(bool enabled) {
    mPanel->setVisible(enabled);
    mPanel->setEnabled(enabled);
    if (mMap) mMap->setVisible(enabled);
}

void LayerFrame::onChapterIndexBtnClicked(int index) {
    // Index 0 leads to chapter 1, index 1 to chapter 10 and index 4 to chapter 40.
    if (mMap) mMap->switch2Chapter(index == 0 ? 1 : 10 * index, CHAPTER_NODE_MIDDLE);
}

void LayerFrame::goBack() {
    if (SceneChapter::mChapterBackFlag)
        Director::getInstance().popScene();
    else
        Screens::enterCityLoading();
}
