/// Ends the reading of a broken skeleton file from any depth; `SkeletonBinary::Read` alone catches it.
#pragma once

#include <stdexcept>

struct SkeletonFault : std::runtime_error {
    using std::runtime_error::runtime_error;
};
