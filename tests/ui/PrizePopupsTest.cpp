// Rewards, new heroes, another player's line-up and the question "how many?".
#include <set>

#include "KitStage.h"
#include "core/MainModel.h"
#include "ui/icons/UIToolHeader.h"
#include "ui/popups/GeneralBuy.h"
#include "ui/popups/LayerCommFormation.h"
#include "ui/popups/LayerGetCard.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

// Opens the prize, hero, line-up and purchase popups on an empty scene and plays through them with
// taps, most often at this spot beside their buttons. Frames are run before a tap where a popup
// needs time to appear, and left out where a tap must come too early. Results are read from the
// names and texts on the screen and from a count of callbacks, which shows both a missing call and
// a double one.
constexpr Vec2 kAside{100, 100};

class PrizePopupsTest : public KitStage {
protected:
    /// How far the icons stand from the middle of the screen.
    static std::multiset<int> iconOffsets() {
        std::multiset<int> offsets;
        for (Node* node : sight::everything())
            if (dynamic_cast<UIToolHeader*>(node))
                offsets.insert(std::lround(sight::middleOf(*node).x) - 640);
        return offsets;
    }
    int calls = 0;
};

TEST_F(PrizePopupsTest, SevenRewardsAreTappedThroughWithOneCallback) {
    auto* below = add<Widget>("below", kAside);
    below->removeFromParent();
    // The widget logs its touches and lies under the rewards, so the empty log at the end shows
    // that no tap got through.
    showPopup(below);
    PopReward::showItems(parseItemCounts("11001,5|11002,6|999,1|10013,2|11003,7|11010,8|30304,1"),
                         [&] { ++calls; });
    tap(kAside);
    frames(1.5);
    // Icons stand 146 apart around the middle. Four give -219, -73, 73 and 219; the remaining
    // three give -146, 0 and 146.
    EXPECT_EQ(iconOffsets(), (std::multiset{-219, -73, 73, 219}));
    EXPECT_TRUE(sees("金币") && sees("高级经验丹"));

    // The first tap turns the page. The second must not count for the new page, or the popup would
    // close before its rewards were seen.
    tap(kAside);
    tap(kAside);  // while the page is still appearing
    frames(1);
    EXPECT_EQ(iconOffsets(), (std::multiset{-146, 0, 146}));
    EXPECT_TRUE(sees("竞技场积分") && !sees("金币"));
    EXPECT_EQ(calls, 0);

    for (int i = 0; i < 2; ++i) {  // two taps in one frame
        director.getTouches().add(Phase::Began, i, kAside);
        director.getTouches().add(Phase::Ended, i, kAside);
    }
    frames(0.1);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(sees("PopReward"));
    EXPECT_EQ(takeLog(), "");
}

TEST_F(PrizePopupsTest, NoRewardsCloseWithATapAndThoseThatGoWithTheirSceneCallNobody) {
    PopReward::showItems({}, [&] { ++calls; });
    frames(1);
    tap(kAside);
    frame();
    EXPECT_EQ(calls, 1);

    Weak<PopReward> popup = PopReward::create({PopRewardItem_Power(5), PopRewardItem_CangBao(1, 2)},
                                              [&](PopReward*, PopRewardEventType) { ++calls; });
    frames(1);
    EXPECT_TRUE(sees("体力") && sees("藏宝图"));
    // The fixture's scene pointer moves along with the director's, so later calls do not use the
    // old scene. The weak pointer must then be empty, and the callback must stay silent.
    director.replaceScene(scene = Scene::create());
    frames(0.1);
    EXPECT_FALSE(popup);
    EXPECT_EQ(calls, 1);
}

TEST_F(PrizePopupsTest, NewHeroCanBeClosedOnlyAfterHisShowEvenWhenTheTablesLackHim) {
    for (int hero : {41002, 999}) {
        SCOPED_TRACE(hero);
        calls = 0;
        put(LayerGetCard::create(hero, false, 0, [&] { ++calls; }));
        frames(1);
        // One second in, the show is still running and the tap must be lost; after three more the
        // popup can be closed.
        tap(kAside);
        EXPECT_EQ(calls, 0);
        frames(3);
        // An unknown hero has no skill to show, but his popup still has to run its course and
        // close.
        EXPECT_EQ(sees("img_skill_2"), hero == 41002);
        EXPECT_NEAR(sight::find("hero_ani")->getPositionY(), 190, 0.1);
        tapWithTwoFingers(kAside, {900, 100});
        frame();
        EXPECT_EQ(calls, 1);
        EXPECT_FALSE(sees("Pnl_hero"));
    }
}

