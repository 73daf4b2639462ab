/// What any reader of skeleton files is given: where the pictures lie and the scale; and why it gave up.
#pragma once

#include <string>

namespace engine {

class Atlas;

struct SkeletonReader {
    const Atlas& atlas;
    float scale = 1;
    std::string error;
};

}  // namespace engine
