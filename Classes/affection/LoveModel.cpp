/*
 * Keeps the client's copy of the affection state and turns each server reply into changes of it. A
 * typical parse method merges the general item, hero and player changes, finds the hero named
 * under "qingyuan", overwrites that hero's fields, sorts the list again and notifies last, so that
 * observers see the finished state. Gains queue up in mUnshown until a screen takes them, while
 * mLoveItems holds just the latest rewards. parseHeroListInfoData fills the hero and gift lists;
 * before it has run, other replies find no hero or gift to update.
 */
#include "affection/LoveModel.h"

#include <algorithm>
#include <climits>

#include "affection/LoveRules.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "item/Changes.h"

namespace {

const Json::Value& heroPart(const Json::Value& data) {
    return json::get(data, "qingyuan");
}

void mergeChangeInfo(const Json::Value& data) {
    mergeChanges(json::get(data, "changeInfo"), {Change::Items, Change::Heroes, Change::Player});
}

ItemCounts readFragments(const Json::Value& data, const char* key) {
    return readItemCounts(json::get(data, key), "patchItemId", "patchAmount");
}

void readLevel(LOVE_HERO_INFO& hero, const Json::Value& part) {
    hero.level = json::getInt(part, "level");
    hero.goodWill = json::getInt(part, "goodWill");
    hero.friendShip = json::getInt(part, "friendShip");
    // The exchange hands back the type held so far, so the two fields differ just when this
    // reading moved the hero to another type. The level must be read first, because the new type
    // is looked up from it.
    hero.lastLoveType = std::exchange(hero.loveType, love::getLoveType(hero.level));
}

void readClaimedBoxes(LOVE_HERO_INFO& hero, const Json::Value& part) {
    // The reply lists all claimed boxes anew; without clearing, each reading would append them
    // again.
    hero.guessReward.clear();
    for (const Json::Value& box : json::getArray(part, "guessReward"))
        hero.guessReward.push_back(json::toInt(box));
}

void readGuesses(LOVE_HERO_INFO& hero, const Json::Value& part) {
    hero.guessTyp = json::getBool(part, "guessTyp");
    hero.guessCount = json::getInt(part, "guessCount");
    hero.guessRcount = json::getInt(part, "guessRcount");
    readClaimedBoxes(hero, part);
}

void readBonusRows(LOVE_HERO_INFO& hero, const Json::Value& part) {
    hero.types = {json::getInt(part, "type1"), json::getInt(part, "type2"), json::getInt(part, "type3"),
                  json::getInt(part, "type4")};
}

LOVE_HERO_INFO readHero(const Json::Value& part) {
    LOVE_HERO_INFO hero;
    hero.petId = json::getInt(part, "petId");
    const RowData* row = DataManager::getInstance()->searchLoveHeroById(hero.petId);
    // A hero without a table row goes behind those with one wherever the sort number decides.
    hero.sort = row ? row->getIntData("sort") : INT_MAX;
    readLevel(hero, part);
    // A freshly read hero has no earlier state to compare with. Making both pairs equal keeps the
    // first reading from looking like a rise in level or a change of type; readLevel alone would
    // leave the struct's initial type in lastLoveType.
    hero.lastLevel = hero.level;
    hero.lastLoveType = hero.loveType;
    hero.playCount = json::getInt(part, "playCount");
    readGuesses(hero, part);
    readBonusRows(hero, part);
    return hero;
}

LOVE_GIFT_INFO readGift(const Json::Value& part) {
    // The values are matched to the struct's fields by position, so their order here must follow
    // its declaration.
    return {json::getInt(part, "templateId"), json::getInt(part, "amount"), json::getInt(part, "resCount"),
            json::getInt(part, "price")};
}

PLAY_MAP_NODE_INFO readCell(const Json::Value& part) {
    return {json::getInt(part, "event"), json::getInt(part, "flg")};
}

void setGold(int gold) {
    MainModel::getInstance()->setGold(gold, false);
    MainModel::getInstance()->notifyObservers(nullptr);
}

}  // namespace

