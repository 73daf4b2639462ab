// Sounds on a device that swallows them.
#include <gtest/gtest.h>
#include <stdlib.h>

#include "engine/base/Log.h"
#include "engine/sound/Audio.h"
#include "engine/system/Files.h"
#include "support/TempFolder.h"
#include "support/waitFor.h"

using namespace engine;

namespace {

// Global because the witness below captures nothing.
std::string gHeard;

// Builds a WAV file in memory: one channel, 8 bits, 44100 samples a second. One sample is one
// byte, so 441000 samples last 10 seconds and 400 about 9 milliseconds.
std::string tone(uint32_t samples) {
    std::string bytes = "RIFF----WAVEfmt ";
    // Appends the first bytes of the value as they lie in memory. WAV wants the low byte first, so
    // this relies on a little-endian machine.
    auto number = [&](uint32_t value, int size) { bytes.append(reinterpret_cast<char*>(&value), size); };
    number(16, 4);
    number(1, 2);
    number(1, 2);
    number(44100, 4);
    number(44100, 4);
    number(1, 2);
    number(8, 2);
    bytes += "data";
    number(samples, 4);
    for (uint32_t i = 0; i < samples; ++i)
        bytes += static_cast<char>(i % 100);
    return bytes;
}

TEST(AudioTest, PlaysWhatIsThereAndLogsTheRestOnce) {
    // SDL looks at this variable when it opens the audio device, so it has to be set before the
    // first sound.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    TempFolder folder;
    // WAV data under names ending in mp3 and ogg: a sound is known by its contents, not by its
    // ending.
    folder.write("long.mp3", tone(441000));
    folder.write("short.mp3", tone(400));
    folder.write("broken.mp3", "not a sound");
    folder.write("click.ogg", tone(400));
    Files::setSearchPaths({folder.path()});
    int lines = 0;
    setLogSink([&](const std::string&) { ++lines; });
    Audio::setWitness([](const std::string& path) { gHeard += path + " "; });

    Audio::playMusic("broken.mp3");
    Audio::playMusic("long.mp3");
    // The witness hears of all six requests, including those for files that are missing or broken.
    // The second try for gone.ogg adds no line to the log.
    for (const char* effect : {"click.ogg", "gone.ogg", "click.ogg", "gone.ogg"})
        Audio::playEffect(effect);
    EXPECT_EQ(gHeard, "broken.mp3 long.mp3 click.ogg gone.ogg click.ogg gone.ogg ");
    Audio::pauseMusic();
    EXPECT_FALSE(Audio::isMusicPlaying());
    Audio::resumeMusic();
    EXPECT_TRUE(Audio::isMusicPlaying());

    Audio::playMusic("short.mp3", false);
    // Played without repeating, 9 milliseconds of sound soon run out, but on the device's own
    // time, so the test waits for it.
    EXPECT_TRUE(waitFor([] { return !Audio::isMusicPlaying(); })) << "it ends by itself";
    Audio::playMusic("long.mp3");
    Audio::playMusic("gone.mp3");
    EXPECT_FALSE(Audio::isMusicPlaying()) << "the old music ends all the same";
    Audio::playMusic("broken.mp3");
    EXPECT_TRUE(waitFor([] { return !Audio::isMusicPlaying(); }));

    // The sink refers to the local lines, so it has to be taken out before the test returns.
    Audio::setWitness(nullptr);
    setLogSink(nullptr);
    EXPECT_EQ(lines, 4) << "two missing files, and a broken one played twice";
}

}  // namespace
