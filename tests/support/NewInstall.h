/// A freshly installed game on the demo's real server, and the ways along its login that tests share.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>

#include "core/MainModel.h"
#include "core/login/LoginController.h"
#include "core/login/platform/AppDelegate.h"
#include "core/net/SocketCommunicator.h"
#include "engine/scene/Director.h"
#include "engine/ui/Widget.h"
#include "maincity/MainCityScene.h"
#include "player/Phone.h"
#include "player/Player.h"
#include "support/DemoServer.h"

class NewInstall : public testing::Test {
protected:
    ~NewInstall() override { LoginController::getInstance()->logoutAccount(); }

    /// From the logo, or from a logout, to the server selection without its notice board.
    void goToServers() {
        ASSERT_TRUE(player.waitFor("Button_guanbi")) << player.describe();
        ASSERT_TRUE(player.tap("Button_guanbi"));
        player.pass(0.1f);
        ASSERT_TRUE(player.sees("Btn_Enter")) << player.describe();
    }

    void goToCreation() {
        goToServers();
        ASSERT_TRUE(player.tap("Btn_Enter"));
        ASSERT_TRUE(player.waitFor("Btn_go")) << player.describe();
        player.pass(0.2f);
    }

    void createRole() {
        goToCreation();
        ASSERT_TRUE(player.tap("Btn_go"));
        ASSERT_TRUE(player.waitUntil(isInCity)) << player.describe();
    }

    /// Cuts the connection, and waits until the game has noticed.
    void dropConnection() {
        // A request that is still on its way would seek a new connection at once.
        ASSERT_TRUE(player.waitUntil([] { return !SocketCommunicator::getInstance()->isWaiting(); }));
        server.control("drop");
        ASSERT_TRUE(player.waitUntil([] { return !SocketCommunicator::getInstance()->isOpen(); }));
    }

    /// How often the game has sent this command.
    int received(int command) {
        auto commands = server.receivedCommands();
        return static_cast<int>(std::count(commands.begin(), commands.end(), command));
    }

    /// A widget of the running scene, hidden ones among them.
    static engine::Widget* findWidget(const std::string& name) {
        return findBelow(*engine::Director::getInstance().getRunningScene(), name);
    }

    template <class Scene>
    static bool isAt() {
        return dynamic_cast<Scene*>(engine::Director::getInstance().getRunningScene()) != nullptr;
    }
    static bool isInCity() { return isAt<MainCityScene>(); }
    static bool isLoggedIn() {
        return MainModel::exists() && MainModel::getInstance()->getMainParam().id > 0;
    }
    static const std::string& roleName() { return MainModel::getInstance()->getMainParam().name; }

    DemoServer server;
    Phone phone;
    AppDelegate game;
    Player player{game};

private:
    static engine::Widget* findBelow(engine::Node& node, const std::string& name) {
        if (auto* widget = dynamic_cast<engine::Widget*>(&node); widget && widget->getName() == name)
            return widget;
        for (auto& child : node.getChildren())
            if (engine::Widget* found = findBelow(*child, name)) return found;
        return nullptr;
    }
};
