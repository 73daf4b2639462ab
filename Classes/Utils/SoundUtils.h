/// Music and effects by key, under the two switches of the settings screen.
#pragma once

#include <string>

#include "core/Singleton.h"

class SoundUtils : public Singleton<SoundUtils> {
public:
    /// Shortcuts to the two calls below.
    static void playSoundMusic(const std::string& key) { getInstance()->playMusic(key); }
    static void playSoundEffect(const std::string& key) { getInstance()->playEffect(key); }

    /// Loops until other music starts; the same key again doesn't start it anew.
    void playMusic(const std::string& key);
    void playEffect(const std::string& key);

    /// Switching off stops the music; switching on starts nothing.
    void setSoundMusicOn(bool on);
    void setSoundEffectOn(bool on);
    bool getSoundMusicOn() const { return mMusicOn; }
    bool getSoundEffectOn() const { return mEffectOn; }

private:
    SoundUtils();

    friend class Singleton<SoundUtils>;

    bool mMusicOn;
    bool mEffectOn;
    std::string mCurrentMusic;
};
