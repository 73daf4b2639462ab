/*
 * Passes the folders from the arguments to the engine before the one game object runs, so they
 * hold from its start.
 */
#include "core/login/platform/Entry.h"

#include "core/login/platform/AppDelegate.h"
#include "engine/system/Files.h"

namespace {

/// Loading the library creates it.
AppDelegate gGame;

}  // namespace

int lorvel_main(int count, char** arguments) {
    if (count > 1) engine::Files::setWritablePath(arguments[1]);
    if (count > 2) engine::Files::setSearchPaths({arguments + 2, arguments + count});
    return gGame.run();
}
