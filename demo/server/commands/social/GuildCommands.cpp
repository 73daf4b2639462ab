// Finding, founding, joining and running a guild, and donating to its buildings.

#include "Utils/StringFormat.h"
#include "commands/social/GuildDraw.h"
#include "commands/social/Guilds.h"
#include "engine/base/Utf8.h"
#include "social/guild/GuildCommand.h"
#include "social/guild/list/JoinGroupModel.h"
#include "world/Module.h"

namespace {

constexpr int kFoundingPrice = 500;
constexpr int kDonationsADay = 5;
// Counted in characters; setNotices() allows four bytes for each.
constexpr size_t kLongestNotice = 60;

int lowestLevel() {
    return tables::row("FUNCTION_LEVEL", guild::kGateRow).getIntData("avlLv");
}

// --- from outside

void requireFreeToJoin(const Role& role) {
    require(role.number("bangpaiId") < 1, "你已经加入了帮派");
    require(role.level() >= lowestLevel(), "等级未达到要求");
}

Json::Value applicationsOf(Role& role) {
    // Applications are kept with the guilds and not with the role, so all the guilds are searched.
    Json::Value ids(Json::arrayValue);
    for (const Json::Value& guild : guilds::all(role.world()))
        if (guilds::hasApplied(guild, role.id())) ids.append(guild["id"]);
    return ids;
}

Json::Value pageOf(World& world, const std::vector<Json::Value*>& list, int page, const char* key) {
    Json::Value data;
    data["totalNum"] = static_cast<int>(list.size());
    data[key] = Json::arrayValue;
    // Pages count from 1: with 4 guilds a page, indexes 0 to 3 would be on page 1 and index 4 on
    // page 2. A page past the end gives an empty list, while "totalNum" still counts the whole
    // one.
    for (int i = 0; i < std::ssize(list); ++i)
        if (i / guild::kGuildsPerPage + 1 == page) data[key].append(guilds::describe(world, *list[i]));
    return data;
}

Json::Value overview(Role& role) {
    Json::Value data;
    // This page is the value of one "applyList" and holds another, that of the role's
    // applications. The assignment returns the stored value, so the lines below write into the
    // reply and not into a copy.
    Json::Value& page = data["applyList"] =
        pageOf(role.world(), guilds::ranked(role.world()), 1, "bangpaiList");
    page["costGold"] = kFoundingPrice;
    page["applyList"] = applicationsOf(role);
    return data;
}

Json::Value findGuilds(Request& request) {
    std::vector<Json::Value*> list = guilds::ranked(request.world);
    // True removes a guild, and a flag other than the two named here keeps them all. Filtering
    // comes before pageOf(), so "totalNum" counts just the matches.
    std::erase_if(list, [&](const Json::Value* guild) {
        if (request.number("flag") == kSearchApplied) return !guilds::hasApplied(*guild, request.role.id());
        return request.number("flag") == kSearchById && (*guild)["id"] != request.number("bpId");
    });
    return success(pageOf(request.world, list, request.number("pageNum"), "bangpaiInfo"));
}

int chosenEmblem(const Request& request) {
    require(tables::find("Emblem", request.number("resId")), "没有这个帮徽");
    return request.number("resId");
}

Json::Value found(Request& request) {
    const std::string name = request.text("name");
    requireFreeToJoin(request.role);
    require(StringFormat::machString(name), "名称只能由汉字、字母和数字组成");
    require(StringFormat::getStringLenth(name) <= guild::kWidestName, "名称太长，请重新输入");
    for (const Json::Value& other : guilds::all(request.world))
        require(other["name"] != name, "该名称已被使用");
    request.ledger.pay(kGold, kFoundingPrice);
    Json::Value& guild = guilds::create(request.world, name, chosenEmblem(request));
    // The founder enters like any new member, but with the leader's post instead of the default
    // one.
    guilds::welcome(guild, request.role, kPostLeader);
    Json::Value data;
    data["getGold"] = request.role.count(kGold);
    data["credit"] = request.role.count(kGuildCredit);
    data["bangpaiId"] = guild["id"];
    data["bangpaiName"] = name;
    return success(data);
}

Json::Value& chosenGuild(Request& request) {
    Json::Value* guild = guilds::find(request.world, request.number("id"));
    require(guild, "该帮派不存在");
    return *guild;
}

Json::Value apply(Request& request) {
    Role& role = request.role;
    Json::Value& guild = chosenGuild(request);
    requireFreeToJoin(role);
    require(role.level() >= guild["needLvl"].asInt(), "等级未达到要求");
    require(!guilds::isFull(guild), "帮派成员已满");
    // Tested even if the guild admits without a check, so too many open applications bar him from
    // such a guild as well.
    require(applicationsOf(role).size() < guild::kMostApplications, "申请的帮派太多了");
    // "checkFlag", which setJoinLimit() sets, decides whether he waits for answerApplicant() or
    // becomes a member at once.
    if (guild["checkFlag"].asBool())
        guilds::addApplication(guild, role.id());
    else
        guilds::welcome(guild, role);
    Json::Value data;
    data["flag"] = guild["checkFlag"];
    data["applyList"] = applicationsOf(role);
    return success(data);
}

Json::Value withdraw(Request& request) {
    guilds::removeApplication(chosenGuild(request), request.role.id());
    return success();
}

// --- as a member

Json::Value mainInformation(Request& request) {
    if (request.role.number("bangpaiId") < 1) return success(overview(request.role));
    const Json::Value& guild = guilds::of(request.role);
    Json::Value data;
    data["bId"] = guild["id"];
    data["bangPai"]["bangpai"] = guilds::describe(request.world, guild);
    for (const Json::Value& member : guild["members"]) {
        // card() serves applicants() too; the post and the total of donations, which belong to
        // members, are added here.
        Json::Value& card = data["bangPai"]["member"].append(guilds::card(request.world, member));
        card["position"] = member["position"];
        card["giftTotal"] = member["giftTotal"];
    }
    data["activity"] = describeGuildDraw(request.role);
    return success(data);
}

Json::Value events(Request& request) {
    const Json::Value& guild = guilds::of(request.role);
    Json::Value data;
    data["remark1"] = guild["remark1"];
    data["remark2"] = guild["remark2"];
    data["trendsList"] = guild["events"];
    return success(data);
}

Json::Value leave(Request& request) {
    Json::Value& guild = guilds::of(request.role);
    // A leader has to hand over with abdicate() first, or else disband the guild.
    require(guilds::postOf(guild, request.role.id()) != kPostLeader, "帮主不能退出帮派!");
    guilds::dismiss(request.world, guild, request.role.id());
    guilds::record(guild, guilds::kLeft, request.role.name());
    return success();
}

int donationsAllowed(const Json::Value& guild) {
    return guilds::buildingRow(guild, kBuildMain).getIntData("maxDonate");
}

// Also the reply of donate(), whose request names the building by the same "flag". Counters that
// aren't set yet read as 0.
Json::Value building(Request& request) {
    const Json::Value& guild = guilds::of(request.role);
    const Json::Value& state = guild[guilds::buildingKey(request.number("flag"))];
    Json::Value data = request.role.resources();
    data["level"] = state["level"];
    data["curExp"] = state["exp"].asInt();
    data["curTimes"] = request.role.today("guild")["donations"].asInt();
    data["maxTimes"] = kDonationsADay;
    data["curDonate"] = guild["donatedToday"].asInt();
    data["maxDonate"] = donationsAllowed(guild);
    return success(data);
}

/// What goes beyond the guild's limit for the day builds nothing.
void build(Json::Value& guild, int kind, int experience) {
    // What is left of the day's limit, but at least 0 and at most the donation: with a limit of
    // 100 and 90 donated, 30 count as 10. This is settled before the loop, so a new level of the
    // main building doesn't widen the limit for this donation.
    experience = std::clamp(donationsAllowed(guild) - guild["donatedToday"].asInt(), 0, experience);
    guild["donatedToday"] = guild["donatedToday"].asInt() + experience;
    Json::Value& state = guild[guilds::buildingKey(kind)];
    experience += state["exp"].asInt();
    // One donation can raise several levels, so the row is read again after each: 80 stored and 50
    // new against 100 needed make a level and leave 30 towards the next. A "levelExp" below 1
    // marks the top level, where the rest is dropped and "exp" is 0.
    for (;;) {
        const RowData& row = guilds::buildingRow(guild, kind);
        const int needed = row.getIntData("levelExp");
        state["exp"] = needed < 1 ? 0 : experience;
        if (needed < 1 || experience < needed) return;
        experience -= needed;
        state["level"] = state["level"].asInt() + 1;
        guilds::record(guild, guilds::kBuilt,
                       row.getStringData("buildingName") + "|" + state["level"].asString());
    }
}

Json::Value donate(Request& request) {
    Role& role = request.role;
    Json::Value& guild = guilds::of(role);
    const RowData& donation = tables::row("Donate", request.number("itemType"));
    Json::Value& times = role.today("guild")["donations"];
    require(times.asInt() < kDonationsADay, "今日捐献次数不足!");
    times = times.asInt() + 1;
    request.ledger.pay({{kCoin, donation.getIntData("costCoin")}, {kGold, donation.getIntData("costGold")}});
    // The credit and the member's total are granted in full, even if build() then counts less
    // because the guild's limit is reached.
    request.ledger.gain(kGuildCredit, donation.getIntData("prestige"));
    Json::Value& total = (*guilds::findMember(guild, role.id()))["giftTotal"];
    total = total.asInt() + donation.getIntData("contribution");
    guilds::record(guild, guilds::kDonated, role.name() + "|" + donation.getStringData("name"));
    build(guild, request.number("flag"), donation.getIntData("addExp"));
    role.did(Deed::Donated, request.number("itemType"));
    return building(request);
}

// --- as one who manages it

Json::Value& managedGuild(Request& request) {
    Json::Value& guild = guilds::of(request.role);
    require(guild::mayManage(guilds::postOf(guild, request.role.id())), "权限不足");
    return guild;
}

// Stricter than managedGuild(), which goes by mayManage(): here only the leader passes.
Json::Value& ledGuild(Request& request) {
    Json::Value& guild = guilds::of(request.role);
    require(guilds::postOf(guild, request.role.id()) == kPostLeader, "只有帮主才能这样做");
    return guild;
}

/// The member whom the request names, if the rule lets the asker deal with him.
Json::Value& chosenMember(Request& request, bool (*may)(postPower, postPower)) {
    Json::Value& guild = guilds::of(request.role);
    Json::Value* member = guilds::findMember(guild, request.number("id"));
    require(member, "该玩家不在帮派中");
    // The rule gets the asker's post first and the other's second; swapping them would turn the
    // ranks round.
    require(may(guilds::postOf(guild, request.role.id()), guilds::postOf(guild, request.number("id"))),
            "权限不足");
    return *member;
}

std::string nameOf(World& world, const Json::Value& member) {
    return guilds::card(world, member)["nickname"].asString();
}

Json::Value changeEmblem(Request& request) {
    // The right side of an assignment is evaluated first, so an unknown emblem is refused before
    // the post is looked at; either refusal leaves the old emblem in place.
    ledGuild(request)["resId"] = chosenEmblem(request);
    return success();
}

Json::Value setJoinLimit(Request& request) {
    Json::Value& guild = managedGuild(request);
    const int level = request.number("level");
    // A limit below lowestLevel() would have no effect, since requireFreeToJoin() asks for that
    // level in any case.
    require(level >= lowestLevel() && level <= tables::constant(guild::kHighestJoinLevelRow), "入帮等级无效");
    guild["needLvl"] = level;
    guild["checkFlag"] = request.number("checkFlag") != 0;
    return success();
}

Json::Value setNotices(Request& request) {
    Json::Value& guild = managedGuild(request);
    for (const char* key : {"remark1", "remark2"}) {
        const std::string notice = request.text(key);
        // Bytes are tested first, so an overlong text isn't split into characters. A character
        // takes at most 4 bytes in UTF-8, so the limit of 240 bytes doesn't refuse a notice of 60
        // characters or fewer.
        require(notice.size() <= 4 * kLongestNotice && engine::charactersOf(notice).size() <= kLongestNotice,
                "公告太长");
        guild[key] = notice;
    }
    return success();
}

Json::Value applicants(Request& request) {
    Json::Value data;
    data["applyList"] = Json::arrayValue;
    for (const Json::Value& application : managedGuild(request)["applicants"])
        data["applyList"].append(guilds::card(request.world, application));
    return success(data);
}

Json::Value answerApplicant(Request& request) {
    constexpr int kAdmit = 1;
    Json::Value& guild = managedGuild(request);
    const int id = request.number("id");
    if (request.number("status") != kAdmit) {  // also clears away one who has withdrawn since
        guilds::removeApplication(guild, id);
        return success();
    }
    // The manager may be looking at an old list, so the application must still be there; without
    // this test, one who has withdrawn could be made a member.
    require(guilds::hasApplied(guild, id), "该玩家已撤回申请或加入了其它帮派");
    // apply() tested this too, but the guild may have filled up since.
    require(!guilds::isFull(guild), "帮派成员已满");
    guilds::welcome(guild, request.world.role(id));
    guilds::tell(request.world.role(id), kPushAccepted);
    return success();
}

Json::Value expel(Request& request) {
    Json::Value& guild = guilds::of(request.role);
    // The name is copied first, because chosenMember() gives a reference into the guild and
    // dismiss() is about to take that member out.
    const std::string name = nameOf(request.world, chosenMember(request, guild::mayExpel));
    guilds::record(guild, guilds::kExpelled, name + "|" + request.role.name());
    guilds::dismiss(request.world, guild, request.number("id"), kPushExpelled);
    return success();
}

Json::Value appoint(Request& request) {
    Json::Value& guild = guilds::of(request.role);
    Json::Value& member = chosenMember(request, guild::mayAppoint);
    // Read before the post is overwritten, since the record below needs it too. The command is a
    // switch: a plain member becomes vice, and one with another post becomes a plain member.
    const bool rises = member["position"] == kPostMember;
    int vices = 0;
    for (const Json::Value& other : guild["members"])
        vices += other["position"] == kPostVice;
    // Only a rise is bound by the number of vices; a demotion passes whatever the count.
    require(!rises || vices < guild::kMostVices, "帮派只能有2个副帮主");
    member["position"] = rises ? kPostVice : kPostMember;
    guilds::record(guild, rises ? guilds::kPromoted : guilds::kDemoted, nameOf(request.world, member));
    // find() may give nothing for a member, and then there is nobody to tell.
    if (Role* role = request.world.find(request.number("id"))) guilds::tell(*role, kPushPostChanged);
    return success();
}

Json::Value abdicate(Request& request) {
    Json::Value& guild = guilds::of(request.role);
    Json::Value& heir = chosenMember(request, guild::mayAppoint);
    // Both posts change in this one command, so that the guild keeps a single leader. The old one
    // becomes a plain member, not a vice.
    heir["position"] = kPostLeader;
    (*guilds::findMember(guild, request.role.id()))["position"] = kPostMember;
    guilds::record(guild, guilds::kHandedOver, request.role.name() + "|" + nameOf(request.world, heir));
    if (Role* role = request.world.find(request.number("id"))) guilds::tell(*role, kPushLeaderChanged);
    return success();
}

Json::Value disband(Request& request) {
    // Called only for its test; the guild that it returns isn't needed.
    ledGuild(request);
    guilds::disband(request.role);
    return success();
}

const Module kGuild([](Module& module) {
    module.command(kGuildFind, findGuilds);
    module.command(kGuildFound, found);
    module.command(kGuildApply, apply);
    module.command(kGuildWithdraw, withdraw);
    module.command(kGuildMain, mainInformation);
    module.command(kGuildEvents, events);
    module.command(kGuildLeave, leave);
    module.command(kGuildBuilding, building);
    module.command(kGuildDonate, donate);
    module.command(kGuildChangeEmblem, changeEmblem);
    module.command(kGuildSetJoinLimit, setJoinLimit);
    module.command(kGuildSetNotices, setNotices);
    module.command(kGuildApplicants, applicants);
    module.command(kGuildAnswerApplicant, answerApplicant);
    module.command(kGuildExpel, expel);
    module.command(kGuildAppoint, appoint);
    module.command(kGuildAbdicate, abdicate);
    module.command(kGuildDisband, disband);
    module.onLogin += [](Role& role, Json::Value&) { role.state("guild")["lastLogin"] = calendar::now(); };
    // "donatedToday" lies in the guild and not in a role's today(), so it has to be set back here.
    // Otherwise, once a guild had reached its limit, build() would cut later donations to 0 until
    // the limit rose.
    module.onWorldsNewDay += [](World& world) {
        for (Json::Value& guild : guilds::all(world))
            guild["donatedToday"] = 0;
    };
});

}  // namespace
