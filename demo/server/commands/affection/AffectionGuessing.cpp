// Rock, paper and scissors with a hero. A round that wasn't won is counted when the player has chosen between
// accepting it and paying for a win.
//
//     hand?next=2    a test's control: what the hero shows next

#include <sstream>

#include "commands/affection/Affection.h"

namespace affection {

namespace {

// A row for friendOf to look up, not the level itself.
constexpr int kLevelRow = 10088;
constexpr int kPriceOfAWin = 10;
constexpr int kPriceOfAGuess = 10;  ///< and as much more for each one bought
constexpr int kWinsForATreat = 3;
constexpr Good kTreat{14001, 1};

// These numbers go out in the reply and index kGoodwill, so their order matters.
enum Outcome { kWin = 1, kLoss, kDraw };
// By Outcome: 20 for a win, 5 for a loss, 10 for a draw. The leading 0 fills the place before
// kWin.
constexpr int kGoodwill[] = {0, 20, 5, 10};

// Settles a round: guess() calls it at once for a win, changeGuess for the others.
void countRound(Request& request, int petId, int outcome, Json::Value& data) {
    gainGoodwill(request, petId, kGoodwill[outcome], data);
    if (outcome != kWin) return;
    Json::Value& wins = dayWith(request.role, petId)["wins"];
    wins = wins.asInt() + 1;
    // The treat comes with the 3rd, 6th and 9th win of the day, and so on.
    if (wins.asInt() % kWinsForATreat != 0) return;
    request.ledger.gain(kTreat.id, kTreat.amount);
    data["extraReward"] = listGoods({kTreat}, "patchItemId", "patchAmount");
}

Json::Value guess(Request& request) {
    Role& role = request.role;
    const int petId = request.number("petId"), hand = request.number("outcome");
    friendOf(role, petId, kLevelRow);
    require(hand >= 1 && hand <= 3, "请先出拳");
    require(guessesLeft(role, petId) >= 1, "猜拳次数不足");
    const int made = dayWith(role, petId)["guesses"].asInt();
    // The first guess of the day takes one of the three places for partners. Who has guessed with
    // him already may go on. This must be asked before the new count is stored, since partnersLeft
    // would then include him.
    require(made > 0 || partnersLeft(role) >= 1, "今日猜拳人数已达上限");
    dayWith(role, petId)["guesses"] = made + 1;

    Json::Value& day = role.today("affection");
    // A hand set by the test's control serves for one round and is removed below; otherwise it is
    // drawn.
    const int heros = day.isMember("hand") ? day["hand"].asInt() : dice::roll(1, 3);
    day.removeMember("hand");
    day.removeMember("guess");  // one that he walked away from brings nothing
    // Hand 1 beats 2, 2 beats 3, and 3 beats 1, as 3 % 3 + 1 is 1. Equal hands are sorted out
    // first, so what remains is a loss.
    const int outcome = heros == hand ? kDraw : heros == hand % 3 + 1 ? kWin : kLoss;
    Json::Value data;
    data["outcome"] = outcome;
    data["price"] = kPriceOfAWin;
    if (outcome == kWin) {
        countRound(request, petId, outcome, data);
    } else {
        // Kept for changeGuess. Until then the round brings no goodwill, though the guess itself
        // has been counted.
        day["guess"]["petId"] = petId;
        day["guess"]["outcome"] = outcome;
    }
    role.did(Deed::PlayedWithHero, petId);
    return answer(request, petId, data);
}

Json::Value changeGuess(Request& request) {
    const int petId = request.number("petId");
    const bool pays = request.number("type") == 1;
    Json::Value round;
    // Taking the round out as it is read means that it can't be settled twice. Without one,
    // "round" stays null and matches no hero.
    request.role.today("affection").removeMember("guess", &round);
    Json::Value data;
    // Accepting leads on even when midnight has taken the round away.
    if (round["petId"] != petId) {
        require(!pays, "这一局已经结束");
        return answer(request, petId);
    }
    if (pays) request.ledger.pay(kGold, kPriceOfAWin);
    // Paying turns the round into a full win, with 20 goodwill and a step towards the treat.
    // Accepting gives the 5 or 10 of what was played.
    countRound(request, petId, pays ? kWin : round["outcome"].asInt(), data);
    return answer(request, petId, data);
}

// Both the offer and the purchase ask here, so the price shown and the price taken follow one
// rule.
Json::Value termsOfAGuess(Role& role, int petId) {
    friendOf(role, petId, kLevelRow);
    Json::Value terms;
    terms["num"] = dayWith(role, petId)["bought"].asInt();
    terms["totalNum"] = role.vipLimit("buyDrinkNum");
    // The first costs 10, the second 20, the third 30.
    terms["price"] = kPriceOfAGuess * (terms["num"].asInt() + 1);
    return terms;
}

Json::Value offerGuess(Request& request) {
    return success(termsOfAGuess(request.role, request.number("petId")));
}

Json::Value buyGuess(Request& request) {
    const int petId = request.number("petId");
    const Json::Value terms = termsOfAGuess(request.role, petId);
    require(terms["num"].asInt() < terms["totalNum"].asInt(), "今日购买猜拳次数已用完");
    request.ledger.pay(kGold, terms["price"].asInt());
    // Raises what guessesLeft allows by one for this hero today.
    dayWith(request.role, petId)["bought"] = terms["num"].asInt() + 1;
    Json::Value data;
    data["gold"] = request.role.count(kGold);
    return answer(request, petId, data);
}

/// The cell is "id,n;id,n|…", a group for each box.
Goods goodsOfBox(const RowData& row, int box) {
    std::istringstream cell(row.getStringData("reward"));
    std::string group;
    // Reads group after group and keeps the last one read, so box 0 takes one pass and box 2 takes
    // three.
    for (int i = 0; i <= box; ++i)
        std::getline(cell, group, '|');
    // Of "1,2;3,4|5,6", box 0 is "1,2;3,4" and becomes "1,2|3,4", the form that is handed to
    // parseGoods.
    std::ranges::replace(group, ';', '|');
    return parseGoods(group);
}

Json::Value openBox(Request& request) {
    const int petId = request.number("petId"), box = request.number("index");
    Json::Value& hero = friendOf(request.role, petId, kLevelRow);
    const RowData& row = tables::row("LOVE_FINGER", petId);
    const std::vector<int> wins = tables::numbers(row, "win"), points = tables::numbers(row, "friendShip");
    // The index comes from the request and is used on both lists, so it has to fit the shorter
    // one.
    require(box >= 0 && box < std::ssize(wins) && box < std::ssize(points), "没有这个宝箱");
    Json::Value& day = dayWith(request.role, petId);
    // Wins are compared, not spent, so one win can help to open several boxes.
    require(day["wins"].asInt() >= wins[box], "胜利次数不足");
    // An opened box is noted in "boxes", and a second request for it stops here before anything is
    // given.
    require(std::count(day["boxes"].begin(), day["boxes"].end(), Json::Value(box)) == 0, "宝箱已领取");
    day["boxes"].append(box);
    hero["friendShip"] = hero["friendShip"].asInt() + points[box];
    request.ledger.gain(goodsOfBox(row, box));
    Json::Value data;
    data["showItem"] = toJson(goodsOfBox(row, box));
    data["friendShip"] = points[box];
    return answer(request, petId, data);
}

Json::Value setHand(Visit& visit) {
    // Waits in the role's day for the next guess, whichever hero that is with.
    visit.role().today("affection")["hand"] = visit.number("next");
    return success();
}

const Module kGuessing([](Module& module) {
    module.command(15007, guess);
    module.command(15009, offerGuess);
    module.command(15010, buyGuess);
    module.command(15011, changeGuess);
    module.command(15012, openBox);
    module.control("hand", setHand);
});

}  // namespace

// Takes off one for each hero with a guess today, however many he made. Entries that exist for
// another reason, such as a treasure hunt, don't count.
int partnersLeft(Role& role) {
    int left = kPartnersADay;
    for (const Json::Value& day : role.today("affection")["heroes"])
        left -= day["guesses"].asInt() > 0;
    return left;
}

int guessesLeft(Role& role, int petId) {
    const Json::Value& day = dayWith(role, petId);
    // With 2 bought and 6 made, 5 + 2 - 6 leaves 1.
    return kGuessesADay + day["bought"].asInt() - day["guesses"].asInt();
}

}  // namespace affection
