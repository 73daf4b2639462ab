// The panels of the game's own accounts, on the demo's account service. No button of the game opens the first
// of them: the test shows it, and goes on by hand.
#include <cstdlib>
#include <set>

#include "Utils/MD5/MD5Checksum.h"
#include "core/CLocalData.h"
#include "core/GameSettings.h"
#include "core/JsonRead.h"
#include "core/login/LoginModel.h"
#include "core/login/screens/LayerLogin.h"
#include "engine/ui/TextBox.h"
#include "support/NewInstall.h"

namespace {

std::string hash(const std::string& text) {
    return MD5Checksum::GetMD5OfString(text);
}

class AccountPanelsTest : public NewInstall {
protected:
    void openLogin() {
        phone.refusesLogin = true;
        ASSERT_TRUE(player.waitFor("Btn_login_SDK")) << player.describe();
        player.pass(0.1f);
        showPanel("Panel_denglu");
    }

    static LayerLogin& screen() {
        return *dynamic_cast<LayerLogin*>(findWidget("Panel_denglu")->getParent()->getParent());
    }

    static void showPanel(const std::string& name) { screen().showPanel(findWidget(name)); }

    /// Each box is named after its field.
    void fill(const std::string& field, const std::string& text) {
        auto* box = dynamic_cast<engine::TextBox*>(player.find(field + "_Edit"));
        ASSERT_TRUE(box) << field << " in " << player.describe();
        box->setString("");
        ASSERT_TRUE(player.tap(field + "_Edit"));
        player.type(text);
        EXPECT_EQ(box->getString(), text);
    }

    void expectBox(const std::string& words) {
        EXPECT_TRUE(player.waitForWords(words, 3)) << words << " in " << player.describe();
        player.tap("Btn_OK");
        player.pass(0.3f);
    }

    /// An accepted account leads to the server selection, which covers the panels. This leads back to them.
    void leaveServers() {
        ASSERT_TRUE(player.waitFor("Button_guanbi")) << player.describe();
        engine::Node* servers = screen().getChildByName("LAYER_LOGIN_ROLE");
        ASSERT_TRUE(servers);
        servers->removeFromParent();
    }

    void signUp(const std::string& name, const std::string& password) {
        ASSERT_TRUE(player.tap("Button_FastReg"));
        fill("TF_RegName", name);
        fill("TF_RegPwd", password);
        fill("TF_RegSurePwd", password);
        ASSERT_TRUE(player.tap("Button_RegAndLogin"));
        leaveServers();
    }

    /// What the account service was asked last under this address.
    Json::Value asked(const std::string& path) {
        Json::Value body;
        for (const Json::Value& request : server.requests())
            if (request["path"].asString() == "/userver/game/" + path)
                json::parse(request["body"].asString().substr(5), body);
        return body;
    }

