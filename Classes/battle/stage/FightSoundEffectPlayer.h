/// Plays the sounds that the events of skill animations name: "cb_" and the sound's key.
#pragma once

#include <string>

#include "Utils/SoundUtils.h"

class FightSoundEffectPlayer {
public:
    static void playFightEffect(const std::string& eventName) {
        constexpr size_t kPrefix = 3;
        if (eventName.size() > kPrefix) SoundUtils::playSoundEffect(eventName.substr(kPrefix));
    }
};
