/// The arena's ladder, for those who show it.
#pragma once

#include <vector>

class Role;
class World;

namespace arena {

/// The best first. Residents are on it from the start, a player from his first visit.
std::vector<Role*> ranked(World& world);
/// From 1; 0 for one who isn't on it yet.
int rankOf(const Role& role);

}  // namespace arena
