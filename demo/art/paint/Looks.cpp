#include "Looks.h"

namespace paint {

Painter findLook(const std::string& name) {
    for (const auto* looks : {&FURNITURE, &FITTINGS, &SCENERY, &CITY, &BUILDINGS})
        for (const Look& look : *looks)
            if (name == look.name) return look.paint;
    return nullptr;
}

std::vector<std::string> lookNames() {
    std::vector<std::string> names;
    for (const auto* looks : {&FURNITURE, &FITTINGS, &SCENERY, &CITY, &BUILDINGS})
        for (const Look& look : *looks)
            names.emplace_back(look.name);
    return names;
}

}  // namespace paint
