// The limited-time event: draws that bring a score, boxes for the score, and letters for the best at its end.
// Rounds of heroes and of boxes take turns, and one begins as soon as somebody finds the last one gone.

#include "commands/shop/Draws.h"

namespace {

constexpr int kHeroRound = 1, kBoxRound = 2;
// How long a round takes draws, and how long its results stay up afterwards before the next may
// begin.
constexpr int kOpenSeconds = 3 * calendar::kDay, kShownSeconds = 3600;
constexpr int kFeatured[] = {41020, 41019, 41018};
constexpr int kUniversalFragment = 10051;
constexpr int kScoreADraw = 10;
// The last band of kBands ends at this place too. ranking() cuts the list here, so a band reaching
// further would find nobody.
constexpr size_t kListed = 20;

// What a score opens. The goods are "id,amount" pairs with | between them, as parseGoods() takes
// them.
struct Box {
    int score;
    const char* goods;
};
// Claims are stored as positions in this list, so changing the order during a round would change
// which boxes count as claimed.
constexpr Box kBoxes[] = {{50, "11002,20000|10012,5"},           {100, "11001,100|10051,2|12002,5"},
                          {200, "11002,80000|10013,3|12021,10"}, {300, "10062,1|10051,4|12003,4"},
                          {500, "11001,300|10051,6|12004,3"},    {700, "10062,3|10051,8|12022,3"},
                          {1000, "11001,500|10051,20|13002,2"}};

// Places from first to last, counted from 1 and both included, that get the same letter.
struct Band {
    int first, last;
    const char* goods;
    // Puts the round's featured hero in front of the goods; see rewardOf().
    bool withHero = false;
};
constexpr Band kBands[] = {{1, 1, "10051,40|11001,1000", true},
                           {2, 3, "10051,20|11001,500", true},
                           {4, 10, "10051,20|11001,300|12004,5"},
                           {11, 20, "10051,10|11002,100000"}};

const Goods kBoxPrizes = {{12021, 15}, {12022, 2}, {12013, 3},
                          {10008, 10}, {10013, 3}, {12003, 3},
                          {12004, 2},  {13002, 1}, {kUniversalFragment, 2}};

int typeOf(const Json::Value& event) {
    return event["round"].asInt() % 2 == 1 ? kHeroRound : kBoxRound;
}

int heroOf(const Json::Value& event) {
    // Rounds count from 1: rounds 1, 2, 3 and 4 give positions 0, 1, 2 and 0. Hero rounds are the
    // odd ones, so 1, 3 and 5 give 0, 2 and 1, and each hero still gets a turn.
    return kFeatured[(event["round"].asUInt() - 1) % std::size(kFeatured)];
}

// Open from the first second up to, but not including, "over". An event that has not begun has no
// times; they read as 0, so it counts as closed.
bool isOpen(const Json::Value& event) {
    return calendar::now() >= event["open"].asInt64() && calendar::now() < event["over"].asInt64();
}

Goods rewardOf(const Band& band, const Json::Value& event) {
    Goods goods = parseGoods(band.goods);
    if (band.withHero) goods.insert(goods.begin(), {heroOf(event), 1});
    return goods;
}

// Writes goods back as text with the separators a reply needs, which differ between the boxes and
// the letters.
std::string join(const Goods& goods, char betweenGoods, char beforeAmount) {
    std::string text;
    for (auto [id, amount] : goods) {
        if (!text.empty()) text += betweenGoods;
        text += std::to_string(id) + beforeAmount + std::to_string(amount);
    }
    return text;
}

/// A role's "score" and claimed "boxes" in this round.
Json::Value& standingOf(Json::Value& event, const Role& role) {
    // Looking up a role without a standing creates an empty one. ranking() reads the scores
    // directly instead, and leaves out those of 0.
    return event["standings"][std::to_string(role.id())];
}

struct Place {
    Role* role;
    int score;
};

// Best score first. The sort is stable, so equal scores keep the order of world.roles(), and the
// list shown and the letters agree on who is ahead.
std::vector<Place> ranking(World& world, const Json::Value& event) {
    std::vector<Place> places;
    for (Role* role : world.roles())
        if (int score = event["standings"][std::to_string(role->id())]["score"].asInt(); score > 0)
            places.push_back({role, score});
    std::ranges::stable_sort(places, std::greater{}, &Place::score);
    places.resize(std::min(places.size(), kListed));
    return places;
}

// Replaces the whole event, so the scores, claimed boxes and "rewarded" mark of the last round are
// gone. Letters for that round have to be sent before this runs.
void begin(World& world, int round, int opensIn, int openSeconds, int shownSeconds) {
    Json::Value& event = world.state("limited") = Json::objectValue;
    event["round"] = round;
    event["open"] = Json::Int64{calendar::now() + opensIn};
    event["over"] = event["open"].asInt64() + openSeconds;
    event["shown"] = shownSeconds;
    // Every other resident takes part, and the stronger ones spend more.
    const std::vector<Role*> residents = world.residents();
    // Whole-number division: resident 0 gets 10 points, resident 2 gets 10 * (0 + 1 + 1) = 20, and
    // resident 10 gets 10 * (4 + 5 + 1) = 100.
    for (size_t i = 0; i < residents.size(); i += 2)
        standingOf(event, *residents[i])["score"] = kScoreADraw * static_cast<int>(i * i / 24 + i / 2 + 1);
}

// Runs both from the timer and from listEvents(), so it has to bear being called at any time: it
// does nothing before the round is over or once the letters are out.
void rewardTheBest(World& world) {
    Json::Value& event = world.state("limited");
    if (event.isNull() || event["rewarded"].asBool() || calendar::now() < event["over"].asInt64()) return;
    // Marked before the letters are posted, so a later call cannot send them twice.
    event["rewarded"] = true;
    const std::vector<Place> places = ranking(world, event);
    // Places count from 1, the list from 0. With 5 roles ranked, the band from 4 to 10 stops after
    // place 5 and the last band sends nothing.
    for (const Band& band : kBands)
        for (int place = band.first; place <= band.last && place <= std::ssize(places); ++place)
            places[place - 1].role->post("限时活动排名奖励",
                                         "你在限时活动中获得第" + std::to_string(place) + "名，请查收奖励。",
                                         rewardOf(band, event));
}

Json::Value listEvents(Request& request) {
    // Comes first because begin() below would wipe the standings that decide the letters.
    rewardTheBest(request.world);
    const Json::Value& event = request.world.state("limited");
    // With no event yet, "over", "shown" and "round" all read as 0, so the first call ever starts
    // round 1. Otherwise the next round waits until the results have been shown.
    if (calendar::now() >= event["over"].asInt64() + event["shown"].asInt())
        begin(request.world, event["round"].asInt() + 1, 0, kOpenSeconds, kShownSeconds);

    Json::Value entry;
    entry["id"] = event["round"];
    entry["type"] = typeOf(event);
    entry["name"] = typeOf(event) == kHeroRound ? "限时神将" : "限时宝箱";
    entry["serverTime"] = Json::Int64{calendar::now()};
    entry["openTime"] = event["open"];
    entry["overTime"] = event["over"];
    entry["showTime"] = event["shown"];
    entry["timeTyp"] = 1;
    entry["heroId"] = heroOf(event);
    std::string points, rewards;
    for (const Box& box : kBoxes) {
        points += (points.empty() ? "" : "|") + std::to_string(box.score);
        // Here | parts the boxes, so the goods within one need other marks: the first box becomes
        // "11002,20000;10012,5".
        rewards += (rewards.empty() ? "" : "|") + join(parseGoods(box.goods), ';', ',');
    }
    entry["point"] = points;
    entry["pointReward"] = rewards;
    for (const Band& band : kBands) {
        Json::Value letter;
        letter["id"] = band.first;
        letter["activity"] = event["round"];
        letter["rank"] = std::to_string(band.first) + "|" + std::to_string(band.last);
        // The marks are the other way round from the boxes: the second band without its hero would
        // read "10051;20|11001;500".
        letter["rankReward"] = join(rewardOf(band, event), '|', ';');
        letter["tips"] = "";
        letter["limit"] = 0;
        entry["mailInfoList"].append(letter);
    }
    Json::Value data;
    data["ActiveInfoList"].append(entry);
    return success(data);
}

// The mark is kept in the role's day, not in the event, so a new round on the same day brings no
// second free draw.
bool hasFreeDraw(Request& request) {
    return isOpen(request.world.state("limited")) && !request.role.today("limited")["drewFree"].asBool();
}

Json::Value eventState(Request& request) {
    Json::Value& event = request.world.state("limited");
    const Json::Value& standing = standingOf(event, request.role);
    Json::Value data;
    data["isFree"] = hasFreeDraw(request) ? 1 : 0;
    data["myScore"] = standing["score"].asInt();
    // Stays 0 for a role outside the listed places, even one with a score.
    data["myTopId"] = 0;
    data["rewardList"] = json::getArray(standing, "boxes");
    data["topInfo"] = Json::arrayValue;
    for (auto [role, score] : ranking(request.world, event)) {
        Json::Value line;
        // The line is not yet appended, so the list's size plus one is its place.
        line["topId"] = data["topInfo"].size() + 1;
        line["nickName"] = role->name();
        line["score"] = score;
        if (role->id() == request.role.id()) data["myTopId"] = line["topId"];
        data["topInfo"].append(line);
    }
    return success(data);
}

/// Ten draws begin with what the screen promises.
Goods drawPrizes(const Json::Value& event, int times) {
    constexpr double kFeaturedChance = 0.02;
    const bool heroes = typeOf(event) == kHeroRound;
    Goods prizes;
    if (times == 10) prizes.push_back({kUniversalFragment, heroes ? 3 : 8});
    if (times == 10 && heroes) prizes.push_back(draws::anyHero(4, 5));
    // Fills up to the number asked for, counting what was put in above. Ten draws of heroes leave
    // 8 to chance, ten of boxes leave 9, and a single draw is chance alone.
    while (std::ssize(prizes) < times) {
        if (!heroes)
            prizes.push_back(dice::pick(kBoxPrizes));
        else
            prizes.push_back(dice::chance(kFeaturedChance) ? Good{heroOf(event), 1} : draws::anyPrize(kGold));
    }
    return prizes;
}

Json::Value draw(Request& request) {
    constexpr int kHeroPriceRows[] = {10129, 10130}, kBoxPriceRows[] = {10131, 10132};
    Json::Value& event = request.world.state("limited");
    const int times = request.number("times");
    const bool heroes = typeOf(event) == kHeroRound;
    require(isOpen(event), "活动已结束");
    require(times == 1 || times == 10, "招募次数错误");
    // Only a single draw can be free; ten are paid for in full even when the free one is unused.
    if (times == 1 && hasFreeDraw(request))
        request.role.today("limited")["drewFree"] = true;
    else
        request.ledger.pay(kGold, tables::constant((heroes ? kHeroPriceRows : kBoxPriceRows)[times == 10]));
    Json::Value& score = standingOf(event, request.role)["score"];
    // Free draws score as well. One draw adds 10 points, ten add 100.
    score = score.asInt() + kScoreADraw * times;
    // A draw in a hero round counts as a gold draw at the inn does, with the same deed and the
    // same kGold.
    request.role.did(heroes ? Deed::DrewCard : Deed::OpenedBox, heroes ? kGold : 0, times);

    Json::Value data = draws::award(request, drawPrizes(event, times));
    // In a box round the item list is moved out of "changeInfo" to the top of the reply, not
    // copied.
    if (!heroes) data["changeInfo"].removeMember("itemList", &data["itemList"]);
    data["isFree"] = hasFreeDraw(request) ? 1 : 0;
    return success(data);
}

// Does not ask whether the event is open, so boxes can still be claimed while the results are
// shown, until begin() clears the standings.
Json::Value claimBox(Request& request) {
    Json::Value& standing = standingOf(request.world.state("limited"), request.role);
    const int index = request.number("index");
    require(index >= 0 && index < std::ssize(kBoxes), "宝箱不存在");
    require(standing["score"].asInt() >= kBoxes[index].score, "积分不足");
    // A role who has claimed nothing has no "boxes"; the loop then has nothing to check, and the
    // append below makes the list.
    for (const Json::Value& claimed : standing["boxes"])
        require(claimed.asInt() != index, "奖励已领取");
    // Noted before the goods are given, and as the position, which counts from 0.
    standing["boxes"].append(index);
    request.ledger.gain(parseGoods(kBoxes[index].goods));

    Json::Value data;
    data["rewardList"] = standing["boxes"];
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

/// limited?round=2&opensIn=10&open=60&shown=30: odd rounds are of heroes; the times are seconds.
Json::Value beginRound(Visit& visit) {
    auto number = [&](const char* key, int usual) {
        return json::has(visit.body, key) ? visit.number(key) : usual;
    };
    begin(visit.world, number("round", 1), number("opensIn", 0), number("open", kOpenSeconds),
          number("shown", kShownSeconds));
    return success();
}

const Module kLimitedHero([](Module& module) {
    module.command(10025, listEvents);
    module.command(10026, eventState);
    module.command(10027, draw);
    module.command(10028, claimBox);
    module.control("limited", beginRound);
    // Sends the letters even if nobody opens the list of events. A new round does not start from
    // here, only from listEvents() or the control.
    module.every(60, rewardTheBest);
});

}  // namespace
