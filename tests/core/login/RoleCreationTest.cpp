// The creation of a role: names from the dice, their width, and the other screens that lead there.
#include "core/JsonRead.h"
#include "core/login/screens/LayerIntro.h"
#include "core/login/screens/LayerRoleSelect.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/PageView.h"
#include "engine/ui/TextBox.h"
#include "support/NewInstall.h"

namespace {

class RoleCreationTest : public NewInstall {
protected:
    /// The server proposes these names.
    void goToNames(const std::string& male, const std::string& female) {
        // Both arguments are pasted in as the inside of a JSON array, so the names come with their
        // quotes and commas. The answer has to be prepared before goToCreation, which brings about
        // the request for it. The key grilNames is spelled as the game reads it.
        server.control("reply?command=11000", R"({"result":1,"hasRole":false,"data":{"boyNames":[)" + male +
                                                  R"(],"grilNames":[)" + female + "]}}");
        goToCreation();
    }

    static engine::TextBox& nameBox() {
        // The cast result is dereferenced unchecked, so this may be called only while the creation
        // screen is up.
        return *dynamic_cast<engine::TextBox*>(findWidget("TextField_name_Edit"));
    }

    /// The dice's next name.
    std::string roll() {
        // A tenth of a second is enough while the list still has names. When it is used up the
        // server is asked first, and the caller has to wait for the name instead.
        player.tap("Btn_roll");
        player.pass(0.1f);
        return nameBox().getString();
    }

