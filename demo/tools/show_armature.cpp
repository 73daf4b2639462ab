// Draws the movement of an armature at eight moments into one picture, to see it while its file is being
// written. Mistakes in the file are told with their lines.
//
//     show_armature ASSETS ARMATURE MOVEMENT PICTURE

#include <cstdio>

#include "engine/anim/Armature.h"
#include "engine/base/Clock.h"
#include "engine/draw/View.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"

int main(int argc, char** argv) {
    if (argc != 5) {
        std::fprintf(stderr, "Usage: show_armature ASSETS ARMATURE MOVEMENT PICTURE\n");
        return 2;
    }
    engine::Files::setSearchPaths({argv[1]});
    engine::ArmatureData* data = engine::ArmatureCache::load(argv[2]);
    if (!data) return 1;
    float seconds = 0;
    for (auto& movement : data->movements)
        if (movement.name == argv[3]) seconds = movement.seconds;

    engine::Clock::takeByHand(0);
    auto& director = engine::Director::getInstance();
    director.setView(engine::View::createInMemory({1280, 720}));
    engine::Scene* scene = engine::Scene::create();
    scene->addChild(engine::ColorLayer::create({50, 60, 70}, 255));
    director.runScene(scene);
    for (int i = 0; i < 8; ++i) {
        auto* armature = engine::Armature::create(data->name);
        auto [width, height] = armature->getContentSize();
        armature->setScale(std::min({1.0f, 320 / std::max(width, 1.0f), 360 / std::max(height, 1.0f)}));
        armature->setPosition(160 + 320 * static_cast<float>(i % 4), i < 4 ? 540 : 180);
        armature->play(argv[3]);
        armature->setSpeed(static_cast<float>(i) / 7);
        scene->addChild(armature);
    }
    director.frame(false);
    // One frame shows all of them: each plays at a speed of its own. The last one stops just before its end.
    engine::Clock::step(seconds * 0.999);
    director.frame(false);
    director.frame();
    bool saved = director.getView()->savePicture(argv[4]);
    if (!saved) std::fprintf(stderr, "Can't write %s\n", argv[4]);
    director.end();
    return saved ? 0 : 1;
}
