// The residents' guilds, the seasoned role's own, and what residents do in them as time goes by.
//
// For tests:
//     guildless          the role leaves his guild; one that he leads is disbanded
//     guild              POST {"remark1": …}: replaces those members of his guild (Guilds.h), and gives it

#include "commands/social/Guilds.h"
#include "social/guild/GuildCommand.h"
#include "world/Module.h"

namespace {

constexpr int kResidentsPatience = 30;  // seconds until they answer an application
constexpr unsigned kSeasonedMembers = 6, kFewApplicants = 3, kCrowdedMembers = 100;
constexpr int kFirstStranger = 900001;

/// The residents without a guild who could join this one, the strongest first.
std::vector<Role*> candidates(World& world, const Json::Value& guild) {
    // The list comes weakest first and is reversed at the end, so callers take the strongest from
    // the front and the weakest from the back.
    std::vector<Role*> residents = world.residents();
    std::erase_if(residents, [&](const Role* role) {
        return role->number("bangpaiId") > 0 || role->level() < guild["needLvl"].asInt() ||
               guilds::hasApplied(guild, role->id());
    });
    std::ranges::reverse(residents);
    return residents;
}

/// As one who has been there for a while: the first leads the guild, the second is his deputy.
void settle(Json::Value& guild, Role& role) {
    // Taken before enrol appends him, so it is also the index of his own entry below.
    const int place = static_cast<int>(guild["members"].size());
    guilds::enrol(guild, role, place == 0 ? kPostLeader : place == 1 ? kPostVice : kPostMember);
    // A made-up but repeatable contribution: level 20 and id 10 give 600 + 3 * 20 = 660.
    guild["members"][place]["giftTotal"] = role.level() * 30 + role.id() % 7 * 20;
    // The leader's event lies about three days back, the second member's one and a half, the
    // third's one, each up to 49 minutes less by his id. Since record puts each new event in
    // front, settling in this order keeps the newest first.
    guilds::record(guild, place == 0 ? guilds::kFounded : guilds::kJoined, role.name(),
                   3 * calendar::kDay / (place + 1) - role.id() % 50 * 60);
}

void foundResidentsGuilds(World& world) {
    constexpr const char* kNotices[] = {"小楼一夜听春雨。来者皆是客，入帮无需审核。",
                                        "青云直上，只收每日上线的同道。", "烟波江上，散人之家，来去自由。",
                                        "铁血丹心！三十级以上的好汉请进。",
                                        "桃花坞里桃花庵，新人老手都喜欢。"};
    constexpr int kDemandingGuild = 4;
    // Residents already carry a guild's id and name in their records. The first one met with a
    // given id creates that guild and the others join it, so going from the strongest down makes
    // the strongest its leader.
    std::vector<Role*> residents = world.residents();
    std::ranges::reverse(residents);
    for (Role* role : residents) {
        const int id = role->number("bangpaiId");
        if (id < 1) continue;
        if (!guilds::find(world, id)) {
            Json::Value& guild = guilds::create(world, role->record["bangpaiName"].asString(), 2 * id, id);
            // The settings must agree with the notices. Guild 1 promises entry without approval
            // and its checkFlag is false; guild 4 gets the fourth notice, which asks for level 30,
            // and so needLvl becomes 30 below.
            guild["remark2"] = kNotices[(id - 1) % std::size(kNotices)];
            guild["checkFlag"] = id % 2 == 0;
            guild["hall"]["level"] = 1 + id % 4;
            guild["store"]["level"] = 1 + id % 3;
            if (id == kDemandingGuild) guild["needLvl"] = 30;
        }
        // Looked up again, since the guild may have been created just above.
        settle(*guilds::find(world, id), *role);
    }
}

void foundSeasonedGuild(Role& role) {
    if (role.number("bangpaiId") > 0) return;
    World& world = role.world();
    Json::Value& guild = guilds::create(world, "逍遥阁", 1);
    // Names may clash with a guild that is there already; then the id is added, so guild 6 becomes
    // "逍遥阁6". The guild itself is in the list too and has to be skipped.
    for (const Json::Value& other : guilds::all(world))
        if (&other != &guild && other["name"] == guild["name"])
            guild["name"] = "逍遥阁" + guild["id"].asString();
    guild["hall"]["level"] = guild["store"]["level"] = 3;
    // The hall stands 100 short of levelExp. The level must be set first, because buildingRow
    // picks the row by it.
    guild["hall"]["exp"] = guilds::buildingRow(guild, kBuildMain).getIntData("levelExp") - 100;
    guild["store"]["exp"] = 240;
    settle(guild, role);
    // The role is settled first and so leads. The strongest five residents fill the guild up to
    // six members, the next three become applicants, and the rest are left alone.
    for (Role* resident : candidates(world, guild)) {
        // Who has asked to join another player stays his.
        if (std::ranges::any_of(guilds::all(world), [&](const Json::Value& other) {
                return guilds::hasApplied(other, resident->id());
            }))
            continue;
        if (guild["members"].size() < kSeasonedMembers)
            settle(guild, *resident);
        else if (guild["applicants"].size() < kFewApplicants)
            guilds::addApplication(guild, resident->id());
    }
}

/// There aren't residents enough: the rest are known by their cards alone.
void crowdGuild(Role& role) {
    // Refuses when the role has no guild, so he needs one before this runs.
    Json::Value& guild = guilds::of(role);
    guild["hall"]["level"] = 10;
    guild["hall"]["exp"] = 0;
    const std::vector<Role*> residents = role.world().residents();
    // The index gives each stranger his id, name and contribution: after six members the first is
    // 900007, "游侠6", with 600,000.
    for (int i = static_cast<int>(guild["members"].size()); i < static_cast<int>(kCrowdedMembers); ++i) {
        Json::Value member;
        // A resident's id is borrowed so that guilds::card finds a role to draw a card from; this
        // needs at least one resident. The stranger's own id then replaces it in both places, and
        // from then on the card in his entry is used.
        member["id"] = residents[i % residents.size()]->id();
        Json::Value& card = member["card"] = guilds::card(role.world(), member);
        card["id"] = member["id"] = kFirstStranger + i;
        card["nickname"] = "游侠" + std::to_string(i);
        member["position"] = kPostMember;
        member["giftTotal"] = 100'000 * i;
        guild["members"].append(member);
        // Only the latest events are kept, so these push the older ones out.
        guilds::record(guild, guilds::kJoined, card["nickname"].asString());
    }
}

/// Every other player leads a guild of his own.
void crowdGuildList(Role& role) {
    for (Role* other : role.world().roles())
        if (!other->isResident() && other->number("bangpaiId") <= 0)
            settle(guilds::create(role.world(), other->name() + "帮", 1), *other);
}

bool isLedByPlayer(World& world, const Json::Value& guild) {
    // A leader without a role in this world counts as no player.
    return std::ranges::any_of(guild["members"], [&](const Json::Value& member) {
        const Role* role = member["position"] == kPostLeader ? world.find(member["id"].asInt()) : nullptr;
        return role && !role->isResident();
    });
}

void answerApplications(World& world) {
    for (Json::Value& guild : guilds::all(world)) {
        if (isLedByPlayer(world, guild)) continue;
        // Works on a copy, because welcome ends the role's applications in every guild and so
        // changes this very list.
        for (const Json::Value applications = guild["applicants"];
             const Json::Value& application : applications) {
            Role* role = world.find(application["id"].asInt());
            // Asked anew for each application, as every welcome takes a place. Those passed over
            // stay in the list for a later round.
            if (!role || guilds::isFull(guild)) continue;
            if (calendar::now() - application["since"].asInt64() < kResidentsPatience) continue;
            // The welcome comes first, so that the push already carries his new guild.
            guilds::welcome(guild, *role);
            guilds::tell(*role, kPushAccepted);
        }
    }
}

void applyToPlayers(World& world) {
    for (Json::Value& guild : guilds::all(world)) {
        if (!isLedByPlayer(world, guild) || guilds::isFull(guild)) continue;
        // Found anew for each guild, so a resident who has just joined one isn't offered to the
        // next. At most one comes per guild and round, the weakest: he joins at once where no
        // approval is needed, and otherwise applies while fewer than three wait.
        const std::vector<Role*> willing = candidates(world, guild);
        if (willing.empty()) continue;
        if (!guild["checkFlag"].asBool())
            guilds::welcome(guild, *willing.back());
        else if (guild["applicants"].size() < kFewApplicants)
            guilds::addApplication(guild, willing.back()->id());
    }
}

Json::Value makeGuildless(Visit& visit) {
    Role& role = visit.role();
    Json::Value& guild = guilds::of(role);
    // A guild can't go on without its leader, so his leaving ends it for all members. Anybody else
    // is dismissed without a push, as the flag stays 0.
    if (guilds::postOf(guild, role.id()) == kPostLeader)
        guilds::disband(role);
    else
        guilds::dismiss(visit.world, guild, role.id());
    return success();
}

Json::Value setGuild(Visit& visit) {
    Json::Value& guild = guilds::of(visit.role());
    // Only members that the guild already has are replaced, each as a whole; other names in the
    // body are ignored.
    for (const std::string& key : guild.getMemberNames())
        if (visit.body.isMember(key)) guild[key] = visit.body[key];
    return success(guild);
}

const Module kGuildLife([](Module& module) {
    module.onNewWorld += foundResidentsGuilds;
    module.onSeasoned += foundSeasonedGuild;
    module.onCrowded += crowdGuild;
    module.onCrowded += crowdGuildList;
    // An application is answered in the first round after its patience has run out, not at that
    // very second.
    module.every(10, answerApplications);
    module.every(120, applyToPlayers);
    module.control("guildless", makeGuildless);
    module.control("guild", setGuild);
});

}  // namespace
