/*
 * Centres the logo in the window and, by a timed action on the layer itself, hands over to the
 * login scene.
 */
#include "core/login/screens/LayerLogo.h"

#include "core/login/platform/HttpPublisher.h"
#include "core/login/screens/SceneLogin.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"

bool LayerLogo::init() {
    if (!Layer::init()) return false;
    auto* logo = engine::Sprite::create("Image/Bg/logo.jpg");
    logo->setPosition(engine::Director::getInstance().getWinSize().middle());
    addChild(logo);
    runAction(engine::sequence({engine::delay(2), engine::call([this] { finish(); })}));
    return true;
}

void LayerLogo::onEnter() {
    HttpPublisher::getInstance()->sendOpenGameMsg();
}

void LayerLogo::finish() {
    // Replaces the scene instead of pushing one on top, so there is no way back to the logo.
    engine::Director::getInstance().replaceScene(SceneLogin::create(), {.seconds = 1});
}
