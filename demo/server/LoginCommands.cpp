/*
 * Handles the commands by which a player gets into a world and out again, along with name
 * suggestions and guide progress. addLoginCommands enters each handler in the command table under
 * its number. The handlers share the request: once a token is accepted they set request.userId,
 * and logout puts it back to 0. A newcomer's login brings back free names in place of a player,
 * and createRole then ends in the same reply that login gives to a known one.
 */
#include <algorithm>
#include <iterator>

#include "Commands.h"
#include "Utils/StringFormat.h"
#include "core/JsonRead.h"

namespace {

constexpr int kMale = 41099;
constexpr int kFemale = 41098;
constexpr int kLongestName = 10;  // in narrow characters

constexpr const char* kSurnames[] = {"林", "沈", "顾", "白", "叶", "苏",
                                     "陆", "秦", "楚", "江", "云", "慕容"};
constexpr const char* kMaleNames[] = {"长风", "惊鸿", "破军", "无痕", "青锋",
                                      "擎天", "寒川", "逸尘", "凌霄", "怀远"};
constexpr const char* kFemaleNames[] = {"清歌", "如月", "采薇", "若雪", "灵犀",
                                        "婉儿", "飞霜", "红袖", "映雪", "诗涵"};

/// Ten names that nobody has yet.
template <size_t Count>
Json::Value freeNames(const World& world, const char* const (&names)[Count]) {
    // The 200 tries bound the loop. Twelve surnames and ten given names make 120 combinations, so
    // in a crowded world the list may come out shorter than ten, or empty.
    Json::Value list(Json::arrayValue);
    for (int tries = 0; tries < 200 && list.size() < 10; ++tries) {
        std::string name =
            std::string(kSurnames[lrand48() % std::size(kSurnames)]) + names[lrand48() % Count];
        if (!world.isNameTaken(name)) list.append(name);
    }
    return list;
}

/// The channel's token proves who the player is: "token-" and his user id.
bool isTokenGood(const Json::Value& body) {
    // Id 7 goes with "token-7", the form that WebService::account hands out, so both have to
    // change together. Ids of 0 and below fail first, as 0 stands for nobody.
    int userId = json::getInt(body, "userId");
    return userId > 0 && json::getString(body, "token") == "token-" + std::to_string(userId);
}

Json::Value loggedIn(Player& player) {
    Json::Value reply = success(player.login());
    reply["hasRole"] = true;
    return reply;
}

Json::Value login(Request& request) {
    if (!isTokenGood(request.body)) return refusal("登录验证失败，请重新登录");
    // Set before the role is looked up, so it holds for a player without a role too.
    request.userId = json::getInt(request.body, "userId");
    if (Player* player = request.world.find(request.server, request.userId)) return loggedIn(*player);

    // Told here, where the player can still choose another one.
    auto server = std::find_if(std::begin(kServers), std::end(kServers),
                               [&](const ServerEntry& entry) { return entry.id == request.server; });
    // Whoever has a role here was let in above, so a full server turns away newcomers only.
    if (server != std::end(kServers) && server->status == ServerEntry::Full)
        return refusal("本服已满，请选择其他服务器");

    Json::Value names;
    names["boyNames"] = freeNames(request.world, kMaleNames);
    names["grilNames"] = freeNames(request.world, kFemaleNames);
    Json::Value reply = success(names);
    reply["hasRole"] = false;
    return reply;
}

Json::Value loginAgain(Request& request) {
    int userId = json::getInt(request.body, "userId");
    // Unlike login, this demands an existing role, and it sets request.userId only after both
    // checks.
    if (!isTokenGood(request.body) || !request.world.find(request.server, userId)) return refusal("登录失效");
    request.userId = userId;
    return success();
}

Json::Value createRole(Request& request) {
    if (!isTokenGood(request.body)) return refusal("登录验证失败，请重新登录");
    int userId = json::getInt(request.body, "userId");
    int hero = json::getInt(request.body, "petId");
    std::string name = json::getString(request.body, "nickName");
    if (request.world.find(request.server, userId)) return refusal("您在本服已有角色");
    if (hero != kMale && hero != kFemale) return refusal("请选择角色");
    if (!StringFormat::machString(name)) return refusal("名字只能由汉字、字母和数字组成");
    if (StringFormat::getStringLenth(name) > kLongestName) return refusal("名字太长");
    if (request.world.isNameTaken(name)) return refusal("名字已被使用");
    // Reached only when every check has passed: a refused attempt leaves request.userId as it was
    // and creates nothing.
    request.userId = userId;
    return loggedIn(*request.world.create(request.server, userId, name, hero));
}

Json::Value randomNames(Request& request) {
    bool female = json::getInt(request.body, "sex") != 0;
    Json::Value data;
    data["sex"] = female ? 1 : 0;
    data["nameList"] = female ? freeNames(request.world, kFemaleNames) : freeNames(request.world, kMaleNames);
    return success(data);
}

Json::Value logout(Request& request) {
    request.userId = 0;
    return success();
}

/// How far the player has come in the guide, one mark a chain; the next login hands them back.
Json::Value reportGuide(Request& request) {
    if (!request.player) return refusal("请先登录");
    Json::Value mark;
    mark["chainId"] = json::getInt(request.body, "chainId");
    mark["groupId"] = json::getInt(request.body, "groupId");
    // A reference into the role itself, so the changes below need no writing back. On a first
    // report the member is null, the loop finds nothing, and append makes it an array.
    Json::Value& marks = request.player->role["guideMap"];
    for (Json::Value& old : marks) {
        // A chain keeps a single mark: group 4 reported after group 1 of the same chain replaces
        // it.
        if (old["chainId"] != mark["chainId"]) continue;
        old = mark;
        return success();
    }
    marks.append(mark);
    return success();
}

}  // namespace

void addLoginCommands(Commands& commands) {
    commands[11000] = login;
    commands[9999] = loginAgain;
    commands[98001] = createRole;
    commands[10101] = randomNames;
    commands[9998] = logout;
    commands[10100] = reportGuide;
}