// The pointer leads into mHeroes. Sorting can put another hero in its place and reloading the list
// ends its validity, so callers here finish with it before addNewHeroesAndSort.
LOVE_HERO_INFO* LoveModel::getHeroByHeroId(int petId) {
    auto found = std::ranges::find(mHeroes, petId, &LOVE_HERO_INFO::petId);
    return found == mHeroes.end() ? nullptr : &*found;
}

LOVE_GIFT_INFO* LoveModel::findGift(int templateId) {
    auto found = std::ranges::find(mGifts, templateId, &LOVE_GIFT_INFO::templateId);
    return found == mGifts.end() ? nullptr : &*found;
}

LOVE_HERO_INFO* LoveModel::findNamedHero(const Json::Value& data) {
    return getHeroByHeroId(json::getInt(heroPart(data), "petId"));
}

// --- the heroes' order

void LoveModel::addNewPetId(int petId, bool) {
    if (petId >= 1 && !findNewPetId(petId)) mNewPetIds.push_back(petId);
}

bool LoveModel::findNewPetId(int petId) const {
    return std::ranges::count(mNewPetIds, petId) > 0;
}

void LoveModel::removeNewPetId(int petId) {
    std::erase(mNewPetIds, petId);
}

// Unlocked heroes come first, then new ones, then higher levels, then lower sort numbers. Locked
// heroes go by sort number alone. So a new hero at level 1 stands before a known one at level 9.
bool LoveModel::sortHero(const LOVE_HERO_INFO& a, const LOVE_HERO_INFO& b) const {
    if (a.isUnlocked() != b.isUnlocked()) return a.isUnlocked();
    if (!a.isUnlocked()) return a.sort < b.sort;
    if (findNewPetId(a.petId) != findNewPetId(b.petId)) return findNewPetId(a.petId);
    return a.level != b.level ? a.level > b.level : a.sort < b.sort;
}

// The new ids must be in place before sorting, because sortHero asks for them.
void LoveModel::addNewHeroesAndSort(const Json::Value& data) {
    for (const Json::Value& petId : json::getArray(data, "newPet"))
        addNewPetId(json::toInt(petId), false);
    std::ranges::sort(mHeroes, [this](const auto& a, const auto& b) { return sortHero(a, b); });
}

void LoveModel::parseHeroListInfoData(const Json::Value& data) {
    mTreasure.playNum = json::getInt(data, "playNum");
    mGuessing.drinkHero = json::getInt(data, "drinkHero");
    mHeroes.clear();
    for (const Json::Value& hero : json::getArray(data, "heroList"))
        mHeroes.push_back(readHero(hero));
    addNewHeroesAndSort(data);
    mGifts.clear();
    for (const Json::Value& gift : json::getArray(data, "giftList"))
        mGifts.push_back(readGift(gift));
    notify(LOVE_EVENT_HERO_LIST);
}

// --- gifts

void LoveModel::previewGift(int petId, int templateId, int effect) {
    LOVE_HERO_INFO* hero = getHeroByHeroId(petId);
    LOVE_GIFT_INFO* gift = findGift(templateId);
    if (!hero || !gift) return;
    --gift->amount;
    // Added in 64 bits and then clamped, so a large effect can't overflow the int.
    hero->goodWill = clampToInt(int64_t{hero->goodWill} + effect);
    // At most one level is gained per gift. With 90 goodwill, an effect of 30 and 100 needed, 120
    // becomes 20 at the next level. The type is left alone, so that the reply's readLevel still
    // finds the old one to put in lastLoveType.
    if (const int need = love::getGoodwillNeeded(hero->level); hero->goodWill >= need) {
        hero->goodWill -= need;
        hero->level = clampToInt(int64_t{hero->level} + 1);
    }
}

