// The road from the icon to the role, played on the demo's real server.
#include <gtest/gtest.h>

#include "core/AppDelegate.h"
#include "core/LoginModel.h"
#include "core/MainModel.h"
#include "player/JavaSide.h"
#include "player/Player.h"
#include "support/DemoServer.h"

namespace {

class LoginRoadTest : public testing::Test {
protected:
    /// From the logo to the server selection, with its notice board closed.
    void goToServers() {
        ASSERT_TRUE(player.waitFor("Button_guanbi")) << player.describe();
        player.pass(1);
        player.tap("Button_guanbi");
        player.pass(0.1f);
        ASSERT_TRUE(player.waitFor("Btn_Enter")) << player.describe();
    }

    DemoServer server;
    JavaSide javaSide;
    AppDelegate game;
    Player player{game};
};

TEST_F(LoginRoadTest, ANewPlayerCreatesHisRole) {
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Enter"));
    ASSERT_TRUE(player.waitFor("Btn_go")) << player.describe();
    ASSERT_TRUE(player.tap("Btn_go"));
    EXPECT_TRUE(player.waitUntil([] { return MainModel::getInstance()->getMainParam().id > 0; }));
    EXPECT_FALSE(MainModel::getInstance()->getMainParam().name.empty());
}

}  // namespace
