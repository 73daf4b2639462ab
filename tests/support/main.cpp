#include <gtest/gtest.h>
#include <stdlib.h>

#include "support/SanitizerOptions.h"

int main(int argc, char** argv) {
    // Nobody at the next desk hears them.
    setenv("SDL_AUDIODRIVER", "none", 0);
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
