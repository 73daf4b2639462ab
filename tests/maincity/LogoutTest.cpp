// Nothing of one player reaches the next on the same device.
#include <cxxabi.h>
#include <dlfcn.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "core/MainModel.h"
#include "engine/scene/Director.h"
#include "engine/system/Settings.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "lineup/formation/FormationModel.h"
#include "maincity/mail/MailModel.h"
#include "maincity/ranking/RankTopModel.h"
#include "maincity/sign/LayerSignModel.h"
#include "maincity/tasks/MainTaskModel.h"
#include "shop/market/SHOP_TYPE.h"
#include "shop/market/ShopModel.h"
#include "social/friends/FriendModel.h"
#include "support/InCity.h"
#include "support/quoted.h"
#include "ui/Screens.h"

namespace {

/// What the login has made anew, and what knows no player.
const std::set<std::string> kOfNoPlayer = {
    "Singleton<LoginModel>::mInstance", "Singleton<SDKComponent>::mInstance",
    "Singleton<SoundUtils>::mInstance", "Singleton<UpgradeController>::mInstance"};

/// The classes whose one object lives now. The game's library names them all, so that none can be forgotten here.
std::set<std::string> findLivingSingletons() {
    Dl_info library;
    // Finds the file that holds lorvel_main. If that fails, the odd entry makes the later
    // comparison fail and gives the reason.
    if (!dladdr(dlsym(RTLD_DEFAULT, "lorvel_main"), &library)) return {"no library"};
    // Lists the names of the exported symbols that the library itself defines, one to a line. The
    // command goes through a shell, hence the quoted path.
    const std::string command =
        "llvm-nm-16 -D --defined-only --format=just-symbols " + quoted(library.dli_fname);
    const std::unique_ptr<FILE, int (*)(FILE*)> symbols(popen(command.c_str(), "r"), pclose);
    std::set<std::string> living;
    char line[4096];
    while (std::fgets(line, sizeof line, symbols.get())) {
        std::string symbol(line, std::strcspn(line, "\n"));
        // A static member mInstance is spelt like this in the Itanium ABI: _ZN opens a nested
        // name, 9 is the length of the last part, E closes it. For example,
        // _ZN9SingletonI10LoginModelE9mInstanceE is Singleton<LoginModel>::mInstance.
        if (!symbol.starts_with("_ZN") || !symbol.ends_with("9mInstanceE")) continue;
        // dlsym() gives the address of the static pointer, not of the object, so it is read once
        // more; null means that no object lives now.
        if (!*static_cast<void**>(dlsym(RTLD_DEFAULT, symbol.c_str()))) continue;
        // The demangled name is allocated with malloc() and has to be given back with free().
        const std::unique_ptr<char, void (*)(void*)> name(
            abi::__cxa_demangle(symbol.c_str(), nullptr, nullptr, nullptr), std::free);
        living.insert(name.get());
    }
    return living;
}

// Lets one player leave traces, brings him to the login in a different way in each test, and logs
// in another. Each test begins with startAsTheFirst() and hands over to expectAFreshSecond(),
// which first looks at the silent login screen and then compares the second player's models with
// his account on the server.
class LogoutTest : public InCity {
protected:
    // Each trace has its check later: the low power in getPowerFullTime(), the letter in the
    // number of mails, the private message in the chat's dot, the stored camp flag in the dot of
    // btn_duiwu.
    void startAsTheFirst() {
        start({"set?power=1", "post?title=Secret&goods=11001,5"});
        control("push?command=20002",
                R"({"result":1,"data":{"msgList":[{"characterId":5,"msgtype":3,"msgstr":"psst"}]}})");
        engine::Settings::setInt("isopencamp", 1);
        phone().userId = 10002;  // from the next login on
    }