TEST_F(PrizePopupsTest, LineUpLeavesOutWhomTheTablesLack) {
    auto filledCells = [&](int playerId, std::vector<matrixData> cells) {
        scene->removeAllChildren();
        PVP_PLAYER_DATA player;
        player.resID = 41099;
        player.id = playerId;
        player.matrixIds = std::move(cells);
        // Fills the rest of the twelve cells with default ones; the callers give just the first
        // three.
        player.matrixIds.resize(12);
        put(LayerCommFormation::create(player));
        std::string filled;
        for (int cell = 2; cell <= 4; ++cell) {
            std::string panel = "Panel_hero_" + std::to_string(cell);
            // Writes x for a main icon, o for a header without one, and - for neither. An empty
            // cell thus reads o, while one whose hero cannot be found reads -.
            filled += sees(panel + "/ICON_MAIN") ? 'x' : sees(panel + "/UIToolHeader") ? 'o' : '-';
        }
        return filled;
    };
    EXPECT_EQ(filledCells(7, {{4100201, 2}, {4100201, 55}, {}}), "x-o");
    // The cell that gave x for player 7 gives - here, so the player's id bears on how the same
    // cell is looked up.
    EXPECT_EQ(filledCells(-1, {{4100201, 2}, {}, {51001, 0}}), "-ox");
}

TEST_F(PrizePopupsTest, QuantityKeepsWithinTheDaysLimit) {
    struct Case {
        int remaining, from;
        const char* button;
        int to;
        std::string toast = "";
    };
    // A remaining count of -1 means no limit, as 100 can go to 101. With 5 left, 1 + 10 is cut to
    // 5 without a word, and only a press that changes nothing brings the toast. Going down, 7 - 10
    // stops at 1.
    for (const Case& c : std::vector<Case>{
             {5, 1, "btn_jia10", 5},
             {5, 5, "btn_jia1", 5, "达到今日购买上限"},
             {0, 1, "btn_jia10", 1, "达到今日购买上限！"},
             {-1, 100, "btn_jia1", 101},
             {-1, 95, "btn_jia10", 105},
             {200, 90, "btn_jia10", 100},
             {200, 95, "btn_jia10", 200},
             {200, 99, "btn_jia1", 100},
             {200, 100, "btn_jia1", 100},
             {20, 11, "btn_jian10", 1},
             {20, 7, "btn_jian10", 1},
             {20, 1, "btn_jian1", 1, "不能再少了！"},
         }) {
        SCOPED_TRACE(testing::Message() << c.remaining << " " << c.from << " " << c.button);
        scene->removeAllChildren();
        put(GeneralBuy::create(c.remaining, 20, nullptr))->showBuyNum(c.from);
        frames(0.6);
        tapOn(c.button);
        EXPECT_EQ(textOf("lab_shuliang"), std::to_string(c.to));
        EXPECT_EQ(textOf("lab_jinbi"), std::to_string(c.to * 20));
        // The popup is one child of the scene and a toast would be the second, so an unexpected
        // toast fails too.
        EXPECT_EQ(scene->getChildren().size(), c.toast.empty() ? 1u : 2u);
        EXPECT_TRUE(c.toast.empty() || sees(c.toast));
    }
}

TEST_F(PrizePopupsTest, OnlyAPurchaseThatIsAllowedAndPaidIsPassedOn) {
    struct Case {
        int remaining, price, gold, bought;
        std::string words = "";
    };
    // Three are asked for each time. At a price of 20 that costs 60, so 60 gold is just enough and
    // 59 is not. Three times 1500000000 is 4500000000, too much for 32 bits: wrapped around it
    // would be 205032704, less than the 900000000 in hand, and the purchase would seem paid.
    for (const Case& c : std::vector<Case>{{5, 20, 60, 3},
                                           {-1, 20, 59, 0, "您的金币不足"},
                                           {-1, 1500000000, 900000000, 0, "您的金币不足"},
                                           {0, 20, 60, 0, "你今天不能购买了！"}}) {
        scene->removeAllChildren();
        MainModel::getInstance()->getMainParam().gold = c.gold;
        int bought = 0;
        // Adds up the counts, so a callback that came twice would show as 6.
        put(GeneralBuy::create(c.remaining, c.price, [&](int count) { bought += count; }))->showBuyNum(3);
        frames(0.6);
        tapOn("btn_queren");
        frames(0.3);
        EXPECT_EQ(bought, c.bought);
        // The popup closes after a refusal as well as after a purchase.
        EXPECT_FALSE(sees("btn_queren"));
        EXPECT_TRUE(c.words.empty() || sees(c.words)) << c.words;
    }
}

}  // namespace
