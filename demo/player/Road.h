/// The road through the game that it shows by itself where nobody sits before it: from the title card on,
/// with a picture of every screen.
#pragma once

#include <string>

class Player;

/// Plays the road and saves the pictures, numbered, in a folder. False when a screen didn't come; its picture
/// is the last one then, and the log says what was missing.
bool playRoad(Player& player, const std::string& folder);