void LoveModel::parseHeroSendGiftData(const Json::Value& data) {
    mergeChangeInfo(data);
    // A gain of 0 is queued too, which gives one entry for each gift reply; guesses and map moves
    // queue only gains from 1 on.
    mUnshown.giftGoodwillGains.push_back(json::getInt(data, "groGoodwill"));
    if (LOVE_HERO_INFO* hero = findNamedHero(data)) readLevel(*hero, heroPart(data));
    addNewHeroesAndSort(data);
    const LOVE_GIFT_INFO given = readGift(json::get(data, "giftList"));
    // Replaces the whole entry, including the amount that previewGift has already lowered.
    if (LOVE_GIFT_INFO* gift = findGift(given.templateId)) *gift = given;
    mLoveItems = readFragments(data, "loveItem");
    notify(LOVE_EVENT_SEND_GIFT);
}

void LoveModel::parseHeroBuyGiftData(const Json::Value& data) {
    mergeChangeInfo(data);
    const LOVE_GIFT_INFO bought = readGift(data);
    if (LOVE_GIFT_INFO* gift = findGift(bought.templateId)) {
        // Only the two counts are taken over; the price stays as the gift list gave it.
        gift->amount = bought.amount;
        gift->resCount = bought.resCount;
    }
    notify(LOVE_EVENT_BUY_GIFT);
}

// --- guessing

void LoveModel::readGuess(const Json::Value& data) {
    mergeChangeInfo(data);
    if (int gain = json::getInt(data, "groGoodwill"); gain >= 1) mUnshown.guessGoodwillGains.push_back(gain);
    if (LOVE_HERO_INFO* hero = findNamedHero(data)) {
        // Kept before readLevel overwrites it, because getFriendshipEarned later counts the levels
        // from lastLevel up to level.
        hero->lastLevel = hero->level;
        readLevel(*hero, heroPart(data));
        // Remembered before readGuesses overwrites the flag: a place is used up only when it turns
        // from false to true, not on further guesses with the same hero. The maximum keeps the
        // count from going below zero, so 3 becomes 2 and 0 stays 0.
        const bool wasPartner = hero->guessTyp;
        readGuesses(*hero, heroPart(data));
        if (hero->guessTyp && !wasPartner) mGuessing.drinkHero = std::max(mGuessing.drinkHero, 1) - 1;
    }
    addNewHeroesAndSort(data);
    mLoveItems = readFragments(data, "loveItem");
    mUnshown.extraRewards = readFragments(data, "extraReward");
}

void LoveModel::parseHeroFingerGuessData(const Json::Value& data) {
    readGuess(data);
    mGuessing.outcome = json::getInt(data, "outcome");
    mGuessing.changeGuessPrice = json::getInt(data, "price");
    notify(LOVE_EVENT_FINGER_GUESS);
}

void LoveModel::parseChangeGuess(const Json::Value& data) {
    readGuess(data);
    notify(LOVE_EVENT_CHANGE_GUESS);
}

void LoveModel::parseGuessCountInfo(const Json::Value& data) {
    mGuessing.guessCountPrice = json::getInt(data, "price");
    mGuessing.guessBuyNum = json::getInt(data, "num");
    mGuessing.guessBuyTotal = json::getInt(data, "totalNum");
    notify(LOVE_EVENT_GUESS_COUNT_INFO);
}

void LoveModel::parseGuessCount(const Json::Value& data) {
    setGold(json::getInt(data, "gold"));
    if (LOVE_HERO_INFO* hero = findNamedHero(data))
        hero->guessCount = json::getInt(heroPart(data), "guessCount");
    // A null value brings no new heroes, so this call is for the order alone.
    addNewHeroesAndSort({});
    notify(LOVE_EVENT_GUESS_COUNT_BUY);
}

void LoveModel::parseGetGuessPrize(const Json::Value& data) {
    mergeChangeInfo(data);
    if (LOVE_HERO_INFO* hero = findNamedHero(data)) {
        hero->friendShip = json::getInt(heroPart(data), "friendShip");
        readClaimedBoxes(*hero, heroPart(data));
    }
    mLoveItems = readItemCounts(json::get(data, "showItem"), "id", "amount");
    // Must follow the assignment above, which would otherwise discard the added friendship entry.
    if (int points = json::getInt(data, "friendShip"); points >= 1) love::addFriendship(mLoveItems, points);
    notify(LOVE_EVENT_GUESS_PRIZE);
}

