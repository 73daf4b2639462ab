// What the city's red dots cost: they are asked for again with almost every reply.
#include <benchmark/benchmark.h>

#include <string>

#include "core/login/DataCollection.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "support/readJson.h"

namespace {

constexpr int kHeroes = 100;
constexpr int kParts = 6;

// The text must begin with a line of column names, as the calls in fillPlayer() do.
void load(const char* table, const std::string& csv) {
    DataManager::getInstance()->getTable(table)->loadText(csv);
}

/// A player who has come far: every hero is dressed, and nothing can be improved, so that no search ends early.
void fillPlayer() {
    std::string items, equipment, advances, quenches, heroSteps, itemList, heroList;
    for (int part = 1; part <= kParts; ++part) {
        // Part 1 has the template 30101 and part 6 has 30601; all heroes wear these same six
        // templates.
        const std::string id = std::to_string(30001 + part * 100);
        items += id + ",2\n";
        equipment += id + "," + std::to_string(part) + ",20,1,1,1\n";
        // An advance asks for material 12001, and the item list below holds nothing but worn
        // equipment, so it can't be paid for.
        advances += id + ",1,99999,12001,5,-1,0,-1,0\n";
    }
    for (int hero = 1; hero <= kHeroes; ++hero) {
        const std::string id = std::to_string(hero);
        // Hero 7 gets the row 700, which asks for three materials that the player doesn't have
        // either.
        heroSteps += id + "00,12001,5,12002,5,12003,5,1\n";
        heroList += ",{\"id\":" + id + ",\"templateId\":" + id + ",\"type\":" + (hero == 1 ? "1" : "0") +
                    ",\"level\":99";
        // The order must follow the part numbers: "head" is part 1, whose template is 30101 with
        // partTyp 1.
        const char* const parts[] = {"head", "body", "weapon", "earring", "warhorse", "warbook"};
        for (int part = 1; part <= kParts; ++part) {
            // Unique for each hero and part: hero 7 wears the tools 71 to 76. The same number goes
            // into the hero and the item and ties them together.
            const std::string tool = std::to_string(hero * 10 + part);
            quenches += std::to_string(hero * 100 + part * 10) + ",12004,5,-1,-1\n";
            heroList += std::string(",\"") + parts[part - 1] + "\":" + tool;
            // Pieces of odd heroes stand at 20, the maxLevel given to every piece above; those of
            // even heroes stand at 5 and still have room.
            itemList += ",{\"id\":" + tool + ",\"templateId\":" + std::to_string(30001 + part * 100) +
                        ",\"stack\":1,\"advLvl\":" + (hero % 2 ? "20" : "5") + ",\"warePetId\":" + id + "}";
        }
        heroList += "}";
    }
    load("FUNCTION_LEVEL.d", "id,avlLv\n10011,1\n10012,1\n10039,1\n10041,1\n");
    load("ALLITEM.d", "id,locat\n" + items);
    load("EQUIPMENT.d", "id,partTyp,maxLevel,quaCoe,aCoe,bCoe\n" + equipment);
    load("EQUIP_ADVANCED.d", "id,level,costCoin,mat1Id,amount1,mat2Id,amount2,mat3Id,amount3\n" + advances);
    load("EQUIP_QUENCH.d", "id,mat1Id,amount1,mat2Id,mat3Id\n" + quenches);
    load("HERO_ADVANCED.d", "id,mat1Id,amount1,mat2Id,amount2,mat3Id,amount3,qua\n" + heroSteps);
    // Each entry was added with a comma before it, so substr(1) drops the first one; the lists
    // must not be empty. The tables are loaded before the models are filled, and the tools before
    // the heroes that name them.
    ToolModel::getInstance()->processToolJsonData(readJson("[" + itemList.substr(1) + "]"));
    HeroModel::getInstance()->initData(readJson("[" + heroList.substr(1) + "]"));
}

void redDotsOfAllHeroes(benchmark::State& state) {
    // The models are shared by the whole process, so they are cleared before filling and again at
    // the end.
    DataCollection::clearData();
    fillPlayer();
    for (auto _ : state) {
        int dots = HeroModel::getInstance()->hasRecruitableHero();
        // The sum calls all four checks for each hero; joined with || they would stop at the first
        // that is true.
        for (const HeroParam* hero : HeroModel::getInstance()->getHeroList())
            dots += hero->isHeroAdvValid() + hero->isHeroStarUpValid() + hero->isHeroEquipAdvValid() +
                    hero->isHeroEquipPutOn();
        // A single dot means that a search found something and may have stopped there, so the
        // figure would no longer be the full cost.
        if (dots) state.SkipWithError("a search ended early");
    }
    DataCollection::clearData();
}
BENCHMARK(redDotsOfAllHeroes)->Unit(benchmark::kMillisecond);

}  // namespace
