#include "campaign/map/LayerChapter.h"

#include <algorithm>
#include <utility>

#include "Utils/SoundUtils.h"
#include "campaign/CampaignIds.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "campaign/barrier/LayerBarrier.h"
#include "campaign/map/ChapterNode.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrames.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "ui/Kit.h"

using namespace engine;

namespace {

struct Floor {
    const char* tile;  ///< a %d in it is 1 and 2 in turn
    int tiles;
    float scale;
    float belowTop;  ///< where the tiles stand; 0: on the lower edge
    bool mirrored = false;
};

/// From the farthest to the nearest.
constexpr Floor kFloors[] = {
    {"Map1_%d.png", 10, 2, 440, true}, {"Map2_%d.png", 8, 2, 420, true},
    {"Map3_%d.png", 6, 1, 492},        {"yun.png", 8, 2, 426},
    {"Map4_%d.png", 8, 1, 0},          {"Map6_%d.png", 14, 2, 0},
    {"Map7_%d.png", 12, 2, 0},
};
constexpr size_t kGroundFloor = 4;
/// A finger that moves farther drags the map, and opens no chapter.
constexpr float kLongestTap = 20;

/// As wide as the screen, and of the full height: where the screen is lower, the landscape is cropped.
Rect getMapArea() {
    const Director& director = Director::getInstance();
    return {director.getVisibleOrigin().x, 0, director.getVisibleSize().width, director.getWinSize().height};
}

void fillFloor(ScrollView* view, const Floor& floor) {
    const Rect area = getMapArea();
    view->setContentSize({area.width, area.height});
    view->setDirection(ScrollView::Direction::Horizontal);
    view->setTouchEnabled(false);
    view->setPosition(floor.mirrored ? area.right() : area.x, 0);
    if (floor.mirrored) view->setRotationSkew({0, 180});
    float x = 0;
    for (int i = 0; i < floor.tiles; ++i) {
        auto* tile = Sprite::createWithFrame(fillIn(floor.tile, {std::to_string(i % 2 + 1)}));
        tile->setAnchorPoint({0, 0});
        tile->setScale(floor.scale);
        tile->setPosition(x, floor.belowTop > 0 ? area.height - floor.belowTop : 0);
        view->addChild(tile);
        x += tile->getContentSize().width * floor.scale;
    }
    view->setInnerContainerSize({x, area.height});
}

}  // namespace

bool LayerChapter::init() {
    ChapterController::getInstance()->setChapterView(this);
    ChapterModel::getInstance()->addObserver(this);
    SpriteFrames::addSheet("Image/UIChapter/Bg/Bg.plist");
    initSky();
    Widget* root = LayoutReader::need("Image/UIChapter/UIChapter.ExportJson");
    addChild(root, 1);
    initFloors(root);
    initControl(root);
    initLight(root);
    initTouch();
    return true;
}

LayerChapter::~LayerChapter() {
    if (ChapterController::exists() && ChapterController::getInstance()->getChapterView() == this)
        ChapterController::getInstance()->setChapterView(nullptr);
}

void LayerChapter::initSky() {
    auto* sky = Sprite::createWithFrame("tiankong.png");
    sky->setAnchorPoint({0, 1});
    sky->setScale(2);
    sky->setPosition(getMapArea().x, getMapArea().height);
    addChild(sky);
}

void LayerChapter::initFloors(Widget* root) {
    for (const Floor& floor : kFloors) {
        mFloors.push_back(root->need<ScrollView>(format("ScrollView_%zu", mFloors.size() + 1)));
        fillFloor(mFloors.back(), floor);
    }
    mGround = mFloors[kGroundFloor];
}

void LayerChapter::initControl(Widget* root) {
    mControl = ScrollView::create();
    mControl->setDirection(ScrollView::Direction::Horizontal);
    mControl->setBounceEnabled(false);
    mControl->setPosition(mGround->getPosition());
    mControl->setContentSize(mGround->getContentSize());
    mControl->setInnerContainerSize(mGround->getInnerContainerSize());
    mControl->addEventListener([this](ScrollView*, ScrollEvent event) {
        if (event != ScrollEvent::Scrolling) return;
        for (ScrollView* floor : mFloors)
            floor->scrollToPercentHorizontal(mControl->getScrolledPercent().x, 0.2f);
    });
    root->addChild(mControl, 99, "ScrollView_Control");
}

