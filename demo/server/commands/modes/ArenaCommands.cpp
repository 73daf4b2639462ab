// The arena. The world's state: "ranks", the roles' ids from the best on. A role's: his "best" rank, and the id of
// whom he is "fighting". His day's: challenges "used" and "bought", "wins", and the rewards "claimed".

#include "commands/modes/Arena.h"
#include "world/Module.h"

namespace {

// Runs the ladder, an array of role ids in which index + 1 is the rank. info puts a newcomer on it
// and shows whom he may challenge; startFight checks the choice, uses up a challenge and notes the
// enemy, and settleFight needs that note to swap ranks and pay out. The day's counters limit
// challenges and open the rewards for wins, while postRankRewards sends those for rank by mail at
// the world's new day.
constexpr int kPrices = 10127, kDailyChallenges = 10128;
constexpr int kRankReward = 1, kWinReward = 2;  // "rewardType"; a reward for wins takes "top" of them
enum RewardState { kNotEarned, kClaimable, kClaimed };

constexpr int kTopRanks = 3, kRankToChallengeTop = 12;
constexpr int kOfferedAbove = 6, kOfferedBelow = 2;
constexpr int kRankingLength = 50;
constexpr int kMostBoughtAtOnce = 100;

constexpr int kGoldForAPlace = 5;
constexpr int kHonorForWin = 20, kHonorForLoss = 5;
constexpr int kCoinPerLevel = 50, kExperiencePerLevel = 2;
constexpr int kSeasonedRank = 13;

// Built on first use from the residents. Each goes in at the front, so their order is turned
// round: residents 1, 2, 3 stand as 3, 2, 1.
Json::Value& ladder(World& world) {
    Json::Value& ranks = world.state("arena")["ranks"];
    if (ranks.isNull())
        for (const Role* resident : world.residents())
            ranks.insert(0, resident->id());
    return ranks;
}

/// A newcomer begins at the bottom.
int join(Role& role) {
    // Only an absent role is added, so join can be called again and again without putting an id on
    // the ladder twice.
    if (arena::rankOf(role) == 0) ladder(role.world()).append(role.id());
    const int rank = arena::rankOf(role);
    Json::Value& best = role.state("arena")["best"];
    if (best.isNull()) best = rank;
    return rank;
}

void swapRanks(World& world, int rank, int other) {
    // Ranks count from 1 and must lie on the ladder. Equal ranks leave it as it is, which
    // settleFight relies on after a defeat.
    ladder(world)[rank - 1].swapPayload(ladder(world)[other - 1]);
}

int counted(Role& role, const char* what) {
    return role.today("arena")[what].asInt();
}

void count(Role& role, const char* what, int more = 1) {
    role.today("arena")[what] = counted(role, what) + more;
}

int challengesLeft(Role& role) {
    return tables::constant(kDailyChallenges) + counted(role, "bought") - counted(role, "used");
}

std::vector<const RowData*> rewards(int type) {
    std::vector<const RowData*> rows = tables::rows("ARENA_REWARD");
    std::erase_if(rows, [type](const RowData* row) { return row->getIntData("rewardType") != type; });
    return rows;
}

RewardState stateOf(Role& role, const RowData& reward) {
    // This test comes first, since a claimed reward still has enough wins to look claimable.
    if (role.today("arena")["claimed"].isMember(reward.getStringData("bot"))) return kClaimed;
    return counted(role, "wins") >= reward.getIntData("top") ? kClaimable : kNotEarned;
}

void addWins(Role& role, Json::Value& data) {
    data["pvpdaycount"] = counted(role, "wins");
    data["rewardflag"] = Json::arrayValue;
    // "bot" numbers these rewards from 1, while the list in the reply starts at 0.
    for (const RowData* reward : rewards(kWinReward))
        data["rewardflag"][reward->getIntData("bot") - 1] = stateOf(role, *reward);
}

Json::Value describe(World& world, int rank, const char* rankKey) {
    const Role& role = world.role(ladder(world)[rank - 1].asInt());
    const Json::Value brief = role.brief();
    Json::Value entry;
    for (const char* key : {"id", "name", "level"})
        entry[key] = brief[key];
    entry["resID"] = brief["resId"];
    entry["atk"] = brief["battlePower"];
    entry["vipLevel"] = brief["viplevel"];
    entry["group"] = brief["bangpaiName"];
    entry["matrixIds"] = matrixIds(role);
    entry[rankKey] = rank;
    return entry;
}

/// The top ranks, and those around his own; the lower he stands, the further he may leap.
bool isOffered(int rank, int own) {
    // At rank 50 the stride is 1 + 50 / 20 = 3, which offers 47, 44, 41, 38, 35 and 32 above him
    // and 51 and 52 below, besides the top three. Up to rank 19 the stride is 1.
    const int stride = 1 + own / 20, above = own - rank;
    if (rank <= kTopRanks) return true;
    // For his own rank above is 0 and the answer is true, so info lists him too; startFight has to
    // rule that out itself.
    return above > 0 ? above % stride == 0 && above / stride <= kOfferedAbove : -above <= kOfferedBelow;
}

Json::Value info(Request& request) {
    Role& role = request.role;
    const int own = join(role);
    Json::Value data;
    data["pvporder"] = own;
    data["bestorder"] = role.state("arena")["best"];
    data["pvpscore"] = role.count(kArenaScore);
    data["energy"] = role.count(kEnergy);
    data["changeFlag"] = 0;
    data["lessCount"] = challengesLeft(role);
    data["buyCount"] = counted(role, "bought");
    addWins(role, data);
    for (int rank = 1; rank <= static_cast<int>(ladder(request.world).size()); ++rank)
        if (isOffered(rank, own)) data["pvpList"].append(describe(request.world, rank, "pvporder"));
    return success(data);
}

Json::Value ranking(Request& request) {
    Json::Value players(Json::arrayValue);
    for (int rank = 1; rank <= std::min<int>(ladder(request.world).size(), kRankingLength); ++rank)
        players.append(describe(request.world, rank, "orderNum"));
    return success(players);
}

Json::Value startFight(Request& request) {
    Role& role = request.role;
    const Role& enemy = request.world.role(request.number("enemyId"));
    const int own = join(role), rank = arena::rankOf(enemy);
    // The client sends the ranks it saw; if either has moved since, the fight is refused before a
    // challenge is used up.
    require(rank == request.number("enemyOrderNum") && own == request.number("myOrderNum"), "排名已发生变化");
    // Rank 0 stands for an enemy who hasn't joined the ladder.
    require(rank > 0 && rank != own && isOffered(rank, own), "无法挑战该对手");
    require(rank > kTopRanks || own <= kRankToChallengeTop, "排名不足，无法挑战前三名");
    require(challengesLeft(role) > 0, "挑战次数不足");
    // Charged at the start, so a fight that is never settled still costs a challenge.
    count(role, "used");
    role.state("arena")["fighting"] = enemy.id();
    Json::Value data;
    data["lessCount"] = challengesLeft(role);
    data["fightInfo"] = fightInfo(lineUpFighters(role), lineUpFighters(enemy), true);
    return success(data);
}

Json::Value settleFight(Request& request) {
    Role& role = request.role;
    Json::Value& state = role.state("arena");
    require(state.isMember("fighting"), "无效的战斗记录");
    // Ranks are read anew, as other fights may have moved them since the start.
    const int before = join(role), enemyRank = arena::rankOf(request.world.role(state["fighting"].asInt()));
    // Without the note a second settling is refused, so one fight pays once.
    state.removeMember("fighting");
    const bool won = request.number("flag") > 0;
    // A winner takes the better of the two places: from 14 against 10 he gets 10 and the enemy 14,
    // but from 10 against 14 nothing moves.
    const int rank = won ? std::min(before, enemyRank) : before;
    swapRanks(request.world, before, rank);
    // Only places beyond his best pay gold: best 12 and rank 10 give 2, worth 2 * 5 = 10, while a
    // rank no better than his best gives 0.
    const int bestGain = std::max(state["best"].asInt() - rank, 0);
    state["best"] = state["best"].asInt() - bestGain;

    Json::Value data;
    data["curOrderNum"] = rank;
    data["histOrderNum"] = state["best"];
    data["curOrderInc"] = before - rank;
    data["bestOrderInc"] = bestGain;
    data["rewardGold"] = bestGain * kGoldForAPlace;
    data["getCoin"] = won ? role.level() * kCoinPerLevel : 0;
    data["getExp"] = won ? role.level() * kExperiencePerLevel : 0;
    request.ledger.gain({{kGold, data["rewardGold"].asInt()},
                         {kCoin, data["getCoin"].asInt()},
                         {kArenaScore, won ? kHonorForWin : kHonorForLoss}});
    request.ledger.gainLineUpExperience(data["getExp"].asInt());
    role.did(Deed::FoughtArena, rank);
    if (won) {
        // Counted before addWins, so that the reply already shows a reward this win has earned.
        count(role, "wins");
        role.did(Deed::WonArena, rank);
    }
    addWins(role, data);
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

Json::Value claim(Request& request) {
    const std::vector<const RowData*> rows = rewards(kWinReward);
    // The request counts from 0, like the positions in "rewardflag", hence the shift by one.
    const auto reward = std::ranges::find(rows, request.number("rewardType"),
                                          [](const RowData* row) { return row->getIntData("bot") - 1; });
    require(reward != rows.end() && stateOf(request.role, **reward) == kClaimable, "该奖励无法领取");
    request.role.today("arena")["claimed"][(*reward)->getStringData("bot")] = true;
    request.ledger.gain(tables::goods(**reward, "itemList"));
    Json::Value data;
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

Json::Value buyChallenges(Request& request) {
    Role& role = request.role;
    const int times = request.number("times");
    require(times >= 1 && times <= kMostBoughtAtOnce, "购买次数不正确");
    // Paid one by one, because each purchase raises the count that the next price depends on.
    for (int i = 0; i < times; ++i) {
        request.ledger.pay(kGold, tables::risingPrice(kPrices, counted(role, "bought")));
        count(role, "bought");
    }
    Json::Value data = role.resources();
    data["lessCount"] = challengesLeft(role);
    data["buyCount"] = counted(role, "bought");
    return success(data);
}

void postRankRewards(World& world) {
    for (Role* role : arena::ranked(world)) {
        const int rank = arena::rankOf(*role);
        // In these rows "top" and "bot" bound a span of ranks, both included, unlike the rows for
        // wins: 4 and 10 would cover ranks 4 to 10.
        for (const RowData* reward : rewards(kRankReward))
            if (reward->getIntData("top") <= rank && rank <= reward->getIntData("bot"))
                role->post("竞技场排名奖励",
                           "您昨日在竞技场位列第" + std::to_string(rank) + "名，请收下这份奖励。",
                           tables::goods(*reward, "itemList"));
    }
}

/// One win away from the right to challenge the top ranks, with a reward to claim. Only residents make room.
void season(Role& role) {
    const int own = join(role);
    const std::vector<Role*> ranked = arena::ranked(role.world());
    // The search starts at rank 13, index 12, so the list needs at least twelve entries. It passes
    // over other players and stops at a resident or at himself; if there is neither, he keeps his
    // rank.
    const auto place = std::find_if(ranked.begin() + kSeasonedRank - 1, ranked.end(),
                                    [&](const Role* other) { return other == &role || other->isResident(); });
    const int rank = place == ranked.end() ? own : static_cast<int>(place - ranked.begin()) + 1;
    swapRanks(role.world(), own, rank);
    role.state("arena")["best"] = rank;
    role.today("arena")["wins"] = 2;
    role.today("arena")["used"] = 2;
}

const Module kArena([](Module& module) {
    module.command(14009, info);
    module.command(14010, startFight);
    module.command(14011, settleFight);
    module.command(14013, ranking);
    module.command(14054, claim);
    module.command(14055, buyChallenges);
    module.onWorldsNewDay += postRankRewards;
    module.onSeasoned += season;
    module.onCrowded += [](Role& role) {
        for (Role* other : role.world().roles())
            join(*other);
    };
});

}  // namespace

std::vector<Role*> arena::ranked(World& world) {
    std::vector<Role*> roles;
    for (const Json::Value& id : ladder(world))
        if (Role* role = world.find(id.asInt())) roles.push_back(role);
    return roles;
}

int arena::rankOf(const Role& role) {
    const Json::Value& ranks = ladder(role.world());
    // Indexes start at 0 and ranks at 1, which leaves 0 free to mean absent; join depends on that.
    for (Json::ArrayIndex i = 0; i < ranks.size(); ++i)
        if (ranks[i].asInt() == role.id()) return static_cast<int>(i) + 1;
    return 0;
}
