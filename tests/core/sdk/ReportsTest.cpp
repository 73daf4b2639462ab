// What the analytics service, the store and the publisher are told of a player's deeds.
#include "core/MainModel.h"
#include "engine/system/JavaCalls.h"
#include "support/InCity.h"

using namespace engine;

namespace {

constexpr char kAnalytics[] = "com/vantu/lorvel/Analytics";
constexpr const char* kMethods[] = {"loginTalkingData", "setLevel",    "onReward", "onPurchase",
                                    "onBegin",          "onCompleted", "onFailed"};

using Texts = std::vector<std::string>;

/// Something bought for gold, from the city and back.
struct Purchase {
    // The name that the analytics service must be given, compared letter for letter.
    const char* reportedAs;
    std::optional<Building> building;  ///< none when the way begins at a button
    // Tapped one after the other once the building, if there is one, has been entered.
    Texts taps;
};

class ReportsTest : public InCity {
protected:
    ReportsTest() {
        for (const char* method : kMethods)
            JavaCalls::standIn(kAnalytics, method, [this, method](const JavaArguments& arguments) {
                mReports[method].push_back(arguments);
                return JavaValue();
            });
    }
    ~ReportsTest() override {
        for (const char* method : kMethods)
            JavaCalls::standIn(kAnalytics, method, {});
    }

    using Calls = std::vector<JavaArguments>;

    /// The calls of this method since they were last taken; there must be one soon.
    Calls take(const std::string& method) {
        expectThat(method + " is called", [&] { return !mReports[method].empty(); });
        // The exchange leaves an empty list behind, so a later take() sees only newer calls, and
        // an empty list afterwards proves that nothing more came.
        return std::exchange(mReports[method], {});
    }

    // Asks the server's own record, so the price is checked against what was really taken and not
    // against what the game shows.
    int goldOnServer() { return server().ask("read")["record"]["gold"].asInt(); }

    /// Each is reported once, under its name, and with the price that the server took.
    void buy(const std::vector<Purchase>& purchases) {
        for (const Purchase& purchase : purchases) {
            SCOPED_TRACE(purchase.reportedAs);
            // Measured anew for each purchase, since they all spend from the same record one after
            // the other.
            const int before = goldOnServer();
            if (purchase.building) enterBuilding(*purchase.building);
            for (const std::string& thing : purchase.taps)
                tap(thing);
            const Calls calls = take("onPurchase");
            backToCity();
            // Calls that came while the way back to the city was walked are added to those taken
            // before, so a late second report is noticed too.
            EXPECT_EQ(calls.size() + mReports["onPurchase"].size(), 1u);
            EXPECT_EQ(std::get<std::string>(calls[0][0]), purchase.reportedAs);
            const int paid = before - goldOnServer();
            EXPECT_GT(paid, 0);
            // The report gives an amount and the price of one piece. Ten pieces at 20.0 gold must
            // match 200 gold gone from the server's record.
            EXPECT_EQ(std::get<int>(calls[0][1]) * std::get<double>(calls[0][2]), paid);
        }
    }

    /// How often the publisher's page of this name was asked for.
    int timesPublished(const std::string& page) {
        int times = 0;
        // The name is matched with its ending and the question mark, so a page whose name only
        // begins alike isn't counted.
        for (const Json::Value& request : server().requests())
            times += request["path"].asString().starts_with("/news/get.game." + page + ".php?");
        return times;
    }

