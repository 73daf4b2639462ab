/// Where a program or an application that has loaded the library starts the game.
#pragma once

/// Runs the game until it ends and gives its exit code. The arguments are as a program's: a name, the folder
/// that the game may write to, and its asset folders. With a name alone the folders stay as they were set.
extern "C" int lorvel_main(int count, char** arguments);
