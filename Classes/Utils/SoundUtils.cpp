/*
 * Plays sounds by key as long as their switch is on. The switches are read from the settings once,
 * both on by default, and written back at each change.
 */
#include "Utils/SoundUtils.h"

#include "Utils/ResourceUtils.h"
#include "engine/sound/Audio.h"
#include "engine/system/Settings.h"

SoundUtils::SoundUtils()
    : mMusicOn(engine::Settings::getBool("isMusicOn", true)),
      mEffectOn(engine::Settings::getBool("isEffectOn", true)) {}

void SoundUtils::playMusic(const std::string& key) {
    // A key refused while music is off isn't remembered, so it can be played later.
    if (!mMusicOn || key == mCurrentMusic) return;
    mCurrentMusic = key;
    engine::Audio::playMusic(ResourceUtils::getSoundMusicPath(key));
}

void SoundUtils::playEffect(const std::string& key) {
    if (mEffectOn) engine::Audio::playEffect(ResourceUtils::getSoundEffectPath(key));
}

void SoundUtils::setSoundMusicOn(bool on) {
    mMusicOn = on;
    engine::Settings::setBool("isMusicOn", on);
    if (on) return;
    // Forgotten so that the same key starts again after switching on.
    mCurrentMusic.clear();
    engine::Audio::stopMusic();
}

void SoundUtils::setSoundEffectOn(bool on) {
    mEffectOn = on;
    engine::Settings::setBool("isEffectOn", on);
}
