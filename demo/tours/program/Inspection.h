/// Tours on which somebody looks for faults of the screens, whatever the tour itself wants to see.
#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>

#include "Uses.h"

class Inspector : public Tour::Use {
public:
    std::set<std::string> faults;
};

/// Each tour gets an inspector, before it starts. Tells what they have found.
int inspectTours(
    const Options& options,
    const std::function<std::unique_ptr<Inspector>(Tour& tour, const std::string& name)>& appoint);
