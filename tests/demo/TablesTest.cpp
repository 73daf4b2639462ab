/*
 * Reads the demo's tables through the game's own DataManager and checks that they fit together:
 * ids named in one table must be rows of another, heroes must have their rows and pictures, and a
 * floor's text must match its numbers. The fixture renews the DataManager singleton around every
 * test. Most checks go on after a mismatch, so one run lists many slips at once. The checker for
 * raw CSV text is tested apart from the fixture, on a short sample.
 */
#include <gtest/gtest.h>

#include <set>

#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "demo/tools/checkTable.h"
#include "engine/system/Files.h"
#include "support/DemoFiles.h"

namespace {

/// The demo's tables as the game reads them: enciphered, from its asset folder.
class DemoTables : public testing::Test {
protected:
    // Members are built before this body runs, so mFiles is ready when the manager is created. An
    // instance left by another test has to go first, or getInstance would hand that one out.
    DemoTables() {
        DataManager::destroyInstance();
        mData = DataManager::getInstance();
    }
    // Runs before the members are destroyed, so the manager goes while mFiles is still there.
    ~DemoTables() override { DataManager::destroyInstance(); }

    /// Every number in the cells must be the id of a row of the other table; numbers below 1 stand for
    /// nothing.
    void expectRows(const char* from, const std::vector<const char*>& columns, const char* to) {
        for (auto& [id, row] : mData->getTable(from)->getTableData())
            for (const char* column : columns) {
                std::vector<std::vector<int>> cell;
                StringFormat::parseCsvStringVec(row.getStringData(column), cell);
                // A cell is a list of groups, and just the first number of a group is looked up as
                // an id. A group must therefore hold at least one number.
                for (const auto& item : cell)
                    EXPECT_TRUE(item[0] < 1 || mData->getTable(to)->searchDataById(item[0]))
                        << from << " " << id << " " << column << ": " << to << " has no " << item[0];
            }
    }

    /// What docs/how-to.md names under "Add a hero", as far as this one hasn't got it.
    std::string whatHeroLacks(int id) {
        // Stays empty when nothing is missing, which is what the caller tests. Otherwise each lack
        // gets an indented line that names the place to mend.
        std::string lacking;
        auto need = [&](bool there, const std::string& what) {
            if (!there) lacking += "\n    " + what;
        };
        auto needRow = [&](const char* table, int row) {
            need(mData->getTable(std::string(table) + ".d")->searchDataById(row),
                 "a row " + std::to_string(row) + " in demo/tables/" + table + ".csv");
        };
        needRow("ALLITEM", id);
        // Hero 41012 needs the seven rows 4101200 to 4101206 here, and below the eleven rows
        // 4101200 to 4101210 of another table.
        for (int stars = 0; stars <= 6; ++stars)
            needRow("HERO_STAR", id * 100 + stars);
        for (int advance = 0; advance <= 10; ++advance)
            needRow("HERO_ADVANCED", id * 100 + advance);
        needRow("CARD_ACPOINT", id);
        const std::string name = std::to_string(id);
        need(engine::Files::exists("Image/HeroAction/" + name + "/" + name + ".skel"),
             "a figure " + name + " in demo/figures/heroes.txt");
        need(engine::Files::exists("Image/Icon/nickname/" + name + ".png"),
             "a caption " + name + ".png in demo/pictures/heroes.txt");
        // The two protagonists are done at this point: fragments and the LOVE_ tables are asked of
        // the other heroes alone.
        if (id == kMaleProtagonist || id == kFemaleProtagonist) return lacking;

        // Hero 41012 has the fragments 42012, which are an item with a row of their own.
        const int fragments = id + 1000;
        needRow("ALLITEM", fragments);
        needRow("LOVE_HERO", id);
        // For hero 41012 these are the rows 410121, 410122 and 410123; the first is also the
        // `opening` checked below.
        for (int line = 1; line <= 3; ++line)
            needRow("LOVE_TALK", id * 10 + line);
        // Rows that were copied from another hero may still speak of him.
        auto needCell = [&](const char* table, int row, const char* column, int value) {
            const RowData* found = mData->getTable(std::string(table) + ".d")->searchDataById(row);
            need(!found || found->getIntData(column) == value, std::to_string(value) + " as the " + column +
                                                                   " of the row " + std::to_string(row) +
                                                                   " in demo/tables/" + table + ".csv");
        };
        // Hero and fragments must point at each other: 41012 has transNeed 42012, 42012 has
        // transItem 41012, and both show resId 41012.
        needCell("ALLITEM", id, "resId", id);
        needCell("ALLITEM", id, "transNeed", fragments);
        needCell("ALLITEM", fragments, "resId", id);
        needCell("ALLITEM", fragments, "transItem", id);
        // Stops at 5, unlike the loop for the rows: the row for six stars must exist, but its
        // matId isn't compared.
        for (int stars = 0; stars < 6; ++stars)
            needCell("HERO_STAR", id * 100 + stars, "matId", fragments);
        needCell("LOVE_HERO", id, "opening", id * 10 + 1);
        return lacking;
    }

