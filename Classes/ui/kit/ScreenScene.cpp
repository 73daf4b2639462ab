/*
 * Holds one layer as a full screen and plays its sound and music when it comes on stage. Both
 * initWith overloads only store the names; stageChanged plays them later.
 */
#include "ui/kit/ScreenScene.h"

#include "Utils/SoundUtils.h"
#include "engine/scene/Director.h"
#include "ui/Screens.h"
#include "ui/kit/AskServer.h"

ScreenScene* ScreenScene::create(const AccountView::Make& makeLayer, const std::string& music,
                                 const std::string& sound) {
    auto* scene = new ScreenScene;
    return engine::handOver(scene, scene->initWith(makeLayer, music, sound));
}

bool ScreenScene::initWith(const AccountView::Make& makeLayer, const std::string& music,
                           const std::string& sound) {
    if (!Scene::init() || !AccountView::show(this, makeLayer)) return false;
    mMusic = music;
    mSound = sound;
    return true;
}

bool ScreenScene::initWith(Node* layer, const std::string& music) {
    if (!layer || !Scene::init()) return false;
    addChild(layer);
    mMusic = music;
    // This overload takes no sound name, so such a screen always opens with the default one.
    mSound = kSound;
    return true;
}

void ScreenScene::stageChanged() {
    if (!isOnStage()) return;
    renewWhenOld();
    if (!mSound.empty()) SoundUtils::playSoundEffect(mSound);
    if (!mMusic.empty()) SoundUtils::playSoundMusic(mMusic);
}

void ScreenScene::goBack(bool pushed) {
    // The caller must know how the screen was opened, because popping needs a scene underneath to
    // return to.
    if (pushed)
        engine::Director::getInstance().popScene();
    else
        Screens::enterCity();
}
