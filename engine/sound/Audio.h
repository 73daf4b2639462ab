/// Music and effects. Without a sound device everything stays silent; a missing file is logged once.
/// Files are read and decoded on a thread of their own, so that no frame waits for a sound.
#pragma once

#include <string>

namespace engine {

class Audio {
public:
    /// Replaces the music that plays.
    static void playMusic(const std::string& path, bool loops = true);
    static void stopMusic();
    static void pauseMusic();
    static void resumeMusic();
    /// True from the call that starts it on, also when the machine is silent; false while it is paused.
    static bool isMusicPlaying();

    static void playEffect(const std::string& path);
    static void pauseEffects();
    static void resumeEffects();

    /// Hears of everything that is to be played, also without a device: for tests.
    static void setWitness(void (*heard)(const std::string& path));
};

}  // namespace engine