void LayerChapter::initLight(Widget* root) {
    const Rect area = getMapArea();
    auto* light = Sprite::createWithFrame("barrier_light.png");
    light->setAnchorPoint({0.5f, 1});
    light->setScale(2);
    light->setPosition(area.x + area.width / 2, area.height);
    light->setBlend(Blend::add());
    light->runAction(
        repeatForever(sequence({easeSineInOut(skewTo(5, {0, 20})), easeSineInOut(skewTo(5, {0, -20}))})));
    root->addChild(light, mGround->getZOrder() - 1);
}

void LayerChapter::initTouch() {
    auto* glass = Node::create();
    addChild(glass, 999);
    // It swallows nothing: the same finger may go on to drag the map.
    auto* listener = glass->addTouchListener(TouchListener::create());
    listener->onBegan = [this](const Touch& touch) { return onTouchBegan(touch); };
    listener->onMoved = [this](const Touch& touch) {
        if ((touch.position - touch.start).length() > kLongestTap) releasePressed();
    };
    listener->onCancelled = [this](const Touch&) { releasePressed(); };
    listener->onEnded = [this](const Touch&) {
        const ChapterNode* node = releasePressed();
        if (!node) return;
        SoundUtils::playSoundEffect(kClickSound);
        onChapterSelected(node->getChapterId());
    };
}

void LayerChapter::onEnter() {
    ChapterController::getInstance()->setChapterView(this);
    if (std::exchange(mFirstEnter, false)) SoundUtils::playSoundEffect("quanping");
}

void LayerChapter::updateSelf(void* param) {
    if (eventOf(param).id != CM_CHAPTER_STORY) return;
    if (const auto* story = eventOf(param).data.as<const tagUI_CHAPTER_STORY_PARAM>()) showChapters(*story);
}

void LayerChapter::showChapters(const tagUI_CHAPTER_STORY_PARAM& story) {
    // Without a current chapter it lists all that there are, open or not; a second campaign sends that again.
    const bool isProgress = story.curChapter != -1;
    for (auto& [id, stars] : story.stars) {
        ChapterNode*& node = mNodes[id];
        if (node && !isProgress) continue;
        if (!node) {
            node = ChapterNode::create(id);
            node->setPosition(ChapterModel::getInstance()->getChapterPos(id) + Vec2{120, -150});
            mGround->addChild(node, 9);
        }
        node->setEnabled(isProgress || id == kFirstChapter);
        node->updateStarCount(stars[0], stars[1]);
        if (auto box = story.boxReady.find(id); box != story.boxReady.end())
            node->updateStarReward(box->second);
    }
}

bool LayerChapter::onTouchBegan(const Touch& touch) {
    for (auto& [id, node] : mNodes) {
        if (!node->takesTouch(touch.position)) continue;
        mPressed = node;
        node->onChapterClicked(true);
        return true;
    }
    return false;
}

ChapterNode* LayerChapter::releasePressed() {
    if (mPressed) mPressed->onChapterClicked(false);
    return std::exchange(mPressed, nullptr);
}

void LayerChapter::onChapterSelected(int chapterId) {
    ChapterController::getInstance()->setCurChapter(chapterId);
    if (auto* page = LayerBarrier::create()) getParent()->addChild(page, getZOrder() + 1);
    // Leaving the page, the player finds its chapter before him, however he came to it.
    switch2Chapter(chapterNumber(chapterId), CHAPTER_NODE_MIDDLE);
}

void LayerChapter::switch2Chapter(int number, CHAPTER_NODE_POS place) {
    if (mNodes.empty()) return;
    const auto node = mNodes.find(kFirstChapter - 1 + std::clamp(number, 1, static_cast<int>(mNodes.size())));
    if (node == mNodes.end()) return;
    const float width = mControl->getContentSize().width;
    const float way = node->second->getPositionX() - (place == CHAPTER_NODE_LEFT ? 150 : width / 2);
    mControl->scrollToPercentHorizontal(100 * share(way, mControl->getInnerContainerSize().width - width),
                                        0.5f);
}
