// The demo's armatures: every file can be read and has its pictures; one shows what screens do with them.
#include <filesystem>

#include "engine/anim/Armature.h"
#include "engine/input/TouchListener.h"
#include "engine/system/Files.h"
#include "engine/ui/Text.h"
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

class ArmaturesTest : public WidgetFixture {
protected:
    ArmaturesTest() { Files::setSearchPaths({"assets"}); }
};

TEST_F(ArmaturesTest, AllCanBeReadAndHaveTheirPictures) {
    namespace fs = std::filesystem;
    int count = 0;
    for (const auto& file : fs::recursive_directory_iterator("assets/Image")) {
        std::string path = fs::relative(file.path(), "assets");
        if (!path.ends_with(".ExportJson") || !Files::read(path)->starts_with("{\"armature\"")) continue;
        ++count;
        ArmatureData* data = ArmatureCache::load(path);
        ASSERT_NE(data, nullptr) << path;
        EXPECT_EQ(data->name, file.path().stem()) << path;
        for (auto& bone : data->bones)
            for (auto& picture : bone.pictures)
                EXPECT_TRUE(Files::exists(picture)) << path << ": " << picture;
    }
    EXPECT_GT(count, 50);
}

TEST_F(ArmaturesTest, DefeatOffersItsShortcuts) {
    auto* armature = Armature::load("Image/AniLost/AniLost.ExportJson");
    armature->setPosition(640, 360);
    scene->addChild(armature);
    armature->onFrameEvent = [&](const std::string& event) { log += event + " "; };
    armature->onMovement = [&](MovementEvent event, const std::string& movement) {
        log += movement + " ";
        if (event == MovementEvent::Complete) armature->play("wait");
    };
    armature->getBone("advice")->setDisplay(
        Text::create("多招募几位伙伴吧", "fonts/FZZhengHeiS-B-GB.ttf", 26));

    Bone* shortcut = armature->getBone("btn_huobanyangcheng_1.png");
    auto* listener = shortcut->addTouchListener(TouchListener::create());
    auto press = [=](const char* state) {
        shortcut->setPicture("Image/UIChapter/Settlement/btn_huobanyangcheng_" + std::string(state) + ".png");
    };
    listener->onBegan = [=](const Touch& touch) {
        if (!shortcut->getDisplay()->containsPoint(touch.position)) return false;
        press("2");
        return true;
    };
    listener->onEnded = [=, this](const Touch&) {
        press("1");
        log += "pressed ";
    };

    armature->play("lost");
    frames(2);
    EXPECT_EQ(takeLog(), "fallen lost ");
    finger(Phase::Began, {530, 300});
    EXPECT_EQ(shortcut->getPicture(), "Image/UIChapter/Settlement/btn_huobanyangcheng_2.png");
    finger(Phase::Ended, {530, 300});
    tap({530, 400});
    EXPECT_EQ(takeLog(), "pressed ");
    frames(8);
    EXPECT_EQ(takeLog(), "wait wait ");
}

}  // namespace
