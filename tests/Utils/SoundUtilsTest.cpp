// Which sounds are asked for under the two switches of the settings screen.
#include "Utils/SoundUtils.h"

#include <gtest/gtest.h>

#include "engine/sound/Audio.h"
#include "engine/system/Files.h"
#include "engine/system/Settings.h"
#include "support/TempFolder.h"

namespace {

// Global because heardAfter() takes a plain function pointer, which a lambda with captures can't
// become.
std::string gHeard;

// Gives the paths asked for during this one call, each followed by a space; an empty result means
// silence.
std::string heardAfter(void (*play)()) {
    gHeard.clear();
    play();
    return gHeard;
}

TEST(SoundUtilsTest, SwitchesDecideWhatIsHeard) {
    TempFolder folder;
    engine::Files::setWritablePath(folder.path());
    // Reads the settings anew from the empty folder; the instance must go as well, or it would
    // keep switches from before.
    engine::Settings::reload();
    SoundUtils::destroyInstance();
    engine::Audio::setWitness([](const std::string& path) { gHeard += path + " "; });
    auto music = [] { SoundUtils::playSoundMusic("main_1"); };
    auto effect = [] { SoundUtils::playSoundEffect("dianji"); };

    EXPECT_EQ(heardAfter(music), "Sound/music/main_1.mp3 ");
    EXPECT_EQ(heardAfter(music), "") << "it plays already";
    SoundUtils::getInstance()->setSoundMusicOn(false);
    EXPECT_EQ(heardAfter(music), "");
    EXPECT_EQ(heardAfter(effect), "Sound/effect/dianji.ogg ");
    // Switching on starts nothing by itself, but the same track can then be asked for again.
    EXPECT_EQ(heardAfter([] { SoundUtils::getInstance()->setSoundMusicOn(true); }), "");
    EXPECT_EQ(heardAfter(music), "Sound/music/main_1.mp3 ");

    SoundUtils::getInstance()->setSoundEffectOn(false);
    SoundUtils::destroyInstance();
    EXPECT_EQ(heardAfter(effect), "") << "the switches survive a restart";
    EXPECT_EQ(heardAfter(music), "Sound/music/main_1.mp3 ");
    SoundUtils::destroyInstance();
    // The witness is static and would outlive this test.
    engine::Audio::setWitness(nullptr);
}

}  // namespace
