/// Replies whose names and texts are as long as players and operators may write them: every screen has room.
#pragma once

#include <json/value.h>

#include <string_view>

/// Each lengthened text ends with this.
constexpr std::string_view kLongWordsEnd = "W~";

void lengthenWords(Json::Value& reply);