    const std::string key = GameSettings::getInstance().accountSigningKey;
};

TEST_F(AccountPanelsTest, EveryMistakeIsToldAndNothingIsSent) {
    openLogin();
    ASSERT_TRUE(player.tap("Button_FastReg"));
    struct Case {
        const char *name, *password, *again, *told;
    } cases[] = {
        {"", "", "", "帐号不能为空!"},
        {"ab-c12", "", "", "用户名包含非法字符!"},
        {"英雄英雄英雄", "", "", "用户名包含非法字符!"},
        {"abcde", "", "", "帐号最少6个字符!"},
        {"abcdefghijklmnop", "", "", "帐号不能超过15个字符!"},
        {"ab_c12", "", "", "密码不能为空!"},
        {"ab_c12", "pass word", "", "密码只有由字母/下划线/数字组成!"},
        {"ab_c12", "12345", "", "密码最少6个字符!"},
        {"abcdefghijklmno", "1234567890123456", "", "密码不能超过15个字符!"},
        {"abcdefghijklmno", "123456", "123457", "两次输入密码不一致!"},
    };
    for (auto& c : cases) {
        fill("TF_RegName", c.name);
        fill("TF_RegPwd", c.password);
        fill("TF_RegSurePwd", c.again);
        ASSERT_TRUE(player.tap("Button_RegAndLogin"));
        expectBox(c.told);
    }
    EXPECT_TRUE(asked("regUser").isNull());
}

TEST_F(AccountPanelsTest, ANewAccountLogsInAndCanChangeItsPassword) {
    openLogin();
    signUp("hero_01", "first1");
    EXPECT_GT(LoginModel::getInstance()->getUserId(), 0);
    EXPECT_FALSE(LoginController::getInstance()->getIsLogoutState());
    const std::string device = LoginController::getInstance()->getIdentify(), first = hash("hero_01first1");
    Json::Value body = asked("regUser");
    EXPECT_EQ(body["password"], first);
    EXPECT_EQ(body["userID"], 0);
    EXPECT_EQ(body["sign"],
              hash("appID=1channelID=1001idfa=" + device + "password=" + first + "username=hero_01" + key));

    ASSERT_TRUE(player.tap("Button_RegAndLogin"));
    expectBox("帐号已存在");

    ASSERT_TRUE(player.tap("Button_RegBack"));
    ASSERT_TRUE(player.tap("Button_ModPwd"));
    fill("TF_ModName", "hero_01");
    fill("TF_ModNewPwd", "second2");
    fill("TF_ModSureNewPwd", "second2");
    fill("TF_ModOldPwd", "wrong99");
    ASSERT_TRUE(player.tap("Button_Modify"));
    expectBox("原密码不正确!");
    fill("TF_ModOldPwd", "first1");
    ASSERT_TRUE(player.tap("Button_Modify"));
    leaveServers();
    const std::string second = hash("hero_01second2");
    body = asked("changePwd");
    EXPECT_EQ(body["sign"], hash("appID=1channelID=1001newPassword=" + second + "password=" + first +
                                 "username=hero_01" + key));
    ASSERT_TRUE(player.tap("Button_ModBack"));
    EXPECT_EQ(dynamic_cast<engine::TextBox*>(player.find("TF_LoginPwd_Edit"))->getString(), "second2");
}

TEST_F(AccountPanelsTest, AGuestIsKnownUntilHeTakesAName) {
    const CLocalData* local = CLocalData::getInstance();
    auto stored = [&] { return local->getStringForKeyValue(CLocalData::GuestIdentity); };
    openLogin();
    server.control("fail?count=3");
    ASSERT_TRUE(player.tap("Button_TryPlay"));
    expectBox("网络链接错误");
    EXPECT_EQ(stored(), "") << "kept only once it has been accepted";

    ASSERT_TRUE(player.tap("Button_TryPlay"));
    leaveServers();
    const std::string guest = stored();
    Json::Value body = asked("regTasteUser");
    EXPECT_FALSE(guest.empty());
    EXPECT_EQ(body["idfa"], guest);
    EXPECT_EQ(body["sign"], hash("appID=1channelID=1001idfa=" + guest + key));

    ASSERT_TRUE(player.tap("Button_TryPlay"));
    leaveServers();
    const std::string userId = std::to_string(LoginModel::getInstance()->getUserId());
    body = asked("login");
    EXPECT_EQ(body["idfa"], guest);
    EXPECT_EQ(body["sign"], hash("appID=1channelID=1001userID=" + userId + key));

    // The notice of a guest's login offers him a name.
    showPanel("Panel_youkedenglutips");
    ASSERT_TRUE(player.tap("Label_TipsActTry"));
    fill("TF_ActName", "hero_02");
    fill("TF_ActPwd", "secret");
    ASSERT_TRUE(player.tap("Button_Act"));
    expectBox("帐号激活成功!");
    EXPECT_EQ(stored(), "");
    body = asked("activeUser");
    EXPECT_EQ(body["userID"], std::stoi(userId));
    EXPECT_EQ(body["sign"], hash("appID=1channelID=1001password=" + hash("hero_02secret") +
                                 "userID=" + userId + "username=hero_02" + key));
}

TEST_F(AccountPanelsTest, GuestsWhoComeInTheSameSecondAreDifferentOnes) {
    std::set<std::string> guests;
    for (int device = 0; device < 5; ++device) {
        srand48(1);  // as every device does that stored something in this second
        guests.insert(LoginController::getInstance()->getTryGameIdentify());
    }
    EXPECT_GT(guests.size(), 1u);
}

TEST_F(AccountPanelsTest, ANoticeCountsDownAndLetsThePlayerIn) {
    openLogin();
    signUp("hero_03", "secret");

    showPanel("Panel_zhanghaodenglutips");
    screen().downTime(1);
    EXPECT_EQ(player.textOf("Label_CntDown"), "he***3登陆中....1S");
    ASSERT_TRUE(player.tap("Label_TipsSwitch"));
    EXPECT_TRUE(player.sees("Button_Login"));
    screen().downTime(1);  // nothing to count down

    showPanel("Panel_zhanghaodenglutips");
    screen().downTime(1);
    screen().downTime(1);
    player.pass(0.1f);
    EXPECT_TRUE(player.sees("Btn_Enter")) << player.describe();
}

}  // namespace