// --- the treasure map

void LoveModel::parseHeroPlayMapData(const Json::Value& data) {
    mTreasure.playNum = json::getInt(data, "allPlayCount");
    mTreasure.maps.clear();
    for (const Json::Value& map : json::getArray(data, "mapIdList"))
        mTreasure.maps.push_back({json::getInt(map, "id"), json::getInt(map, "flg")});
    notify(LOVE_EVENT_PLAY_MAP);
}

void LoveModel::parseHeroChooseMapData(const Json::Value& data) {
    std::vector<PLAY_MAP_NODE_INFO> cells;
    for (const Json::Value& cell : json::getArray(data, "mapCfg"))
        cells.push_back(readCell(cell));
    mTreasure.mapCells.setCells(std::move(cells));
    mTreasure.playStep = json::getInt(data, "playStep");
    notify(LOVE_EVENT_CHOOSE_MAP);
}

void LoveModel::parseHeroChooseMapEvent(const Json::Value& data) {
    mergeChangeInfo(data);
    if (LOVE_HERO_INFO* hero = findNamedHero(data)) {
        hero->lastLevel = hero->level;
        readLevel(*hero, heroPart(data));
        hero->playCount = json::getInt(heroPart(data), "playCount");
    }
    // Sorting waits until the hero pointer is no longer needed, because it moves the heroes about.
    addNewHeroesAndSort(data);
    if (int gain = json::getInt(data, "groGoodwill"); gain >= 1) mUnshown.giftGoodwillGains.push_back(gain);
    // Steps can be lost as well as gained, so a negative change is queued too and only 0 is
    // skipped.
    if (int change = json::getInt(data, "stepChange")) mUnshown.stepChanges.push_back(change);
    mLoveItems = readFragments(data, "loveItem");
    mTreasure.playStep = json::getInt(data, "playStep");
    mTreasure.fightId = json::getInt(data, "fightId");
    mTreasure.playFlg = json::getInt(data, "playFlg");
    mTreasure.boxItems = readItemCounts(json::get(data, "boxItem"), "itemId", "amount");
    mTreasure.rewardItems = readItemCounts(json::get(data, "rewardItem"), "itemId", "amount");
    const Json::Value& change = json::get(data, "eventChange");
    // Looks for the key first, so that a move without a changed cell gives -1 and can't be taken
    // for coordinate 0.
    mTreasure.eventCoords = json::has(change, "coords") ? json::getInt(change, "coords") : -1;
    mTreasure.mapCells.setCell(mTreasure.eventCoords, readCell(change));
    notify(LOVE_EVENT_MAP_EVENT);
}

// --- bonuses

void LoveModel::readBonuses(const Json::Value& data) {
    // Reads the hero changes from the reply's top level, not from "changeInfo";
    // parseResetAttribute handles that part itself.
    mergeChanges(data, {Change::Heroes});
    if (LOVE_HERO_INFO* hero = findNamedHero(data)) {
        hero->friendShip = json::getInt(heroPart(data), "friendShip");
        readBonusRows(*hero, heroPart(data));
    }
}

void LoveModel::parseAddAttribute(const Json::Value& data) {
    readBonuses(data);
    notify(LOVE_EVENT_ADD_ATTRIBUTE);
}

void LoveModel::parseResetAttribute(const Json::Value& data) {
    readBonuses(data);
    // Takes the new gold from the most direct source: the reply's total, else its merged changes,
    // else a local subtraction of the reset price. Raising the gold to at least the price first
    // keeps the result from going negative: with a price of 50, 80 leaves 30 and 20 leaves 0.
    if (json::has(data, "gold"))
        setGold(json::getInt(data, "gold"));
    else if (json::has(data, "changeInfo"))
        mergeChangeInfo(data);
    else
        setGold(std::max(MainModel::getInstance()->getMainParam().gold, love::getResetPrice()) -
                love::getResetPrice());
    notify(LOVE_EVENT_RESET_ATTRIBUTE);
}
