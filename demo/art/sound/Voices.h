/// The voices that a list can let play. Each is a line of its name and words such as `pitch=392`.
///
/// These take `at` (the second of the start), `loud`, `pitch` (of note 1), `notes` (such as 1,3,5: the five
/// notes of the scale, 6 is the 1 an octave higher, 0 the 5 below), `gap` (seconds from note to note) and
/// `length` (seconds of a note):
///     pluck   a string              flute   of bamboo         bell
///     knock   on wood               drum    also a thud or a blow; `pitch=90`
///     swish   air, or a blade: noise whose colour goes from `pitch` to `to`
/// And these:
///     tune    `pitch`, `beat` (seconds), `melody` (two notes a beat, - holds), `bass` (one a beat), `flute`
///     echo    of all that stands before it; `loud`
#pragma once

#include <string>

#include "Sound.h"

namespace sound {

/// Throws std::exception at a line that can't be read.
void playVoice(Sound& sound, const std::string& line);

}  // namespace sound