    // By the name of the method, in the order of the calls.
    std::map<std::string, Calls> mReports;
};

TEST_F(ReportsTest, PurchasesInTheCityAndItsShops) {
    start({"give?id=10062&amount=-999", "give?id=10052&amount=-999", "give?id=10005&amount=-999",
           "limited?round=1"});
    // One session makes all these purchases, so the rows depend on their order. Two of them are
    // reported under the same name though they begin at different places, and each must still
    // report exactly once.
    buy({
        {"淬炼开启十次1次", BUILDING_MARKET, {"Btn_Tenth"}},  // before a gift brings tickets
        {"金币-银币(祈福)", {}, {"btn_renwu", "Task_103/Button_qianwang", "Btn_Buy"}},
        {"修改昵称", {}, {"btn_playerInfo", "Btn_Change", "Btn_Dice", "Btn_Sure"}},
        {"购买理财通", {}, {"btn_fulidating", "proItme@理财通", "Btn_Buy"}},
        {"购买超值礼包", {}, {"btn_fulidating", "proItme@VIP特惠", "Gift_3/CheckBox", "Btn_Buy"}},
        {"开服1天限购礼包", {}, {"btn_kuanghuan", "Btn_Day1", "Btn_Label4", "Btn_Buy"}},
        {"VIP4礼包", {}, {"btn_chongzhianniu", "Button_vip4", "Button_buyGift"}},
        {"抽卡十次", {}, {"btn_xianshishenjiang", "Btn_ten"}},
        {"抽卡十次", BUILDING_CARD_DRAW, {"img_tiangang", "btn_kaishici"}},
        {"杂货商店刷新", BUILDING_MARKET, {"Btn_zahuo", "Btn_Refresh"}},
        {"炼化炉商店刷新", BUILDING_REFINERY, {"Button_Shop_1", "Btn_Refresh"}},
        {"洗炼十次", {}, {"btn_duiwu", "Button_shenqi", "Btn_Activation", "Btn_High", "Btn_Ten"}},
    });
}

TEST_F(ReportsTest, PurchasesInTheModesAndAmongFriends) {
    // The maze is given a fixed event, as the row for the maze needs its offer to be there.
    start({"give?id=14005&amount=-9999", "maze?event=401"});
    buy({
        {"BOSS额外伤害", BUILDING_WORLD_BOSS, {"Btn_Inspire", "Btn_OK"}},
        {"限时购买高级经验丹", BUILDING_MAZE, {"Img_talkBg", "Pnl_go", "Btn_buy"}},
        {"帮派土豪捐献", BUILDING_GUILD, {"Btn_Building", "Btn_Up#1", "Img_Special/Btn_Donate"}},
        {"碧玉短剑", BUILDING_AFFECTION, {"Hero_41002", "Btn_gift", "Gift_14005/Btn_buy", "btn_queren"}},
        {"情缘猜拳次数", BUILDING_AFFECTION, {"Hero_41002", "Btn_drink", "addGuessBtn", "Btn_Tips_Buy_OK"}},
    });
}

TEST_F(ReportsTest, ABattleIsAMissionThatIsWonOrFled) {
    start();
    // The way from the city to the start of a battle. It begins by entering the tower, so the
    // player has to be in the city when it is called.
    const auto challenge = [&](const char* mode, const Texts& taps) {
        enterBuilding(BUILDING_TOWER);
        tap(mode);
        for (const std::string& thing : taps)
            tap(thing);
        // The button has to be there before the pause begins, or the half second could pass before
        // the line-up has even appeared.
        expect("Btn_Challenge");
        pass(0.5f);  // the line-up is deaf while it slides in
        tap("Btn_Challenge");
    };

    challenge("Btn_Enter_Trail", {"Target_1", "OpNode_3/Btn_Op_Challenge"});
    // The comparison is of the whole list, so a mission that is begun twice fails here as well. A
    // trial is named by its floor.
    EXPECT_EQ(take("onBegin"), (Calls{{"试炼1层"}}));
    tap("btn_taopao");
    tap("Btn_OK");
    // Fleeing counts as a failure, and the second argument tells the reason.
    EXPECT_EQ(take("onFailed"), (Calls{{"试炼1层", "逃跑"}}));
    backToCity();

    challenge("Btn_Enter_Tower", {"Target_10"});
    // A battle in the tower is reported by a number and not by a text: target 10 gives 200010.
    EXPECT_EQ(take("onBegin"), (Calls{{"200010"}}));
    // The button for skipping comes only some way into the fight, so the fight has to run until it
    // can be tapped.
    fightUntil("btn_tiaoguo");
    tap("btn_tiaoguo");
    fightUntil("img_dianjipingmu");
    EXPECT_EQ(take("onCompleted"), (Calls{{"200010"}}));
    // take() emptied this list after the flight, so anything in it now would come from the battle
    // that was won.
    EXPECT_TRUE(mReports["onFailed"].empty());
}

// Goes from the logo through the making of a role. The reports of a new role must come once, while
// those of a login come with each login.
TEST_F(ReportsTest, ANewcomerIsAnnouncedOnce) {
    startAtLogo();
    for (const char* button : {"Button_guanbi", "Btn_Enter", "Btn_go"})
        tap(button);
    expect("b7_title");

    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    // The first argument is one text with the role's id at its end: the id 9 would make 1001129.
    EXPECT_EQ(take("loginTalkingData"), (Calls{{"100112" + std::to_string(role.id), "12", role.name}}));
    EXPECT_EQ(take("setLevel"), (Calls{{1}}));
    EXPECT_TRUE(mReports["onReward"].empty()) << "the gold that he starts with is no reward";
    // The publisher's reports travel to the server on their own, so the count is waited for and
    // not read at once.
    for (const char* page : {"gameopen", "gamelogin", "gamereg"})
        expectThat(page, [&] { return timesPublished(page) == 1; });

    restart();
    // The server has kept the requests from before the restart, so the count goes on from one to
    // two. Only when the second login has arrived does the unchanged count of registrations say
    // anything.
    expectThat("his second login is reported", [&] { return timesPublished("gamelogin") == 2; });
    EXPECT_EQ(timesPublished("gamereg"), 1);
}

}  // namespace
