// What the player has won, under a finger that taps on at one place: he sees it, and then the next tap counts.
#include <map>

#include "affection/popups/LoveGoodWillPrize.h"
#include "maincity/LevelUpController.h"
#include "player/Skirmish.h"
#include "player/TowerSteps.h"
#include "support/InCity.h"
#include "ui/popups/PopReward.h"

namespace {

// The glance is the least time that a thing must have been visible in all. The entrance is a grace
// for the window in the last check.
constexpr float kGlance = 0.24f, kEntrance = 0.25f;  // seconds
// Ends the tapping if a window never closes. The check on the time afterwards can then report it,
// instead of the test hanging.
constexpr float kLongest = 20;

class RewardsSeenTest : public InCity {
protected:
    RewardsSeenTest() { setPatience(60); }

    // The loot goes into the reply as a bare JSON array, "[]" for none. The reply has to be in
    // place before the fight is entered, as the fight's end asks for it.
    void win(const std::string& loot) {
        nextReply(14016, R"({"getCoin":5,"getItemList":)" + loot + "}");
        Skirmish{.ours = {41004}, .theirs = {51001}, .ourStrength = 1000}.enter(FIGHT_TOWER);
        fightUntil("AniCountingStars");
    }
    // The floors below count as cleared today, so for floor 6 the state says 5 and Target_6 is the
    // one to open.
    void openChest(int floor) {
        start({R"(state?module=trial {"today": {"cleared": )" + std::to_string(floor - 1) + "}}"});
        tower::enterTrial(*this);
        tap("Target_" + std::to_string(floor));
    }
    // Half a second after opening, the wheel still turns. The reward must then be shown by a
    // window of its own.
    void leaveTurningWheel() {
        openChest(3);
        expect("img_dianjipingmu");
        tapEmptySpace();
        tap("Btn_Open");
        pass(0.5f);
        tap("Btn_Close");
    }
    void celebrateLevel() {
        LevelUpController::getInstance()->confirmLevelUp(12);
        LevelUpController::getInstance()->checkLevelUp(nullptr);
    }
    void celebrateFriendship() {
        LOVE_HERO_INFO hero;
        hero.petId = 41002;
        show(LoveGoodWillPrize::create(hero, {{10008, 3}}));
    }
};

TEST_F(RewardsSeenTest, NoneIsTappedAwayUnseenNorStaysAfterwards) {
    const struct {
        const char* what;
        std::function<void()> open;
        std::string window;
        std::map<std::string, float> won;  // and the seconds that it takes to see it
    } kCases[] = {
        {"a battle's loot",
         [&] { win(R"([{"id":10008,"amount":1},{"id":10011,"amount":2}])"); },
         "AniCountingStars",
         {{"Lab_Coin", kGlance}, {"Item_10008", kGlance}, {"Item_10011", kGlance}}},
        {"a battle without loot", [&] { win("[]"); }, "AniCountingStars", {{"Lab_Coin", kGlance}}},
        {"two pages of rewards",
         [] {
             PopReward::showItems({{11001, 50}, {11002, 700}, {10008, 3}, {10011, 2}, {10012, 1}});
         },
         "PopReward",
         {{"初级经验丹", kGlance}, {"中级经验丹", kGlance}}},
        {"a new level", [&] { celebrateLevel(); }, "UILevelup", {{"AniOnce", 0.75f}}},
        {"a hero's affection",
         [&] { celebrateFriendship(); },
         "UIupgrade",
         {{"花木兰", kGlance}, {"洗炼石", kGlance}}},
        {"the trial's chest",
         [&] { openChest(6); },
         "洗炼石",
         {{"洗炼石", kGlance}, {"初级经验丹", kGlance}, {"精铁", kGlance}}},
        {"the trial's wheel, left while it turns",
         [&] { leaveTurningWheel(); },
         "PopReward",
         {{"PopReward/ICON_COUNT", kGlance}}},
    };
    start();
    for (const auto& [what, open, window, won] : kCases)
        for (float pace : {0.1f, 0.2f, 0.45f, 0.8f}) {
            SCOPED_TRACE(std::string(what) + ", every " + std::to_string(pace) + " s");
            open();
            expect(window);
            std::map<std::string, float> seen;
            float afterwards = 0;
            // The bindings are captured by explicit references because some compilers refuse to
            // capture them otherwise. Times add up over separate appearances. The time afterwards
            // grows only once everything won has had its share and the window is still there.
            const auto look = [&, &window = window, &won = won](float seconds) {
                for (const auto& [thing, needed] : won)
                    if (sees(thing)) seen[thing] += seconds;
                const bool hasSeenAll = std::ranges::all_of(
                    won, [&](const auto& each) { return seen[each.first] >= each.second; });
                if (hasSeenAll && sees(window)) afterwards += seconds;
            };
            // A tap takes up the first two frames of each interval, so the rest starts from there.
            // Looking at each frame keeps the sums exact at a pace of 0.1 s as well as 0.8 s.
            for (float passed = 0; sees(window) && passed < kLongest; passed += pace) {
                player().tap(engine::Vec2{640, 360});
                look(2 * Player::kFrame);
                for (float rest = 2 * Player::kFrame; rest < pace; rest += Player::kFrame) {
                    pass(Player::kFrame);
                    look(Player::kFrame);
                }
            }
            // A thing that never appeared has 0 seconds here and fails too.
            for (const auto& [thing, needed] : won)
                EXPECT_GE(seen[thing], needed) << thing;
            // Once all is seen, the window may stay for its grace and two more taps. At a pace of
            // 0.2 s that is less than 0.25 + 0.4 = 0.65 s.
            EXPECT_LT(afterwards, kEntrance + 2 * pace) << "a double click is one tap";
        }
}

}  // namespace
