// A test fails when its server has met a command that no module knows.

#include <gtest/gtest.h>

#include "support/DemoServer.h"

/// The linker is told to keep this in every test program.
extern "C" [[gnu::constructor]] void failOnUnknownCommands() {
    DemoServer::onUnknownCommand = [](int command) {
        ADD_FAILURE() << "the demo server doesn't know command " << command;
    };
}
