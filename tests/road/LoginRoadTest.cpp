// The road from the icon to the role, played on the demo's real server.
#include <gtest/gtest.h>

#include "core/AppDelegate.h"
#include "core/CLocalData.h"
#include "core/LoginController.h"
#include "core/LoginModel.h"
#include "core/MainModel.h"
#include "engine/scene/Director.h"
#include "maincity/MainCityScene.h"
#include "player/Phone.h"
#include "player/Player.h"
#include "support/DemoServer.h"

namespace {

class LoginRoadTest : public testing::Test {
protected:
    ~LoginRoadTest() override { LoginController::getInstance()->logoutAccount(); }

    /// From the logo, or from a logout, to the server selection without its notice board.
    void goToServers() {
        ASSERT_TRUE(player.waitFor("Button_guanbi")) << player.describe();
        ASSERT_TRUE(player.tap("Button_guanbi"));
        player.pass(0.1f);
        ASSERT_TRUE(player.sees("Btn_Enter")) << player.describe();
    }

    void createRole() {
        goToServers();
        ASSERT_TRUE(player.tap("Btn_Enter"));
        ASSERT_TRUE(player.waitFor("Btn_go")) << player.describe();
        player.pass(0.2f);
        ASSERT_TRUE(player.tap("Btn_go"));
        ASSERT_TRUE(player.waitUntil(isInCity)) << player.describe();
    }

    static bool isInCity() {
        return dynamic_cast<MainCityScene*>(engine::Director::getInstance().getRunningScene()) != nullptr;
    }
    static bool isLoggedIn() { return MainModel::getInstance()->getMainParam().id > 0; }
    static const std::string& roleName() { return MainModel::getInstance()->getMainParam().name; }

    DemoServer server;
    Phone phone;
    AppDelegate game;
    Player player{game};
};

TEST_F(LoginRoadTest, ANewPlayerCreatesHisRoleAndIsKnownFromThenOn) {
    createRole();
    const std::string name = roleName(), serverId = LoginModel::getInstance()->getServerParam().id;
    EXPECT_FALSE(name.empty());
    EXPECT_EQ(CLocalData::getInstance()->getStringForKeyValue(CLocalData::LastServer), serverId);

    // Someone logs in as him elsewhere.
    server.control("push?command=905");
    ASSERT_TRUE(player.waitForWords("检测到您的帐号通过其他终端登录")) << player.describe();
    ASSERT_TRUE(player.tap("Btn_OK"));
    ASSERT_TRUE(player.waitUntil([] { return !MainModel::exists() || !isLoggedIn(); }));

    // The same account again: three touches, and he is in.
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Enter"));
    ASSERT_TRUE(player.waitUntil(isInCity)) << player.describe();
    EXPECT_EQ(roleName(), name);
    EXPECT_EQ(LoginModel::getInstance()->getServerParam().id, serverId);
    auto commands = server.receivedCommands();
    EXPECT_EQ(std::count(commands.begin(), commands.end(), 11000), 2);
    EXPECT_EQ(std::count(commands.begin(), commands.end(), 9999), 0) << "a logout ends the old session";
}

TEST_F(LoginRoadTest, AnotherAccountSeesNothingOfTheFirst) {
    createRole();
    phone.switchAccount(20002);
    ASSERT_TRUE(player.waitUntil([] { return !MainModel::exists() || !isLoggedIn(); }));
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Enter"));
    EXPECT_TRUE(player.waitFor("Btn_go")) << "he has no role yet: " << player.describe();
    EXPECT_FALSE(isLoggedIn());
}

TEST_F(LoginRoadTest, ARefusedRoleLoginCanBeTriedAgain) {
    server.control("reply?command=11000", R"({"result":0,"msg":"服务器繁忙"})");
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Enter"));
    ASSERT_TRUE(player.waitForWords("服务器繁忙")) << player.describe();
    ASSERT_TRUE(player.tap("Btn_OK"));
    player.pass(0.2f);
    ASSERT_TRUE(player.tap("Btn_Enter"));
    EXPECT_TRUE(player.waitFor("Btn_go")) << player.describe();
}

TEST_F(LoginRoadTest, ARefusedStoreLoginLeavesItsButton) {
    phone.refusesLogin = true;
    ASSERT_TRUE(player.waitFor("Btn_login_SDK")) << player.describe();
    player.pass(1);
    EXPECT_FALSE(player.sees("Btn_Enter"));
    phone.refusesLogin = false;
    ASSERT_TRUE(player.tap("Btn_login_SDK"));
    EXPECT_TRUE(player.waitFor("Button_guanbi")) << player.describe();
}

TEST_F(LoginRoadTest, AnotherServerCanBeChosen) {
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Zone"));
    player.pass(0.5f);
    // The first zone's label stands below the newest one's.
    ASSERT_TRUE(player.reads("001区-010区")) << player.describe();
    ASSERT_TRUE(player.tapWords("001区-010区"));
    player.pass(0.1f);
    ASSERT_TRUE(player.tapWords("001")) << player.describe();
    player.pass(0.1f);
    EXPECT_EQ(player.textOf("Lab_ZoneName").substr(0, 6), "001区");
}

}  // namespace
