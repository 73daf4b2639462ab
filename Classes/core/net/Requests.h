/// Asking the game server, in one line: `sendRequest(kReceive, {{"taskId", id}})`.
#pragma once

#include <json/value.h>

#include <initializer_list>
#include <utility>

using JsonMembers = std::initializer_list<std::pair<const char*, Json::Value>>;

/// For objects and lists within a body.
Json::Value jsonObject(JsonMembers members);
template <class Range>
Json::Value jsonArray(const Range& items) {
    Json::Value list(Json::arrayValue);
    for (const auto& item : items)
        list.append(item);
    return list;
}

void sendRequest(int command);  ///< with an empty text for a body
void sendRequest(int command, JsonMembers body);
void sendRequest(int command, const Json::Value& body);

/// Sent, and neither answered nor given up. Ask this in place of keeping a flag that a lost reply leaves set.
bool isRequestPending(int command);
