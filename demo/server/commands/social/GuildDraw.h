/// The guild's draw of nine boxes, as far as the guild's other commands tell of it.
#pragma once

#include <json/value.h>

class Role;

/// A reply's "activity".
Json::Value describeGuildDraw(Role& role);
