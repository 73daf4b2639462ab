/*
 * Keeps all looks in one table by name. It is created on first use, so static lists in any file
 * can register, whichever is constructed first.
 */
#include "Looks.h"

#include <cstdio>
#include <cstdlib>

namespace paint {

Looks::Looks(std::initializer_list<Look> looks) {
    for (const Look& look : looks) {
        auto [known, isNew] = table().emplace(look.name, look);
        if (isNew) continue;
        std::fprintf(stderr, "%s: the look \"%s\" is in %s too\n", look.file, look.name, known->second.file);
        std::exit(1);
    }
}

std::map<std::string, Look>& Looks::table() {
    static std::map<std::string, Look> byName;
    return byName;
}

}  // namespace paint
