/*
 * Keeps a world's guilds as JSON values in one list of its state, and hands out references into
 * that list, through which callers change them directly. Membership is held twice, in the guild's
 * "members" and in the role's "bangpaiId" and "bangpaiName"; enrol and dismiss change both sides,
 * and of accepts a role only when they agree. Joining goes through enrol, to which welcome adds
 * the event and the deed, and disband dismisses everybody before it removes the guild. describe
 * and card build what is shown from the current roles, or from a stored card where a member has no
 * role.
 */
#include "commands/social/Guilds.h"

#include "social/guild/GuildCommand.h"
#include "world/Module.h"

namespace guilds {
namespace {

constexpr unsigned kKeptEvents = 40;

// Serves guilds, members and applicants alike, as each entry has an "id". Gives -1 when none
// matches.
int indexOf(const Json::Value& list, int id) {
    for (Json::ArrayIndex i = 0; i < list.size(); ++i)
        if (list[i]["id"] == id) return static_cast<int>(i);
    return -1;
}

void removeById(Json::Value& list, int id) {
    Json::Value removed;
    // An id that isn't there changes nothing. Later entries move down by one, so references to
    // them or to the removed one mustn't be used afterwards.
    if (int index = indexOf(list, id); index >= 0) list.removeIndex(index, &removed);
}

}  // namespace

Json::Value& all(World& world) {
    return world.state("guild")["guilds"];
}

Json::Value* find(World& world, int guildId) {
    const int index = indexOf(all(world), guildId);
    return index < 0 ? nullptr : &all(world)[index];
}

Json::Value& of(Role& role) {
    Json::Value* guild = find(role.world(), role.number("bangpaiId"));
    // The id in his record isn't enough: the guild must exist and list him as a member.
    require(guild && findMember(*guild, role.id()), "你还没有加入帮派");
    return *guild;
}

int battlePower(World& world, const Json::Value& guild) {
    int power = 0;
    for (const Json::Value& member : guild["members"]) {
        const Role* role = world.find(member["id"].asInt());
        // A role counts with his present power, a stranger with the one on his stored card.
        power += role ? role->battlePower() : member["card"]["totalAtk"].asInt();
    }
    return power;
}

std::vector<Json::Value*> ranked(World& world) {
    // A multimap keeps guilds of equal power side by side, the older first. Each guild's power is
    // worked out only once, not at every comparison.
    std::multimap<int, Json::Value*, std::greater<>> byPower;
    for (Json::Value& guild : all(world))
        byPower.emplace(battlePower(world, guild), &guild);
    std::vector<Json::Value*> list;
    for (auto [power, guild] : byPower)
        list.push_back(guild);
    return list;
}

Json::Value describe(World& world, const Json::Value& guild) {
    Json::Value data;
    for (const char* key : {"id", "name", "resId", "needLvl", "checkFlag", "remark2"})
        data[key] = guild[key];
    data["level"] = guild["hall"]["level"];
    data["storeLvl"] = guild["store"]["level"];
    data["curNum"] = guild["members"].size();
    data["maxNum"] = buildingRow(guild, kBuildMain).getIntData("maxNum");
    const std::vector<Json::Value*> order = ranked(world);
    // Found by address, so the guild must be a reference into the world's list; a copy would be
    // ranked behind the last one.
    data["orderNum"] = static_cast<int>(std::ranges::find(order, &guild) - order.begin()) + 1;
    for (const Json::Value& member : guild["members"])
        if (member["position"] == kPostLeader) data["leader"] = card(world, member)["nickname"];
    return data;
}

Json::Value* findMember(Json::Value& guild, int roleId) {
    const int index = indexOf(guild["members"], roleId);
    return index < 0 ? nullptr : &guild["members"][index];
}

postPower postOf(Json::Value& guild, int roleId) {
    const Json::Value* member = findMember(guild, roleId);
    return member ? static_cast<postPower>((*member)["position"].asInt()) : kPostNone;
}

Json::Value card(World& world, const Json::Value& entry) {
    Role* role = world.find(entry["id"].asInt());
    // Somebody without a role is shown by the card stored in his entry.
    if (!role) return entry["card"];
    const Json::Value brief = role->brief();
    Json::Value card;
    for (const char* key : {"id", "level", "viplevel"})
        card[key] = brief[key];
    card["nickname"] = brief["name"];
    card["petResId"] = brief["resId"];
    card["totalAtk"] = brief["battlePower"];
    if (role->isResident()) {  // they come and go by the hour
        // The turn changes with each hour, so a resident is online one hour in three. Turn 12 is
        // online with a last login 600 + 5 * 2 * 5000 = 50,600 seconds ago; turn 13 is offline.
        const int64_t turn = role->id() + calendar::now() / 3600;
        card["onlineflag"] = turn % 3 == 0;
        card["lastLoginTime"] = calendar::now() - 600 - turn % 7 * (turn % 5) * 5000;
    } else {
        card["onlineflag"] = world.isOnline(*role);
        card["lastLoginTime"] = role->state("guild")["lastLogin"].asInt64();
    }
    for (const Json::Value* hero : role->lineUp()) {
        Json::Value& cell = card["matrixIds"].append({});
        // Packs both numbers into one: template 1203 at advance level 4 gives 120304.
        cell["id"] = (*hero)["templateId"].asInt() * 100 + (*hero)["advLvl"].asInt();
        cell["stars"] = (*hero)["stars"];
    }
    return card;
}

const char* buildingKey(int kind) {
    // Kinds can come from a request, so others are refused before they choose a key or a row.
    require(kind >= kBuildMain && kind <= kBuildActivity, "没有这座建筑");
    return kind == kBuildMain ? "hall" : "store";
}

const RowData& buildingRow(const Json::Value& guild, int kind) {
    const int level = guild[buildingKey(kind)]["level"].asInt();
    // Rows are numbered by kind and level: kind 2 at level 3 is row 203. The two kinds that share
    // the store's level still have rows of their own.
    return tables::row("Building_Level", kind * 100 + level);
}

bool isFull(const Json::Value& guild) {
    // Not just equal: settle and crowdGuild add members without asking for the limit, so a guild
    // can be above it.
    return static_cast<int>(guild["members"].size()) >= buildingRow(guild, kBuildMain).getIntData("maxNum");
}

Json::Value& create(World& world, const std::string& name, int emblem, int guildId) {
    Json::Value& lastId = world.state("guild")["lastId"];
    if (guildId == 0) guildId = lastId.asInt() + 1;
    // The highest id ever given is remembered apart from the list, so a disbanded guild's id isn't
    // handed out again. A given id of 4 after 2 makes 5 the next free one.
    lastId = std::max(lastId.asInt(), guildId);
    Json::Value& guild = all(world).append({});
    guild["id"] = guildId;
    guild["name"] = name;
    guild["resId"] = emblem;
    guild["needLvl"] = tables::row("FUNCTION_LEVEL", guild::kGateRow).getIntData("avlLv");
    guild["checkFlag"] = true;
    guild["remark1"] = "每日记得捐献，一同建设帮派。";
    guild["remark2"] = "广纳天下豪杰，共闯江湖。";
    guild["hall"]["level"] = guild["store"]["level"] = 1;
    guild["members"] = guild["applicants"] = guild["events"] = Json::arrayValue;
    return guild;
}

void enrol(Json::Value& guild, Role& role, postPower post) {
    Json::Value& member = guild["members"].append({});
    member["id"] = role.id();
    member["position"] = post;
    member["giftTotal"] = 0;
    role.record["bangpaiId"] = guild["id"];
    role.record["bangpaiName"] = guild["name"];
    // He may have applied to several guilds at once. This changes their "applicants", so whoever
    // loops over such a list while enrolling needs a copy.
    for (Json::Value& any : all(role.world()))
        removeApplication(any, role.id());
}

void welcome(Json::Value& guild, Role& role, postPower post) {
    enrol(guild, role, post);
    record(guild, post == kPostLeader ? kFounded : kJoined, role.name());
    role.did(Deed::JoinedGuild, guild["id"].asInt());
}

void dismiss(World& world, Json::Value& guild, int roleId, int flag) {
    // The entry goes even when the member has no role here; only a role has a record to clear and
    // can be told. The push comes last, so that it carries the id 0.
    removeById(guild["members"], roleId);
    Role* role = world.find(roleId);
    if (!role) return;
    role->record["bangpaiId"] = 0;
    role->record["bangpaiName"] = "";
    if (flag != 0) tell(*role, flag);
}

void disband(Role& leader) {
    Json::Value& guild = of(leader);
    // Loops over a copy, as each dismiss takes a member out of the guild's own list. The leader,
    // whose own doing it is, gets no push.
    for (const Json::Value members = guild["members"]; const Json::Value& member : members) {
        const int id = member["id"].asInt();
        dismiss(leader.world(), guild, id, id == leader.id() ? 0 : kPushDisbanded);
    }
    // Must come last, because the reference to the guild no longer stands for it afterwards.
    removeById(all(leader.world()), guild["id"].asInt());
}

void tell(Role& role, int flag) {
    Json::Value data;
    data["bangpaiId"] = role.record["bangpaiId"];
    data["bangpaiName"] = role.record["bangpaiName"];
    data["flag"] = flag;
    role.push(kGuildStateChanged, data);
}

void record(Json::Value& guild, Event event, const std::string& arguments, int secondsAgo) {
    Json::Value entry;
    entry["type"] = event;
    entry["content"] = arguments;
    entry["createDate"] = calendar::now() - secondsAgo;
    Json::Value& events = guild["events"];
    // The order is that of the calls, not of the dates: an event with secondsAgo also goes to the
    // front. Cutting the list to 40 therefore drops those recorded first.
    events.insert(0, entry);
    events.resize(std::min(events.size(), kKeptEvents));
}

bool hasApplied(const Json::Value& guild, int roleId) {
    return indexOf(guild["applicants"], roleId) >= 0;
}

void addApplication(Json::Value& guild, int roleId) {
    // Applying again keeps the first "since", so the waiting time doesn't start over.
    if (hasApplied(guild, roleId)) return;
    Json::Value& application = guild["applicants"].append({});
    application["id"] = roleId;
    application["since"] = calendar::now();
}

void removeApplication(Json::Value& guild, int roleId) {
    removeById(guild["applicants"], roleId);
}

}  // namespace guilds
