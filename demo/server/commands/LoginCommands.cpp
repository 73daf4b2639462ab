/*
 * Lets a player in, by an existing role or a new one, and suggests free names. Logging in,
 * returning and creating a role each check the token first, and the user id they then put into the
 * visit marks who is playing; logging out sets it back to 0. A login without a role brings names
 * to choose from, and createRole() then answers just as a login with a role does.
 */
#include "Utils/StringFormat.h"
#include "world/Module.h"
#include "world/Population.h"
#include "world/Servers.h"

namespace {

constexpr int kLongestName = 10;  // in narrow characters

constexpr const char* kSurnames[] = {"林", "沈", "顾", "白", "叶", "苏",
                                     "陆", "秦", "楚", "江", "云", "慕容"};
constexpr const char* kMaleNames[] = {"长风", "惊鸿", "破军", "无痕", "青锋",
                                      "擎天", "寒川", "逸尘", "凌霄", "怀远"};
constexpr const char* kFemaleNames[] = {"清歌", "如月", "采薇", "若雪", "灵犀",
                                        "婉儿", "飞霜", "红袖", "映雪", "诗涵"};

/// Ten different names that nobody has yet.
template <size_t Count>
Json::Value freeNames(World& world, const char* const (&names)[Count]) {
    Json::Value list(Json::arrayValue);
    // The limit on tries ends the search when free names run short, so the list can hold fewer
    // than ten.
    for (int tries = 0; tries < 200 && list.size() < 10; ++tries) {
        std::string name = std::string(dice::pick(kSurnames)) + dice::pick(names);
        if (!world.findByName(name) && std::find(list.begin(), list.end(), name) == list.end())
            list.append(name);
    }
    return list;
}

/// The channel's token proves who the player is: "token-" and his user id.
int provenUser(const Visit& visit, const char* otherwise) {
    int userId = visit.number("userId");
    // User 7 has to send "token-7"; ids of 0 and below are refused, as 0 stands for nobody.
    // "otherwise" is the message for a failure.
    require(userId > 0 && visit.text("token") == "token-" + std::to_string(userId), otherwise);
    return userId;
}

Json::Value loggedIn(Role& role) {
    Json::Value reply = success(role.login());
    reply["hasRole"] = true;
    return reply;
}

Json::Value login(Visit& visit) {
    World& world = visit.world;
    visit.userId = provenUser(visit, "登录验证失败，请重新登录");
    // Done before the lookup below, so that a newcomer to this server goes straight in with a
    // furnished role.
    if (world.server() == kSeasonedServer && !world.findByUser(visit.userId))
        season(roleOf(world, visit.userId));
    if (Role* role = world.findByUser(visit.userId)) return loggedIn(*role);

    // Told here, where the player can still choose another one.
    auto server = std::ranges::find(kServers, world.server(), &ServerEntry::id);
    // Users with a role have been answered above, so a full server turns away newcomers only.
    require(server->status != ServerEntry::Full, "本服已满，请选择其他服务器");

    Json::Value names;
    names["boyNames"] = freeNames(world, kMaleNames);
    names["grilNames"] = freeNames(world, kFemaleNames);
    Json::Value reply = success(names);
    reply["hasRole"] = false;
    return reply;
}

Json::Value loginAgain(Visit& visit) {
    int userId = provenUser(visit, "登录失效");
    require(visit.world.findByUser(userId), "登录失效");
    // Set only after both checks, so a failed attempt leaves the visit as it was.
    visit.userId = userId;
    return success();
}

Json::Value createRole(Visit& visit) {
    int userId = provenUser(visit, "登录验证失败，请重新登录");
    int hero = visit.number("petId");
    std::string name = visit.text("nickName");
    // Checked again here, since a name suggested earlier may be taken by now and the client may
    // send any name or hero.
    require(!visit.world.findByUser(userId), "您在本服已有角色");
    require(hero == Role::kMale || hero == Role::kFemale, "请选择角色");
    require(StringFormat::machString(name), "名字只能由汉字、字母和数字组成");
    require(StringFormat::getStringLenth(name) <= kLongestName, "名字太长");
    require(!visit.world.findByName(name), "名字已被使用");
    visit.userId = userId;
    return loggedIn(visit.world.create(userId, name, hero));
}

Json::Value randomNames(Visit& visit) {
    bool female = visit.number("sex") != 0;
    Json::Value data;
    data["sex"] = female ? 1 : 0;
    data["nameList"] = female ? freeNames(visit.world, kFemaleNames) : freeNames(visit.world, kMaleNames);
    return success(data);
}

Json::Value logout(Visit& visit) {
    visit.userId = 0;
    return success();
}

const Module kLogin([](Module& module) {
    module.commandBeforeLogin(11000, login);
    module.commandBeforeLogin(9999, loginAgain);
    module.commandBeforeLogin(98001, createRole);
    module.commandBeforeLogin(10101, randomNames);
    module.commandBeforeLogin(9998, logout);
});

}  // namespace