    DemoFiles mFiles;
    DataManager* mData;
};

TEST(TableCheck, tellsEachSlipWithItsLine) {
    const std::string csv = "id,name\n1,\"a,b\"\n2\n\n3,c,d\n1,e\nid,name\n4,\n";
    EXPECT_EQ(checkTable(csv),
              (std::vector<std::string>{"3: 1 cells under 2 columns", "5: 3 cells under 2 columns",
                                        "6: the id 1 is in line 2 too", "7: the id is no number"}));
}

TEST_F(DemoTables, everyTableNamesItsColumns) {
    for (const char* file : DataManager::getFiles())
        EXPECT_EQ(mData->getTable(file)->getFieldIndex("id"), 0) << file;
}

TEST_F(DemoTables, rowsNameRowsThatExist) {
    const std::vector<const char*> skills = {"atkID", "a_sklID", "p1_sklID", "p3_sklID"};
    expectRows("MONSTER.d", skills, "SKILL.d");
    expectRows("HERO_ADVANCED.d", skills, "SKILL.d");
    expectRows("SKILL_LEAD.d", {"skillId"}, "SKILL.d");
    expectRows("SKILL.d", {"actionId"}, "SKILL_EFFECT.d");
    expectRows("SKILL.d", {"mBufID", "sBufID"}, "BUFF_INFO.d");
    // Gathers all that one hero lacks into a single failure, and goes on to the next hero.
    for (auto& [id, row] : mData->getDTCharacter()->getTableData())
        if (const std::string lacking = whatHeroLacks(id); !lacking.empty())
            ADD_FAILURE() << "the hero " << id << " of PET_BASE needs also" << lacking;
    expectRows("HERO_STAR.d", {"matId"}, "ALLITEM.d");
    expectRows("HERO_ADVANCED.d", {"mat1Id", "mat2Id", "mat3Id"}, "ALLITEM.d");
    expectRows("EQUIPMENT.d", {"id"}, "ALLITEM.d");
    expectRows("EQUIP_ADVANCED.d", {"id", "newItemId"}, "EQUIPMENT.d");
    expectRows("EQUIP_ADVANCED.d", {"mat1Id", "mat2Id", "mat3Id"}, "ALLITEM.d");
    expectRows("EQUIP_QUENCH.d", {"icon", "mat1Id", "mat2Id", "mat3Id"}, "ALLITEM.d");
    // The table refers to itself here: both columns hold ids of other items.
    expectRows("ALLITEM.d", {"transItem", "transNeed"}, "ALLITEM.d");
    expectRows("CHAPTER.d", {"raids"}, "BARRIER.d");
    expectRows("CHAPTER.d", {"reward1", "reward2", "reward3"}, "ALLITEM.d");
    expectRows("BARRIER.d", {"monsterId"}, "MONSTER.d");
    expectRows("BARRIER.d", {"reward", "rewardShow", "rewardFirst"}, "ALLITEM.d");
    expectRows("LOVE_HERO.d",
               {"opening", "unlockAnswer", "playAnswer", "taskAnswer", "giftAnswer", "giftAnswer1",
                "giftAnswer2", "giftAnswer3"},
               "LOVE_TALK.d");
    expectRows("LOVE_HERO.d", {"goodGift", "ordinaryGift", "badGift"}, "ALLITEM.d");
    expectRows("LOVE_FINGER.d", {"begainAnswer", "winAnswer", "loseAnswer", "dogFallAnswer"}, "LOVE_TALK.d");
    expectRows("TASK.d", {"item"}, "ALLITEM.d");
    expectRows("VIP.d", {"box", "taskitem"}, "ALLITEM.d");
}

TEST_F(DemoTables, aFloorAndItsDefeatSayTheSame) {
    constexpr int kKeepAlive = 2, kMostOnField = 5;
    int floors = 0;
    for (auto& [id, row] : mData->getTable("BARRIER.d")->getTableData()) {
        if (row.getIntData("winCon") != kKeepAlive) continue;
        const int amount = row.getIntData("amount");
        EXPECT_EQ(row.getStringData("des"), "至少" + std::to_string(amount) + "人存活") << id;
        // The floor is lost once amount - 1 heroes are left, and by then more than `amount` must
        // have died for the quoted text to be true. With 2, one is left of five and 4 > 2 holds;
        // with 3, two are left and 3 > 3 fails. So 2 is the highest amount that passes.
        EXPECT_GT(kMostOnField - (amount - 1), amount) << id << ": \"死亡人数超过" << amount << "\"";
        ++floors;
    }
    // If no floor had this condition, the loop would check nothing and the test would pass empty.
    EXPECT_GT(floors, 0);
}

TEST_F(DemoTables, heroesOfAllJobsCanChain) {
    std::set<int> jobs, states;
    int heroes = 0;
    for (auto& [id, row] : mData->getDTCharacter()->getTableData()) {
        RowData* rush = mData->searchSkillById(row.getIntData("p1_sklID"));
        if (!rush) continue;  // the protagonists choose theirs
        ++heroes;
        jobs.insert(row.getIntData("jobType"));
        states.insert(rush->getIntData("preTyp"));
        // A hero whose rush starts from the state it also brings about could be his own successor
        // in a chain.
        EXPECT_NE(rush->getIntData("preTyp"), rush->getIntData("pstTyp")) << id << " would follow himself";
    }
    EXPECT_GE(heroes, 9);
    // Compared as whole sets, so an unexpected job or state fails just as a missing one does.
    EXPECT_EQ(jobs, (std::set<int>{1, 2, 3, 4}));
    EXPECT_EQ(states, (std::set<int>{1, 2, 3}));
}

}  // namespace
