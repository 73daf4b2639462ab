/// The game in a process of its own, that ends after its first picture.
#pragma once

/// Starts this program again as that game and waits for its end. False when it failed.
bool runFirstFrame();

/// What the started program does when it is meant to be that game.
bool isFirstFrame(int argc, char** argv);
int playFirstFrame();
