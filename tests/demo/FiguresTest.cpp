// The demo's figures can do all that screens and battles ask of them.
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "core/tables/DataManager.h"
#include "engine/anim/Atlas.h"
#include "engine/system/Files.h"
#include "support/DemoFiles.h"
#include "ui/skeleton/SkeletonBinary.h"

using namespace engine;

namespace {

// Reads the skeletons of heroes, monsters and effects from the demo's files and compares their
// animations with what the tables demand. read loads an atlas with its skeleton, and countHits
// counts the "cb_atk" events that mark a blow; the tests combine the two with the rows of the
// tables. The tables are a singleton, so the fixture drops them before and after each test.
class DemoFiguresTest : public testing::Test {
protected:
    DemoFiguresTest() { DataManager::destroyInstance(); }
    ~DemoFiguresTest() override { DataManager::destroyInstance(); }

    std::shared_ptr<const SkeletonData> read(const std::string& kind, int id) {
        std::string file = "Image/" + kind + "/" + std::to_string(id) + "/" + std::to_string(id);
        auto text = Files::read(file + ".atlas");
        auto atlas = text ? Atlas::parse(*text) : std::nullopt;
        // A missing or unreadable atlas gives null, which callers must test before they use the
        // data.
        if (!atlas) return nullptr;
        for (const auto& page : atlas->getPages()) {
            // The pages lie beside the atlas: for Image/HeroAction/41099/41099 the part up to the
            // last slash is kept and the page's name added.
            EXPECT_TRUE(Files::exists(file.substr(0, file.rfind('/') + 1) + page.file)) << page.file;
        }
        SkeletonReader reader{*atlas, 1, ""};
        auto data = SkeletonBinary::readSkeletonDataFile(reader, file + ".skel");
        EXPECT_TRUE(data) << reader.error;
        return data;
    }

    static int countHits(const SkeletonAnimation& animation) {
        int hits = 0;
        for (const AnyTimeline& any : animation.timelines) {
            auto* line = std::get_if<Timeline<EventKey>>(&any);
            // The pointer is null for timelines of another kind, and the condition then skips the
            // loop. Each comparison adds 0 or 1.
            for (size_t i = 0; line && i < line->keys.size(); ++i)
                hits += line->keys[i].value.values.name == "cb_atk";
        }
        return hits;
    }

    DemoFiles files;
};

TEST_F(DemoFiguresTest, EveryHeroKnowsItsMovements) {
    DataManager* tables = DataManager::getInstance();
    // A set, because monsters refer to figures by resID and several rows may share one, also with
    // a hero.
    std::set<int> ids;
    for (const auto& [id, hero] : tables->getDTCharacter()->getTableData())
        ids.insert(id);
    for (const auto& [id, monster] : tables->getTable("MONSTER.d")->getTableData())
        ids.insert(monster.getIntData("resID"));
    EXPECT_GT(ids.size(), 30u);
    // Each movement with the exact number of hits it must contain, so too many are as wrong as too
    // few: "atk3" needs three and "wait" none.
    const std::pair<const char*, int> movements[] = {
        {"wait", 0}, {"hit", 0},     {"jump1", 0},   {"jump2", 0},    {"rush1", 0}, {"rush2", 0},
        {"dead", 0}, {"victory", 0}, {"atk", 1},     {"atk1", 1},     {"atk2", 2},  {"atk3", 3},
        {"atks", 2}, {"atks3", 3},   {"manuSkl", 1}, {"manuSkl2", 1},
    };
    for (int id : ids) {
        SCOPED_TRACE(id);
        auto data = read("HeroAction", id);
        ASSERT_TRUE(data);
        for (auto [name, hits] : movements) {
            const SkeletonAnimation* animation = data->findAnimation(name);
            ASSERT_TRUE(animation) << name;
            EXPECT_GT(animation->duration, 0) << name;
            EXPECT_EQ(countHits(*animation), hits) << name;
        }
        EXPECT_TRUE(data->findSkin("skin1"));
    }
    EXPECT_TRUE(read("HeroAction", 41099)->findSkin("skin2"));
}

TEST_F(DemoFiguresTest, EveryImpactHits) {
    for (int id = 90001; id <= 90010; ++id) {
        auto data = read("HeroEffect", id);
        ASSERT_TRUE(data) << id;
        EXPECT_EQ(countHits(*data->findAnimation("act")), 1) << id;
    }
    // These are asked for a flight, "pre", and not for an impact.
    for (int id = 90011; id <= 90015; ++id) {
        auto data = read("HeroEffect", id);
        ASSERT_TRUE(data) << id;
        EXPECT_TRUE(data->findAnimation("pre")) << id;
    }
}

/// A battle waits until every hit of a skill was shown: one "cb_atk" each, from the fighter or from what he
/// throws.
TEST_F(DemoFiguresTest, EverySkillShowsAsManyHitsAsItDeals) {
    DataManager* tables = DataManager::getInstance();
    auto expectHits = [&](int skill, int effectId, int hits) {
        SCOPED_TRACE(skill);
        RowData* effect = tables->searchSkillEffectById(effectId);
        ASSERT_TRUE(effect);
        bool heros = skill > 10010 && skill < 10210;  // their skills are numbered by hero
        // The last digit is dropped to find the hero: skill 10015 gives 41000 + 15 / 10 = 41001.
        // Skills outside the range are tried on figure 41099.
        auto fighter = read("HeroAction", heros ? 41000 + (skill - 10000) / 10 : 41099);
        const SkeletonAnimation* blow = fighter->findAnimation(effect->getStringData("aniId"));
        ASSERT_TRUE(blow) << effect->getStringData("aniId");
        int shown = countHits(*blow);
        if (effect->getIntData("preResId") > 0) {
            auto missile = read("HeroEffect", effect->getIntData("preResId"));
            const SkeletonAnimation* flight = missile->findAnimation(effect->getStringData("preAni"));
            ASSERT_TRUE(flight) << effect->getStringData("preAni");
            // For this type the hits of the flight count for each throw: a blow with 2 events and
            // a flight with 3 show 6. For other types the flight must exist but its events don't
            // count.
            if (effect->getIntData("preTyp") == 3) shown *= countHits(*flight);
        }
        EXPECT_EQ(shown, hits);
        // The impact is played once for a hit, so it must hold exactly one event itself.
        auto impact = read("HeroEffect", effect->getIntData("actResId"));
        EXPECT_EQ(countHits(*impact->findAnimation(effect->getStringData("actAni"))), 1);
    };
    for (auto& [id, row] : tables->getTable("SKILL.d")->getTableData()) {
        if (row.getIntData("sklTyp") == 4) continue;  // works without being shown
        expectHits(id, row.getIntData("actionId"), row.getIntData("cmb"));
        // A skill may have a second effect with a hit count of its own; without one the column is
        // not above 0.
        if (row.getIntData("effId") > 0) expectHits(id, row.getIntData("effId"), row.getIntData("cCmb"));
    }
}

}  // namespace
