// The road from the icon to the role, played on the demo's real server.
#include "core/CLocalData.h"
#include "core/login/LoginModel.h"
#include "core/tables/DataManager.h"
#include "engine/base/Clock.h"
#include "hero/HeroModel.h"
#include "shop/market/ShopModel.h"
#include "shop/vip/FirstRechargeModel.h"
#include "support/NewInstall.h"

namespace {

class LoginTest : public NewInstall {};

TEST_F(LoginTest, ANewPlayerCreatesHisRoleAndIsKnownFromThenOn) {
    createRole();
    const std::string name = roleName(), serverId = LoginModel::getInstance()->getServerParam().id;
    EXPECT_FALSE(name.empty());
    EXPECT_EQ(CLocalData::getInstance()->getStringForKeyValue(CLocalData::LastServer), serverId);

    // Someone logs in as him elsewhere.
    server.control("push?command=905");
    ASSERT_TRUE(player.waitForWords("检测到您的帐号通过其他终端登录")) << player.describe();
    ASSERT_TRUE(player.tap("Btn_OK"));
    ASSERT_TRUE(player.waitUntil([] { return !isLoggedIn(); }));

    // The same account again: three touches, and he is in.
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Enter"));
    ASSERT_TRUE(player.waitUntil(isInCity)) << player.describe();
    EXPECT_EQ(roleName(), name);
    EXPECT_EQ(LoginModel::getInstance()->getServerParam().id, serverId);
    // One role login came from createRole and one from the second entry.
    EXPECT_EQ(received(11000), 2);
    // Command 9999 is what the game sends to resume a role after a lost connection. After a logout
    // the way in must be a full role login, 11000, instead.
    EXPECT_EQ(received(9999), 0) << "a logout ends the old session";
}

TEST_F(LoginTest, AnotherAccountSeesNothingOfTheFirst) {
    createRole();
    const std::string first = roleName();
    // Taken before the payment, this is the amount a new role starts with. The second role is
    // measured against it at the end, so gold carried over from the first would show.
    const int gold = MainModel::getInstance()->getMainParam().gold;
    server.control("push?command=99003");
    ASSERT_TRUE(player.waitUntil([&] { return MainModel::getInstance()->getMainParam().gold > gold; }));
    phone.switchAccount(20002);
    ASSERT_TRUE(player.waitFor("Lab_88")) << player.describe();
    // The models are asked for with exists, and before createRole, since getInstance in a check
    // could itself bring back what should be gone.
    EXPECT_FALSE(MainModel::exists()) << "a screen that died has brought the player back";
    EXPECT_FALSE(HeroModel::exists());
    EXPECT_FALSE(ShopModel::exists()) << "the market's red dot is the first player's";
    createRole();
    EXPECT_NE(roleName(), first);
    EXPECT_EQ(MainModel::getInstance()->getMainParam().gold, gold);
    EXPECT_EQ(FirstRechargeModel::getInstance()->state, 0);
}

TEST_F(LoginTest, ALostConnectionLogsTheRoleInAgain) {
    createRole();
    player.pass(1);
    dropConnection();
    LoginController::getInstance()->sendGetToolsMsg();  // the next request seeks a new connection
    // The resumed session asks for 12001 a second time, the first having followed the entry into
    // the city. Both counts together show that the role was not only accepted but also loaded
    // again.
    ASSERT_TRUE(player.waitUntil([&] { return received(9999) == 1 && received(12001) == 2; }));
    player.pass(0.5f);
    EXPECT_TRUE(isInCity());

    // With result 0 the server refuses to resume the session, so the player has to go back through
    // the login.
    server.control("reply?command=9999", R"({"result":0})");
    dropConnection();
    LoginController::getInstance()->sendGetToolsMsg();
    ASSERT_TRUE(player.waitForWords("登录失效，点击确定返回登录")) << player.describe();
    player.pass(0.3f);
    ASSERT_TRUE(player.tap("Btn_OK"));
    goToServers();
    // Reaching the server list sends no role login, and the reconnections used 9999, so the one
    // from createRole is still the only one.
    EXPECT_EQ(received(11000), 1);
}

TEST_F(LoginTest, WithHisServerDownThePlayerCanChooseAnother) {
    createRole();
    player.pass(1);
    // From here until "accept" each new connection fails, both the reconnection from the city and
    // the entry from the server list.
    server.control("refuse");
    dropConnection();
    LoginController::getInstance()->sendGetToolsMsg();
    ASSERT_TRUE(player.waitForWords("网络连接失败，请重试")) << player.describe();
    // The box outlives its scene.
    engine::Director::getInstance().pushScene(engine::Scene::create());
    player.pass(0.5f);
    // The tap must work although the scene that was running when the box appeared now lies under
    // another one.
    ASSERT_TRUE(player.tap("Btn_Cancel")) << player.describe();
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Enter"));
    ASSERT_TRUE(player.waitForWords("网络连接失败，请重试")) << player.describe();
    player.pass(0.3f);
    ASSERT_TRUE(player.tap("Btn_Cancel"));
    player.pass(0.3f);
    server.control("accept");
    // The server is still selected after the failed entry, so the same button is enough once
    // connections are accepted again.
    ASSERT_TRUE(player.tap("Btn_Enter")) << "he is there already: " << player.describe();
    EXPECT_TRUE(player.waitUntil(isInCity)) << player.describe();
}

TEST_F(LoginTest, ThePlayerCanLogOut) {
    createRole();
    // This is the game's own logout, without a word from the phone or the server before it.
    LoginController::getInstance()->sendLogoutMsg();
    goToServers();
    EXPECT_FALSE(isLoggedIn());
}

TEST_F(LoginTest, APaymentArrivesWhileThePlayerIsInTheCity) {
    createRole();
    // The role is held by reference, so the waiting lambda sees the new amount as soon as the
    // model changes. The gold is copied as a number and keeps the old one.
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    const int gold = role.gold;
    server.control("push?command=99003");
    ASSERT_TRUE(player.waitUntil([&] { return role.gold > gold; }));
    EXPECT_EQ(FirstRechargeModel::getInstance()->state, 1);
    // The total starts at zero on a new install, so after one payment it equals the gold that was
    // added.
    EXPECT_EQ(CLocalData::getInstance()->getIntegerForKeyValue(CLocalData::TotalPaid), role.gold - gold);
    // The same command with result 0 reports a failed payment: its message is shown, and the gold
    // paid before stays.
    server.control("push?command=99003", R"({"result":0,"msg":"支付失败"})");
    EXPECT_TRUE(player.waitForWords("支付失败")) << player.describe();
    EXPECT_GT(role.gold, gold);
}

TEST_F(LoginTest, AnUpdateKeepsThePlayerFromTheLogin) {
    // With this result the login screen does appear, but the store is not asked for a login, and
    // its button stays away even after two more seconds.
    phone.updateResult = "4";
    ASSERT_TRUE(player.waitFor("Lab_88")) << player.describe();
    player.pass(2);
    EXPECT_EQ(phone.getLoginCount(), 0);
    EXPECT_FALSE(player.sees("Btn_login_SDK"));
}

TEST_F(LoginTest, TheLoginGoesOnAfterAnotherSceneStoodOverIt) {
    phone.refusesLogin = true;
    ASSERT_TRUE(player.waitFor("Btn_login_SDK")) << player.describe();
    // The refusal is lifted while the other scene covers the login, so the way to the servers is
    // open only if the login carries on once it is uncovered.
    engine::Director::getInstance().pushScene(engine::Scene::create());
    player.pass(0.1f);
    phone.refusesLogin = false;
    engine::Director::getInstance().popScene();
    goToServers();
}

TEST_F(LoginTest, ARefusedRoleLoginCanBeTriedAgain) {
    // The prepared answer serves one request. The second 11000 gets the server's real answer, and
    // as this account has no role yet, that leads to the creation with Btn_go.
    server.control("reply?command=11000", R"({"result":0,"msg":"服务器繁忙"})");
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Enter"));
    ASSERT_TRUE(player.waitForWords("服务器繁忙")) << player.describe();
    ASSERT_TRUE(player.tap("Btn_OK"));
    player.pass(0.2f);
    ASSERT_TRUE(player.tap("Btn_Enter"));
    EXPECT_TRUE(player.waitFor("Btn_go")) << player.describe();
}

TEST_F(LoginTest, TheNoticeBoardOpensWithTheServerList) {
    ASSERT_TRUE(player.waitForWords("欢迎来到这片江湖")) << player.describe();
    goToServers();
    // On the way to the server list the notice has been closed, so the words found after Btn_Board
    // come from a board opened anew.
    EXPECT_FALSE(player.reads("欢迎来到这片江湖"));
    ASSERT_TRUE(player.tap("Btn_Board"));
    EXPECT_TRUE(player.waitForWords("欢迎来到这片江湖")) << player.describe();
}

TEST_F(LoginTest, TheLogoutButtonLeadsToAFreshLoginAtOnce) {
    goToServers();
    // Between the buttons lies the hidden one of the login screen.
    player.tap(engine::Vec2{560, 225});
    player.pass(0.5f);
    EXPECT_EQ(phone.getLoginCount(), 1);
    ASSERT_TRUE(player.tap("Btn_Logout"));
    EXPECT_TRUE(player.sees("Lab_88")) << player.describe();
    goToServers();
    EXPECT_EQ(phone.getLoginCount(), 2);
}

TEST_F(LoginTest, FourteenHoursInTheBackgroundFillTheStamina) {
    createRole();
    tagMainParam& role = MainModel::getInstance()->getMainParam();
    MainModel::getInstance()->setPower(1);
    MainModel::getInstance()->setEnergy(0);
    player.pass(2);
    ASSERT_LT(role.power, 5);
    game.applicationDidEnterBackground();
    // The clock jumps 14 * 3600 = 50400 seconds between the two calls, while no frame runs. The
    // stamina can therefore be filled only from the time that has passed, not by counting frames.
    // The check for less than 5 before it shows that the two seconds played did not fill it.
    engine::Clock::step(14 * 3600);
    game.applicationWillEnterForeground();
    player.pass(2);
    EXPECT_EQ(role.power, role.maxPower);
    EXPECT_EQ(role.energy, role.maxEnergy);
}

TEST_F(LoginTest, EveryRoleStartsWithItsOwnBattleSettings) {
    const CLocalData* local = CLocalData::getInstance();
    const auto getIdentity = [&] { return local->getStringForKeyValue(CLocalData::RoleIdentity); };
    createRole();
    // Both values differ from those of a new role, which are 1 and false. After the logout the
    // same role must find them unchanged.
    local->setIntegerForKeyValue(CLocalData::BattleSpeed, 3);
    local->setBoolForKeyValue(CLocalData::BattleAuto, true);
    phone.logOut();
    ASSERT_TRUE(player.waitUntil([] { return !isLoggedIn(); }));
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Enter"));
    ASSERT_TRUE(player.waitUntil(isLoggedIn)) << player.describe();
    EXPECT_EQ(local->getIntegerForKeyValue(CLocalData::BattleSpeed), 3);
    EXPECT_TRUE(local->getBoolForKeyValue(CLocalData::BattleAuto));

    // Also where the server has begun anew, and gives it the number of a role that is no more.
    const int id = MainModel::getInstance()->getMainParam().id;
    std::string next = getIdentity();
    // The identity ends with the role's number, so the last occurrence is cut off to the end and
    // the following number put there: an ending of 7 becomes 8. The next role created gets that
    // number, and its identity then equals the one already stored.
    next.replace(next.rfind(std::to_string(id)), std::string::npos, std::to_string(id + 1));
    local->setStringForKeyValue(CLocalData::RoleIdentity, next);
    phone.switchAccount(20002);
    ASSERT_TRUE(player.waitUntil([] { return !isLoggedIn(); }));
    createRole();
    EXPECT_EQ(getIdentity(), next);
    // A stored identity that matches is not enough to keep the settings: a role that has just been
    // created starts with speed 1 and without auto, whatever was left on the phone.
    EXPECT_EQ(local->getIntegerForKeyValue(CLocalData::BattleSpeed), 1);
    EXPECT_FALSE(local->getBoolForKeyValue(CLocalData::BattleAuto));
}

TEST_F(LoginTest, TheTutorialsProgressOutlivesALogout) {
    // The table is cut down to a single step, so that exactly one report, command 10100, can be
    // expected.
    auto useTutorial = [] {
        DataManager::getInstance()
            ->getTable("NEWBIEGUIDE.d")
            ->loadText(
                "id,chainState,chainGro,leadGro,rearId,actTpy,actCond,interId,keyPoint,clearInter,canvName\n"
                "1,1,7,3,-1,1,4,10028,0,1,risen\n");
    };
    server.control("tutorial");
    useTutorial();
    goToCreation();
    ASSERT_TRUE(player.tap("Btn_go"));
    ASSERT_TRUE(player.waitFor("lab_tishi"));
    player.pass(1);
    ASSERT_TRUE(player.tap("lab_tishi"));
    ASSERT_TRUE(player.waitUntil(isInCity)) << "the step leads nowhere by itself: " << player.describe();
    ASSERT_TRUE(player.waitUntil([&] { return received(10100) == 1; })) << "no report";

    phone.logOut();
    ASSERT_TRUE(player.waitUntil([] { return !isLoggedIn(); }));
    goToServers();
    // The step is loaded once more before the second entry. If the progress were forgotten, it
    // would be played again and the count of 10100 would rise to 2.
    useTutorial();
    ASSERT_TRUE(player.tap("Btn_Enter"));
    ASSERT_TRUE(player.waitUntil(isInCity)) << player.describe();
    player.pass(1);
    EXPECT_EQ(received(10100), 1);
}

TEST_F(LoginTest, ARefusedStoreLoginLeavesItsButton) {
    phone.refusesLogin = true;
    ASSERT_TRUE(player.waitFor("Btn_login_SDK")) << player.describe();
    // A second is given in which a server list could wrongly appear after the refusal.
    player.pass(1);
    EXPECT_FALSE(player.sees("Btn_Enter"));
    phone.refusesLogin = false;
    ASSERT_TRUE(player.tap("Btn_login_SDK"));
    EXPECT_TRUE(player.waitFor("Button_guanbi")) << player.describe();
}

TEST_F(LoginTest, AnotherServerCanBeChosen) {
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Zone"));
    player.pass(0.5f);
    // The first zone's label stands below the newest one's.
    ASSERT_TRUE(player.reads("001区-010区")) << player.describe();
    ASSERT_TRUE(player.tapWords("001区-010区"));
    player.pass(0.1f);
    ASSERT_TRUE(player.tapWords("001")) << player.describe();
    player.pass(0.1f);
    // The text is UTF-8: three digits of one byte each and one character of three bytes make 6.
    EXPECT_EQ(player.textOf("Lab_ZoneName").substr(0, 6), "001区");
}

TEST_F(LoginTest, AStoreMayConfirmTheLogout) {
    // The phone now answers the game's own logout with a logout message. Taken for a new logout,
    // that message would end the login that has just begun, and the count would be 3 instead of 2.
    phone.confirmsLogout = true;
    createRole();
    LoginController::getInstance()->sendLogoutMsg();
    goToServers();
    EXPECT_EQ(phone.getLoginCount(), 2);
    // A logout of its own is still obeyed.
    phone.logOut();
    goToServers();
    EXPECT_EQ(phone.getLoginCount(), 3);
}

TEST_F(LoginTest, HeroesWithoutAProtagonistAreAskedForAgain) {
    // The data is a number where heroes are expected. It is given out for one request only, so the
    // game's second 10005 gets the real heroes, with the protagonist among them.
    server.control("reply?command=10005", R"({"result":1,"data":5})");
    createRole();
    EXPECT_NE(HeroModel::getInstance()->getMainHero(), nullptr);
    EXPECT_EQ(received(10005), 2);
}

TEST_F(LoginTest, TheCaptionBelowTheServerOpensTheList) {
    goToServers();
    ASSERT_TRUE(player.tapWords("点击选择服务器"));
    // The zone label is part of the selection window, so seeing it within a second shows that the
    // caption works like Btn_Zone.
    EXPECT_TRUE(player.waitForWords("001区-010区", 1)) << player.describe();
}

}  // namespace
