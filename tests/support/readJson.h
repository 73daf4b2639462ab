/// JSON of any kind, also a list.
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "core/JsonRead.h"

inline Json::Value readJson(const std::string& text) {
    Json::Value root;
    EXPECT_TRUE(json::parse("{\"value\":" + text + "}", root)) << text;
    return root["value"];
}
