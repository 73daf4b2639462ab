/*
 * Holds the player's heroes and answers questions about them. `initData` replaces the whole list,
 * `updateData` merges partial changes into it, and both reuse the object of a hero already known
 * by id. Lookups return null for an unknown hero, and the checks built on them then answer false.
 * The list has no fixed order until `getHeroList` sorts it.
 */
#include "hero/HeroModel.h"

#include <algorithm>
#include <tuple>

#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "item/backpack/ToolModel.h"
#include "lineup/talent/TalentModel.h"

namespace {

template <class Test>
HeroParam* findHero(const HeroModel::HeroList& heroes, Test test) {
    auto hero = std::find_if(heroes.begin(), heroes.end(), test);
    return hero != heroes.end() ? hero->get() : nullptr;
}

}  // namespace

// Heroes that the new list doesn't mention are dropped.
void HeroModel::initData(const Json::Value& heroes) {
    HeroList list;
    for (auto& data : json::toArray(heroes)) {
        // One who is known keeps what the trial has left him.
        engine::Own<HeroParam> hero = searchHeroById(json::getInt(data, "id"));
        if (!hero) hero = HeroParam::create();
        hero->initFromServerData(data);
        list.push_back(hero);
    }
    // At once, so that nobody who hears of a hero sees half of them.
    mHeroList = std::move(list);
    if (const HeroParam* protagonist = getMainHero()) {
        TalkingData::setLevel(protagonist->level);
        TalentModel::getInstance()->setRecordMainHeroLv(protagonist->level);
    }
    notifyObservers(nullptr);
    // Every screen reads the protagonist: a list without him is asked for again.
    mLoaded = getMainHero() != nullptr;
}

// Heroes not mentioned stay as they are. With 5 and 6 in the list, an entry for 5 with stat "D"
// and one for an unknown 8 leave 6 and 8. It sends no notification of its own.
void HeroModel::updateData(const Json::Value& petList) {
    for (auto& data : json::toArray(petList)) {
        // Kept, and no place in the list remembered: observers of a level-up may put the list in order.
        engine::Own<HeroParam> hero = searchHeroById(json::getInt(data, "id"));
        if (json::getString(data, "stat") == "D") {
            if (hero) std::erase(mHeroList, hero);
        } else if (hero) {
            hero->initFromServerData(data);
        } else {
            hero = HeroParam::create();
            hero->initFromServerData(data);
            mHeroList.push_back(hero);
        }
    }
}

HeroParam* HeroModel::searchHeroById(int id) const {
    return findHero(mHeroList, [id](const HeroParam* hero) { return hero->id == id; });
}

HeroParam* HeroModel::searchHeroByTemplateId(int templateId) const {
    return findHero(mHeroList,
                    [templateId](const HeroParam* hero) { return hero->templateId == templateId; });
}

// Sorts the stored list itself, so don't call it while iterating over that list.
const HeroModel::HeroList& HeroModel::getHeroList() {
    auto rank = [](const HeroParam* hero) {
        // Tuples compare from the left and false sorts before true: the protagonist with power 100
        // precedes a fighter with 900, who precedes a benched hero with 5000. The power is negated
        // to put the stronger first.
        return std::tuple(!hero->isMainHero(), !hero->isOnBattle(), -int64_t{hero->battlePower});
    };
    std::stable_sort(mHeroList.begin(), mHeroList.end(),
                     [rank](const HeroParam* a, const HeroParam* b) { return rank(a) < rank(b); });
    return mHeroList;
}

HeroParam* HeroModel::getMainHero() const {
    return findHero(mHeroList, [](const HeroParam* hero) { return hero->isMainHero(); });
}

int HeroModel::getMainHeroLevel() const {
    const HeroParam* hero = getMainHero();
    return hero ? hero->level : -1;
}

std::vector<HeroParam*> HeroModel::getOnBattleHero() const {
    std::vector<HeroParam*> heroes;
    for (HeroParam* hero : mHeroList)
        if (hero->isOnBattle()) heroes.push_back(hero);
    return heroes;
}

int HeroModel::getTotalFighting() const {
    // Summed in 64 bits, since two heroes of 2,000,000,000 already exceed an int; the total is
    // clamped only at the end.
    int64_t sum = 0;
    for (const HeroParam* hero : getOnBattleHero())
        sum += hero->battlePower;
    return clampToInt(sum);
}

bool HeroModel::isHeroAdvValid(int id) const {
    const HeroParam* hero = searchHeroById(id);
    return hero && hero->isHeroAdvValid();
}

bool HeroModel::isHeroStarUpValid(int id) const {
    const HeroParam* hero = searchHeroById(id);
    return hero && hero->isHeroStarUpValid();
}

bool HeroModel::hasRecruitableHero() const {
    for (auto& [id, item] : ToolModel::getInstance()->getToolList()) {
        if (item.locat != TOOL_CHIPS) continue;
        const RowData* row = DataManager::getInstance()->searchToolById(item.templateId);
        if (!row) continue;
        // Chips that name no hero of their own are no hero's.
        const int hero = row->getIntData("transItem"), needed = row->getIntData("amount");
        // With 30 chips needed, a stack of 30 is enough, but not if a hero of that template is
        // already owned.
        if (hero > 0 && needed > 0 && item.stack >= needed && !searchHeroByTemplateId(hero)) return true;
    }
    return false;
}

bool HeroModel::isBreak(int id) const {
    const HeroParam* hero = searchHeroById(id);
    if (!hero) return false;
    const RowData* row = DataManager::getInstance()->searchHeroAdvanceById(hero->templateId, hero->advLvl);
    // True when the table has no row for the hero's template and current advance level, or when
    // that row's value is 0.
    return !row || row->getIntData("value") == 0;
}

int HeroModel::getAlmightyChipsNum() const {
    return ToolModel::getInstance()->searchNumByTemplateId(kAlmightyChips);
}
