// The chain of stars that the protagonist lights. His state: {"sId": the row of "STAR" in hand, "curPoint"}.
#include "world/Module.h"

namespace {

// Leads the protagonist through the rows of "STAR", one id at a time. Readings, free or for
// silver, earn points that light stars until a node is reached, a row whose position is 0. Points
// don't get past a node: that takes a break-out, which asks for enough campaign stars but doesn't
// spend them. Each operation changes the state before the common reply is built, so the reply
// shows the star now in hand. The last finished row strengthens the protagonist alone.
enum Operation { kFree = 1, kForSilver = 2, kBreakOut = 3, kAtOnce = 4 };

constexpr int kFreeEachDay = 3;
constexpr int kPricePerRank = 500;
constexpr int kMultipliers[] = {1, 2, 5};
// In the order of kMultipliers, and 100 in sum: 75 readings in 100 count once, 20 twice and 5
// fivefold.
const std::vector<int> kMultiplierWeights = {75, 20, 5};

int starIdOf(const Role& role) {
    // A role without a record starts at row 1.
    return role.state("starSign").get("sId", 1).asInt();
}

const RowData& starOf(const Role& role) {
    return tables::row("STAR", starIdOf(role));
}

int pointsOf(const Role& role) {
    return role.state("starSign")["curPoint"].asInt();
}

bool isNode(const RowData& row) {
    return row.getIntData("position") == 0;
}

int priceOf(const RowData& star) {
    return kPricePerRank * star.getIntData("rank");
}

int countCampaignStars(const Role& role) {
    int stars = 0;
    for (const Json::Value& chapter : role.state("campaign")["chapters"])
        for (const Json::Value& stage : chapter["gkrecord"])
            stars += stage["star"].asInt();
    return stars;
}

Json::Value describe(Request& request, int multiplier) {
    Role& role = request.role;
    Json::Value data = request.ledger.changes();
    data["sId"] = starIdOf(role);
    data["curPoint"] = pointsOf(role);
    data["coinCost"] = priceOf(starOf(role));
    data["freeCount"] = kFreeEachDay - role.today("starSign")["free"].asInt();
    data["criPrb"] = multiplier;
    data["starNum"] = countCampaignStars(role);
    return success(data);
}

void moveOn(Role& role) {
    const int next = starIdOf(role) + 1;
    // Checked before the id is stored, so the state doesn't point past the end of the table.
    require(tables::find("STAR", next), "星宿已全部点亮");
    role.state("starSign")["sId"] = next;
    Json::Value& stars = role.protagonist()["stars"];
    // The larger value is kept, so that moving on can't take stars from a hero who already has
    // more.
    stars = std::max(stars.asInt(), starOf(role).getIntData("stars"));
}

/// What a star doesn't need goes to the next one, as far as the constellation's end.
void addPoints(Role& role, int won) {
    int points = pointsOf(role) + won;
    // With 8 points in hand and 10 won, needs of 10 and 5 light two stars and leave 3. The row is
    // read anew each time, since moving on changes it.
    while (!isNode(starOf(role)) && points >= starOf(role).getIntData("needStar")) {
        points -= starOf(role).getIntData("needStar");
        moveOn(role);
        role.did(Deed::LitStar);
    }
    // Points left over at a node are dropped, so the constellation after it starts from 0.
    role.state("starSign")["curPoint"] = isNode(starOf(role)) ? 0 : points;
}

/// Gives the multiplier.
int readStars(Role& role) {
    const int multiplier = kMultipliers[dice::weighted(kMultiplierWeights)];
    addPoints(role, starOf(role).getIntData("starPoint") * multiplier);
    return multiplier;
}

Json::Value operate(Request& request) {
    Role& role = request.role;
    const RowData& star = starOf(role);
    const int operation = request.number("operType");
    // Both directions at once: a node accepts nothing but the break-out, and the break-out works
    // nowhere but at a node.
    require(isNode(star) == (operation == kBreakOut), isNode(star) ? "请先突破星宿" : "星宿尚未全部点亮");
    switch (operation) {
        case kFree: {
            Json::Value& used = role.today("starSign")["free"];
            require(used.asInt() < kFreeEachDay, "今日免费次数已用完");
            used = used.asInt() + 1;
            return describe(request, readStars(role));
        }
        case kForSilver:
            request.ledger.pay(kCoin, priceOf(star));
            return describe(request, readStars(role));
        case kBreakOut:
            // At a node "needStar" is measured against the campaign's stars, elsewhere against the
            // points.
            require(countCampaignStars(role) >= star.getIntData("needStar"), "星星不足");
            moveOn(role);
            return describe(request, 1);
        default:
            require(operation == kAtOnce, "没有这种占星");
            const int missing = star.getIntData("needStar") - pointsOf(role);
            // Silver for the missing points at the rate of a plain reading. Multiplying first
            // keeps the fraction: at a price of 1000 and 20 points a reading, 30 missing points
            // cost 1500, where dividing first would charge for one reading only.
            request.ledger.pay(kCoin, priceOf(star) * missing / star.getIntData("starPoint"));
            // Exactly what the star lacks, so it is lit with nothing left for the next one.
            addPoints(role, missing);
            return describe(request, 1);
    }
}

/// A row holds the totals of all up to it; the one in hand isn't earned yet.
void addBonus(const Role& role, const Json::Value& hero, HeroNumbers& numbers) {
    if (hero["id"] != role.protagonist()["id"]) return;
    if (const RowData* finished = tables::find("STAR", starIdOf(role) - 1)) numbers.add(*finished);
}

/// Three stars are left before the break-out that brings his next rank.
void season(Role& role) {
    // The loop doesn't stop at a match; if several rows fit, the last one stands.
    for (const RowData* row : tables::rows("STAR"))
        if (row->getIntData("stars") == role.protagonist()["stars"].asInt() &&
            row->getIntData("position") == 5)
            role.state("starSign")["sId"] = row->getIntData("id");
}

const Module kStarSign([](Module& module) {
    module.command(10012, [](Request& request) { return describe(request, 1); });
    module.command(10013, operate);
    module.onHeroNumbers += addBonus;
    module.onSeasoned += season;
});

}  // namespace