    void expectAFreshSecond() {
        expect("Button_guanbi");
        const size_t sent = server().receivedCommands().size();
        // Thirty seconds let running timers fire, and two skipped days bring due whatever hangs on
        // the clock.
        pass(30);
        skipTime(2 * 24 * 3600);
        EXPECT_EQ(server().receivedCommands().size(), sent) << "no timer of his is left to ask for something";
        // Nor has a screen, on its way out, brought a model back to life.
        EXPECT_EQ(findLivingSingletons(), kOfNoPlayer);

        // The second role must exist on the server before the button below logs him in.
        server().control("role?kind=fresh&user=10002");
        tap("Button_guanbi");
        tap("Btn_Enter");
        expectText("atl_dengji", "1");
        pass(1);
        const Json::Value role = server().ask("read?user=10002");
        EXPECT_EQ(MainModel::getInstance()->getMainParam().gold, role["record"]["gold"].asInt());
        EXPECT_EQ(MainModel::getInstance()->getMainParam().bangpaiId, 0);
        // The first player started with a power of 1; a time left here would be his.
        EXPECT_EQ(MainModel::getInstance()->getPowerFullTime(), 0);
        EXPECT_EQ(HeroModel::getInstance()->getHeroList().size(), role["heroes"].size());
        EXPECT_EQ(ToolModel::getInstance()->getToolList().size(), role["items"].size());
        // Compares two models with each other, so that the line-up cannot hold heroes of the first
        // player beside the second's.
        EXPECT_EQ(FormationModel::getInstance()->getHeroOnFieldCount(),
                  HeroModel::getInstance()->getOnBattleHero().size());
        // The fresh role has two letters of his own; the one titled Secret would come on top.
        EXPECT_EQ(MailModel::getInstance()->getMails().size(), 2u);
        EXPECT_EQ(LayerSignModel::getInstance()->getStep(), 0);
        EXPECT_FALSE(MainTaskModel::getInstance()->hasActivedTask(TASK_ACHIEVEMENT));
        // The second player has not opened these windows yet, so whatever stood in the lists would
        // be the first one's.
        EXPECT_TRUE(RankTopModel::getInstance()->getRankTopData(RANK_LEVEL).empty());
        EXPECT_TRUE(ShopModel::getInstance()->getShopItems().empty());
        EXPECT_TRUE(FriendModel::getInstance()->getFriends().empty());
        for (const char* dot : {"btn_liaotian/chat_flg", "btn_duiwu/dian"})
            EXPECT_FALSE(sees(dot)) << dot;
    }
};

TEST_F(LogoutTest, AfterAVisitToEveryModule) {
    startAsTheFirst();
    // Each screen gets half a second for its answers, so that the models are not just created but
    // filled before the logout.
    for (auto enter : {Screens::enterAllHero,
                       Screens::enterFormation,
                       Screens::enterTactics,
                       Screens::enterStarSign,
                       Screens::enterStarCamp,
                       Screens::enterCampaign,
                       Screens::enterActivity,
                       Screens::enterBoss,
                       Screens::enterBackpack,
                       Screens::enterArtifact,
                       Screens::enterRefinery,
                       Screens::enterShop,
                       Screens::enterTakeCard,
                       Screens::enterLimitTimeHero,
                       Screens::enterFriends,
                       Screens::enterMyGroup,
                       Screens::enterPvp,
                       Screens::enterRob,
                       Screens::enterTower,
                       Screens::enterMaze,
                       Screens::enterOperateAct,
                       Screens::enterNewAreaActivity,
                       Screens::enterMarvellousActive,
                       Screens::enterLove,
                       Screens::enterRankTop}) {
        enter();
        pass(0.5f);
        backToCity();
    }
    for (auto show : {Screens::showTasks, Screens::showMail, Screens::showSign, Screens::showChat,
                      Screens::showFirstRecharge}) {
        // The running scene is asked for anew in each round, as the way back to the city may have
        // replaced it.
        show(engine::Director::getInstance().getRunningScene());
        pass(0.5f);
        backToCity();
    }
    // The voluntary way out, through the profile; the other tests are thrown out by the server.
    tap("btn_playerInfo");
    tap("Btn_BackLogin");
    tap("Btn_OK");
    expectAFreshSecond();
}

TEST_F(LogoutTest, WhenKickedFromThreeScenesDeep) {
    startAsTheFirst();
    // Nothing is popped here, so shop, leaderboard and recharge lie on top of the city when the
    // kick comes.
    Screens::pushShop(SHOP_ZAHUO);
    pass(0.5f);
    Screens::pushRankTop(RANK_POWER);
    expect("Pnl_Data");
    Screens::pushVip(VipPanel::Recharge);
    pass(0.5f);
    // The kick: its message has the button that leads to the login.
    control("push?command=905");
    tap("Btn_OK");
    expectAFreshSecond();
}

TEST_F(LogoutTest, WhenAnotherSceneComesInTheFrameInWhichAKickIsConfirmed) {
    startAsTheFirst();
    control("push?command=905");
    // Press and release are separate so that the new scene can be posted between them. It then
    // arrives together with the change to the login that the release sets off, and must not
    // survive it.
    press("Btn_OK");
    engine::Director::getInstance().getScheduler().post([] { Screens::pushVip(VipPanel::Recharge); });
    release();
    expectAFreshSecond();
}

TEST_F(LogoutTest, WhenKickedWithEveryPushedScreenOpen) {
    startAsTheFirst();
    // There is no way back between the pushes, so all fourteen screens are open at once. The plus
    // turns the two lambdas into plain function pointers, since the elements of the list must
    // share one type.
    for (auto push :
         {Screens::pushHeroFate, Screens::pushTalent, Screens::pushTactics, Screens::pushStarSign,
          Screens::pushCampaign, Screens::pushActivity, Screens::pushRefinery, Screens::pushTakeCard,
          Screens::pushRob, Screens::pushTower, Screens::pushMaze, Screens::pushLove,
          +[] { Screens::pushHero(0); }, +[] { Screens::pushFormation(FORMATION_TRAIL); }}) {
        push();
        pass(0.5f);
    }
    control("push?command=905");
    tap("Btn_OK");
    expectAFreshSecond();
    // The last push had set the mode of the trail, which must not be left to the next player.
    EXPECT_EQ(FormationModel::getInstance()->getFormationMode(), FORMATION_CITY);
}

}  // namespace
