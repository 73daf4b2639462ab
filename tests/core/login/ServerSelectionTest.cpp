// The server list in its zones of ten, with as many servers as a game gets over the years.
#include <algorithm>

#include "core/CLocalData.h"
#include "core/JsonRead.h"
#include "core/login/LoginModel.h"
#include "engine/ui/ScrollView.h"
#include "support/NewInstall.h"
#include "ui/controls/CustomScrollBar.h"

namespace {

class ServerSelectionTest : public NewInstall {
protected:
    /// The account service's answer: so many servers, all open, with ids from 501 on.
    void deliver(int count) {
        Json::Value reply;
        reply["result"] = 1;
        // The array is set explicitly, so that a count of 0 still delivers an empty list and not a
        // missing one.
        reply["data"] = Json::arrayValue;
        for (int i = 1; i <= count; ++i) {
            Json::Value entry;
            entry["id"] = 500 + i;
            entry["name"] = "服" + std::to_string(i);
            entry["ip"] = "127.0.0.1";
            entry["port"] = 1;
            // The third server, id 503, is the exception with status 0, which the screen shows as
            // 维护.
            entry["status"] = i == 3 ? 0 : 3;
            reply["data"].append(entry);
        }
        // The answer goes straight to the controller, as if it had come from the network, so lists
        // of any length can be tried without a server that knows them.
        LoginController::getInstance()->onRecvMessage(100002, json::write(reply).c_str());
        player.pass(0.1f);
        // The result is not checked, so the helper also works where there is nothing to close.
        player.tap("Button_guanbi");
        player.pass(0.1f);
    }

    void openWindow() {
        // A failed ASSERT leaves only this helper, and the calling test goes on to its next line.
        ASSERT_TRUE(player.tap("Btn_Zone"));
        player.pass(0.5f);
    }

    // Each server has one child in the list, so a zone shows ten at most.
    static size_t shownServers() { return findWidget("Pnl_Zone_List")->getChildren().size(); }
};

TEST_F(ServerSelectionTest, TheNewestZoneComesFirst) {
    goToServers();
    // 25 servers make three zones, the newest with 21 to 25. Each zone's label takes 60, so 70
    // servers need 7 * 60 = 420 and a scroll bar, while fewer zones keep the least height of 370.
    // The top label stands 30 below the upper edge, the middle of its 60.
    struct Case {
        int servers;
        const char *top, *title;
        size_t shown;
        float height;
        bool scrollBar;
    } cases[] = {{25, "021区-030区", "服务器021--030", 5, 370, false},
                 {70, "061区-070区", "服务器061--070", 10, 420, true},
                 {1, "001区-010区", "服务器001--010", 1, 370, false}};
    for (auto& c : cases) {
        deliver(c.servers);
        openWindow();
        EXPECT_EQ(player.textOf("Lab_Title"), c.title);
        EXPECT_EQ(shownServers(), c.shown);
        auto* index = dynamic_cast<engine::ScrollView*>(findWidget("ScrollView_ServerIndex"));
        EXPECT_EQ(index->getInnerContainerSize().height, c.height);
        auto* top = player.find(c.top);
        ASSERT_TRUE(top) << player.describe();
        EXPECT_EQ(top->getPosition(), (engine::Vec2{110, c.height - 30}));
        for (auto& child : findWidget("Image_quanfu")->getChildren()) {
            auto* bar = dynamic_cast<CustomScrollBar*>(child.get());
            // Children that are no scroll bar give false on both sides, so only a real bar is
            // compared.
            EXPECT_EQ(bar && bar->isVisible(), bar && c.scrollBar) << c.servers;
        }
        player.tap(engine::Vec2{20, 360});  // beside the window's contents: it closes
        player.pass(0.1f);
        EXPECT_FALSE(player.sees("Lab_Title"));
    }
}

TEST_F(ServerSelectionTest, TheServerUsedLastIsChosenWhateverItsZone) {
    goToServers();
    // The id must be stored before the list arrives, because the preselection is made from it
    // then. 504 is the fourth entry and is shown as 004: the label counts places in the list, not
    // ids.
    CLocalData::getInstance()->setStringForKeyValue(CLocalData::LastServer, "504");
    deliver(25);
    EXPECT_EQ(player.textOf("Lab_ZoneName"), "004区  服4");
    openWindow();
    // The window still opens with the newest zone, while the server used last has a label of its
    // own.
    EXPECT_EQ(player.textOf("Lab_Title"), "服务器021--030");
    EXPECT_EQ(player.textOf("Lab_Default_Zone_Name"), "004区 服4");

    ASSERT_TRUE(player.tap("001区-010区"));
    player.pass(0.1f);
    EXPECT_EQ(shownServers(), 10u);
    ASSERT_TRUE(player.tap("区 服3"));
    player.pass(0.1f);
    EXPECT_EQ(player.textOf("Lab_ZoneState"), "维护");
    ASSERT_TRUE(player.tap("Btn_Enter"));
    EXPECT_TRUE(player.waitForWords("服务器尚未开启，请关注游戏公告", 1)) << player.describe();
    // Choosing a server, or failing to enter it, must not replace the remembered one.
    EXPECT_EQ(CLocalData::getInstance()->getStringForKeyValue(CLocalData::LastServer), "504");
}

TEST_F(ServerSelectionTest, AFullServerLeavesNewPlayersTheChoice) {
    goToServers();
    openWindow();
    // The path goes through the oldest zone to a server that turns away players without a role, as
    // this new install is.
    for (const char* next : {"001区-010区", "区 云起青峰", "Btn_Enter"}) {
        ASSERT_TRUE(player.tap(next)) << next;
        player.pass(0.5f);
    }
    ASSERT_TRUE(player.waitForWords("本服已满，请选择其他服务器")) << player.describe();
    ASSERT_TRUE(player.tap("Btn_OK"));
    player.pass(0.5f);
    // After the refusal the window must open again, or the player could not follow the advice.
    openWindow();
}

TEST_F(ServerSelectionTest, WithoutServersNothingCanBeEntered) {
    server.control("reset");
    // The empty list comes once before the player reaches the server screen and once while he is
    // on it. The label must then show the maintenance text and no server's name.
    LoginController::getInstance()->onRecvMessage(100002, R"({"result":1,"data":[]})");
    goToServers();
    deliver(0);
    player.pass(0.5f);
    EXPECT_EQ(player.textOf("Lab_ZoneName"), "服务器维护");
}

}  // namespace