    Json::Value lastRequest(int command) {
        // If no such command was sent there is nothing to parse, the value stays null, and so does
        // each field read from it.
        Json::Value body;
        json::parse(server.lastBody(command), body);
        return body;
    }
};

TEST_F(RoleCreationTest, ARoleWhoseAnswerWasLostIsEnteredAtTheNextTry) {
    goToCreation();
    // The server stays silent on this one creation. The role exists all the same, so confirming
    // the timeout leads into the city without another tap on Btn_go.
    server.control("fault?command=98001&way=silent");
    player.tap("Btn_go");
    ASSERT_TRUE(player.waitForWords("消息超时")) << player.describe();
    player.pass(0.2f);
    player.tap("Btn_OK");
    EXPECT_TRUE(player.waitUntil(isInCity)) << player.describe();
}

TEST_F(RoleCreationTest, TheDiceProposeEveryNameAndThenAskForMore) {
    goToNames(R"("甲","乙")", R"("丙","丁","戊")");
    EXPECT_EQ(nameBox().getString(), "甲");
    ASSERT_TRUE(player.tap("Button_female"));
    EXPECT_EQ(nameBox().getString(), "丙");
    EXPECT_EQ(roll(), "丁");
    ASSERT_TRUE(player.tap("Button_female"));
    EXPECT_EQ(nameBox().getString(), "丁") << "she was chosen already";
    // Changing the sex moves on to the next name of that list: 甲 was shown at the start, so 乙
    // follows. That uses up the male list, and the next roll has to ask the server.
    ASSERT_TRUE(player.tap("Button_male"));
    EXPECT_EQ(nameBox().getString(), "乙") << "each list goes on where it was";

    server.control("reply?command=10101", R"({"result":1,"data":{"sex":0,"nameList":["己","庚"]}})");
    player.tap("Btn_roll");
    ASSERT_TRUE(player.waitUntil([] { return nameBox().getString() == "己"; })) << nameBox().getString();
    // Only the chosen sex is asked for, 0 for male. The female list keeps its place, so 戊 is still
    // to come at the end.
    EXPECT_EQ(lastRequest(10101)["sex"], 0);
    EXPECT_EQ(roll(), "庚");
    ASSERT_TRUE(player.tap("Button_female"));
    EXPECT_EQ(nameBox().getString(), "戊");
}

TEST_F(RoleCreationTest, ANameIsAtMostTenLettersWide) {
    goToCreation();
    struct Case {
        const char* name;
        // A Chinese character counts as two letters: 一二三四五 is 10 wide and fits, 一二三四五a is 11 and
        // does not. The names that are too wide must come first, because lastRequest would
        // otherwise still find the name of an earlier request.
        bool fits;
    } cases[] = {{"一二三四五六", false},
                 {"abcdefghijk", false},
                 {"一二三四五a", false},
                 {"一二三四五", true},
                 {"abcdefghij", true}};
    for (auto& c : cases) {
        nameBox().setString(c.name);
        player.pass(0.1f);
        // The refusal keeps a fitting name from creating the role, so the screen stays for the
        // next case. Its words also tell who objected: a name that is too wide is stopped by the
        // game before any request.
        server.control("reply?command=98001", R"({"result":0,"msg":"不行"})");
        ASSERT_TRUE(player.tap("Btn_go"));
        EXPECT_TRUE(player.waitForWords(c.fits ? "不行" : "昵称太长，请重新输入", 3)) << c.name;
        player.tap("Btn_OK");
        player.pass(0.3f);
        EXPECT_EQ(lastRequest(98001)["nickName"], c.fits ? Json::Value(c.name) : Json::Value());
    }
    EXPECT_EQ(lastRequest(98001)["petId"], 41099);
}

TEST_F(RoleCreationTest, ATakenNameCanBeChanged) {
    createRole();
    const std::string taken = roleName();
    phone.switchAccount(20002);
    ASSERT_TRUE(player.waitUntil([] { return !isLoggedIn(); }));
    goToCreation();
    ASSERT_TRUE(player.tap("Button_female"));
    // The name is set after the sex is chosen, since that choice puts a proposed name into the
    // box.
    nameBox().setString(taken);
    ASSERT_TRUE(player.tap("Btn_go"));
    ASSERT_TRUE(player.waitForWords("名字已被使用")) << player.describe();
    player.tap("Btn_OK");
    player.pass(0.3f);
    nameBox().setString("新名字");
    ASSERT_TRUE(player.tap("Btn_go"));
    ASSERT_TRUE(player.waitUntil(isInCity)) << player.describe();
    EXPECT_EQ(roleName(), "新名字");
}

TEST_F(RoleCreationTest, ALostConnectionDoesNotEndIt) {
    goToCreation();
    // The connection is gone before the request is made, so the game has to connect again by
    // itself and still deliver the creation. The longer wait leaves time for that.
    dropConnection();
    ASSERT_TRUE(player.tap("Btn_go"));
    EXPECT_TRUE(player.waitUntil(isInCity, 15)) << player.describe();
}

TEST_F(RoleCreationTest, AfterTheFilmComesTheCreation) {
    auto* scene = engine::Scene::create();
    // The layer stands alone in its scene and nothing is tapped, so it has to move on to the
    // creation by itself.
    scene->addChild(LayerIntro::create());
    engine::Director::getInstance().replaceScene(scene);
    EXPECT_TRUE(player.waitFor("Btn_go", 2)) << player.describe();
}

TEST_F(RoleCreationTest, BoxesButtonsAndPagesChooseTheSameHero) {
    auto* scene = engine::Scene::create();
    scene->addChild(LayerRoleSelect::create());
    engine::Director::getInstance().replaceScene(scene);
    player.pass(0.5f);
    // Four digits describe the screen: male box, female box, brightness of the female button, and
    // page. He is "1000" and she "0111"; any mixture means that the controls disagree.
    auto chosen = [] {
        auto isOn = [](const char* box) {
            return dynamic_cast<engine::CheckBox*>(findWidget(box))->isSelected();
        };
        auto* pages = dynamic_cast<engine::PageView*>(findWidget("UIRoleSel_Pgv_Role"));
        return std::to_string(isOn("UIRoleSel_Chk_Male")) + std::to_string(isOn("UIRoleSel_Chk_Female")) +
               std::to_string(findWidget("UIRoleSel_Btn_Role_Female")->isBright()) +
               std::to_string(pages->getCurrentPage());
    };
    EXPECT_EQ(chosen(), "1000");
    // The female box is tapped twice on purpose: a second tap must not switch it off and leave
    // nobody chosen.
    for (const char* thing : {"UIRoleSel_Chk_Female", "UIRoleSel_Chk_Female", "UIRoleSel_Btn_Role_Female"}) {
        ASSERT_TRUE(player.tap(thing));
        player.pass(0.5f);
        EXPECT_EQ(chosen(), "0111") << thing;
    }
    ASSERT_TRUE(player.tap("UIRoleSel_Btn_Role_Male"));
    player.pass(0.5f);
    EXPECT_EQ(chosen(), "1000");
    // A quick drag of 200 to the left turns from page 0 to page 1, and the boxes and the button
    // must follow.
    player.drag({700, 400}, {500, 400}, 0.1f);
    player.pass(0.5f);
    EXPECT_EQ(chosen(), "0111");
}

}  // namespace
