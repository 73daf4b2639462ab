// The protagonist's fates. `state("fate")` lists them as the client gets them; "newVal" and "newQua" hold a roll
// that he has not accepted.
#include "world/Module.h"

namespace {

// Ties heroes to up to eight places, each of which raises one attribute of the protagonist.
// bindHero checks the request, takes the price and lets tie add the entry; rollAnew puts a paid
// new roll beside the current one, and acceptRoll moves it over. addBonuses reads just the
// accepted "propVal". Whatever adds or removes a fate must call showOnProtagonist afterwards,
// because "fateList" is derived from the list of fates.
constexpr int kSlotsOfAKind = 4;
constexpr int kLevelsRow = 10047, kVipLevelsRow = 10048, kPriceRow = 10050;

struct Attribute {
    const char* key;
    double HeroNumbers::*raised;
};

/// Their places, from 1 on, are the numbers of their pictures in the protagonist's "fateList".
constexpr Attribute kAttributes[] = {
    {"hp", &HeroNumbers::hpCoe},      {"atk", &HeroNumbers::atkCoe},    {"pdd", &HeroNumbers::pddCoe},
    {"mdd", &HeroNumbers::mddCoe},    {"hit", &HeroNumbers::hit},       {"miss", &HeroNumbers::miss},
    {"criPrb", &HeroNumbers::criPrb}, {"criRes", &HeroNumbers::criRes}, {"criCoe", &HeroNumbers::criCoe}};

// Gives std::end(kAttributes) for an unknown "propTyp", so the result must be tested before it is
// followed.
const Attribute* attributeOf(const Json::Value& fate) {
    return std::ranges::find(kAttributes, fate["propTyp"].asString(), &Attribute::key);
}

// Points into the role's state, so the result is void once the list is replaced, as release does.
Json::Value* findFate(Role& role, const char* key, int value) {
    for (Json::Value& fate : role.state("fate"))
        if (fate[key] == value) return &fate;
    return nullptr;
}

Json::Value& askedFate(Request& request) {
    Json::Value* fate = findFate(request.role, "petId", request.number("petId"));
    require(fate, "该英雄尚未结缘");
    return *fate;
}

bool isOpen(const Role& role, int pos) {
    if (pos < 1 || pos > 2 * kSlotsOfAKind) return false;
    const bool byLevel = pos <= kSlotsOfAKind;
    const std::vector<int> needed =
        tables::numbers(tables::row("SYSTEM", byLevel ? kLevelsRow : kVipLevelsRow), "value");
    // Places 1 to 4 go by the role's level, 5 to 8 by his VIP level: place 6 gives index 1, the
    // second number of the VIP row. If the row has too few numbers, the place stays closed.
    const size_t place = (pos - 1) % kSlotsOfAKind;
    return place < needed.size() && needed[place] <= (byLevel ? role.level() : role.number("vipLevel"));
}

void payPrice(Ledger& ledger) {
    // The first number is the id of what is paid, the second how much; with fewer than two, at()
    // throws.
    const std::vector<int> price = tables::numbers(tables::row("SYSTEM", kPriceRow), "value");
    ledger.pay(price.at(0), price.at(1));
}

/// 1 to 10 percent, two for each quality; the better ones are rarer.
void roll(Json::Value& value, Json::Value& quality) {
    // The weights add up to 100, so the best quality comes up in about 6 rolls of 100.
    const int better = static_cast<int>(dice::weighted({30, 30, 22, 12, 6}));
    // An index of 2 gives 0.05 or 0.06 and quality 3; an index of 4 gives 0.09 or 0.10 and quality
    // 5.
    value = (2 * better + dice::roll(1, 2)) / 100.0;
    quality = better + 1;
}

void showOnProtagonist(Role& role) {
    Json::Value& pictures = role.protagonist()["fateList"] = Json::arrayValue;
    for (const Json::Value& fate : role.state("fate"))
        pictures.append(static_cast<int>(attributeOf(fate) - kAttributes) + 1);
}

/// The attribute is the hero's own: binding him anew rolls only how much.
Json::Value& tie(Role& role, const Json::Value& hero, int pos) {
    Json::Value& fate = role.state("fate").append({});
    fate["petId"] = hero["id"];
    fate["pos"] = pos;
    // Derived from the template id alone: 11023 gives 23, then 23 % 9 = 5, which is "miss". Adding
    // or reordering attributes would change what later ties give.
    fate["propTyp"] = kAttributes[hero["templateId"].asInt() % 100 % std::size(kAttributes)].key;
    // The pictures need only "propTyp"; the value and the quality are still for the caller to fill
    // in.
    showOnProtagonist(role);
    return fate;
}

Json::Value changesFor(Request& request) {
    Json::Value data = request.ledger.changes();
    data["petId"] = request.number("petId");
    return data;
}

Json::Value list(Request& request) {
    Json::Value data;
    data["fateInfos"] = json::toArray(request.role.state("fate"));
    return success(data);
}

Json::Value bindHero(Request& request) {
    const Json::Value& hero = request.ledger.hero(request.number("petId"));
    const int pos = request.number("pos");
    require(hero["type"] != 1, "不能与自己结缘");
    require(isOpen(request.role, pos), "该位置尚未开启");
    // One fate for a place and one for a hero: askedFate relies on the latter to find a fate by
    // "petId" alone.
    require(!findFate(request.role, "pos", pos), "该位置已有缘分");
    require(!findFate(request.role, "petId", hero["id"].asInt()), "该英雄已经结缘");
    payPrice(request.ledger);
    Json::Value& fate = tie(request.role, hero, pos);
    roll(fate["propVal"], fate["qua"]);
    request.role.did(Deed::TiedFate);
    Json::Value data = changesFor(request);
    for (const char* key : {"propTyp", "propVal", "qua"})
        data[key] = fate[key];
    return success(data);
}

Json::Value release(Request& request) {
    const Json::Value& released = askedFate(request);
    Json::Value kept(Json::arrayValue);
    // Compares addresses, so just the asked entry is dropped. The list is replaced after the loop,
    // because released points into it until then.
    for (const Json::Value& fate : request.role.state("fate"))
        if (&fate != &released) kept.append(fate);
    request.role.state("fate") = kept;
    showOnProtagonist(request.role);
    return success(changesFor(request));
}

Json::Value rollAnew(Request& request) {
    Json::Value& fate = askedFate(request);
    payPrice(request.ledger);
    // An earlier roll that was not accepted is overwritten, while "propVal" and "qua" stay in
    // force.
    roll(fate["newVal"], fate["newQua"]);
    Json::Value data = changesFor(request);
    data["oldVal"] = fate["propVal"];
    data["newVal"] = fate["newVal"];
    data["qua"] = fate["newQua"];
    return success(data);
}

Json::Value acceptRoll(Request& request) {
    Json::Value& fate = askedFate(request);
    require(fate.isMember("newVal"), "没有可替换的属性");
    // removeMember moves the value out and deletes the key, so a roll cannot be accepted twice:
    // 0.03 with a "newVal" of 0.07 becomes 0.07.
    fate.removeMember("newVal", &fate["propVal"]);
    fate.removeMember("newQua", &fate["qua"]);
    return success(changesFor(request));
}

void addBonuses(const Role& role, const Json::Value& hero, HeroNumbers& numbers) {
    // Type 1 is the protagonist; other heroes get nothing. Fates of the same attribute add up,
    // 0.03 and 0.05 making 0.08.
    if (hero["type"] != 1) return;
    for (const Json::Value& fate : role.state("fate"))
        if (const Attribute* attribute = attributeOf(fate); attribute != std::end(kAttributes))
            numbers.*attribute->raised += fate["propVal"].asDouble();
}

/// Two modest fates, with room to improve them.
void seasonFates(Role& role) {
    // tie appends, so the list is emptied first. The role must already have heroes at the indices
    // 1 and 2.
    role.state("fate") = Json::arrayValue;
    for (int pos : {1, 2}) {
        Json::Value& fate = tie(role, role.heroes[pos], pos);
        // Fits what roll could give: 3 or 4 percent is quality 2.
        fate["propVal"] = 0.03;
        fate["qua"] = 2;
    }
}

const Module kFates([](Module& module) {
    module.command(13002, list);
    module.command(13003, bindHero);
    module.command(13004, release);
    module.command(13005, rollAnew);
    module.command(13006, acceptRoll);
    module.onHeroNumbers += addBonuses;
    module.onSeasoned += seasonFates;
});

}  // namespace
