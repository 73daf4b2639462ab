/*
 * Plays the introduction film and then hands over to the creation of the role. The film and the
 * layout above it are built in one go when the layer starts. The skip button and the end of the
 * film both lead to enterGame, which replaces the whole scene, and leaving the stage releases the
 * layout's resources.
 */
#include "core/login/screens/LayerIntro.h"

#include "Utils/ResourceLoader.h"
#include "core/login/screens/LayerCreateRole.h"
#include "engine/scene/Director.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/Panel.h"
#include "engine/ui/VideoPlayer.h"

using engine::Director;

bool LayerIntro::init() {
    if (!Layer::init()) return false;
    const engine::Size size = Director::getInstance().getVisibleSize();
    const engine::Vec2 origin = Director::getInstance().getVisibleOrigin();
    engine::Widget* root = engine::LayoutReader::need("Image/UIIntro/UIIntro.ExportJson");
    // Layer 2 keeps the layout and its skip button above the film, which is added at layer 1.
    addChild(root, 2);
    auto* panel = root->need<engine::Widget>("Pnl_Intro");
    panel->setContentSize(size);
    panel->setPosition(origin);
    auto* skip = root->need<engine::Widget>("Btn_Skip");
    skip->setVisible(false);
    skip->addTouchEventListener([this](engine::Widget* sender, engine::TouchEventType type) {
        onBtnClicked(sender, type, WIDGET_SKIP);
    });

    auto* video = engine::VideoPlayer::create();
    video->setContentSize(size);
    video->setPosition(origin + size.middle());
    video->setFileName("Video/Intro.mp4");
    // The listener is in place before play, so no event of the film can come too early for it.
    video->addEventListener(
        [this](engine::VideoPlayer* sender, engine::VideoEvent event) { onVideoPlayEvent(sender, event); });
    addChild(video, 1);
    video->play();
    return true;
}

void LayerIntro::onExit() {
    engine::LayoutReader::destroyInstance();
    ResourceLoader::removeUIResource("UIIntro");
}

void LayerIntro::enterGame() {
    Director::getInstance().replaceScene(LayerCreateRole::createScene());
}

void LayerIntro::onBtnClicked(engine::Widget*, engine::TouchEventType type, int widget) {
    if (type == engine::TouchEventType::Ended && widget == WIDGET_SKIP) enterGame();
}

// A film that was stopped counts like one that ran to its end; other events change nothing.
void LayerIntro::onVideoPlayEvent(engine::VideoPlayer*, engine::VideoEvent event) {
    if (event == engine::VideoEvent::Stopped || event == engine::VideoEvent::Completed) enterGame();
}
