// A new player's first hour, by touch alone: the tutorial, the campaign up to the last gate, and each module once
// as its gate opens. The server is asked how he stands, but gives him nothing that he hasn't earned.
#include "Utils/Format.h"
#include "engine/base/Clock.h"
#include "player/AffectionSteps.h"
#include "player/ArenaSteps.h"
#include "player/CardDrawSteps.h"
#include "player/Sight.h"
#include "player/StarSteps.h"
#include "player/TowerSteps.h"
#include "player/TutorialPlayer.h"

namespace {

// Appears when a battle's result can be tapped away, so battles here are played until it shows.
constexpr char kTapToGoOn[] = "img_dianjipingmu";

/// Taps a battle's result away, and a new level's celebration after it.
void leaveResult(Tour& tour) {
    // Not every battle brings a new level, so a missing celebration is no failure. The short pass
    // gives it time to appear before sees looks for it.
    tour.tapEmptySpace();
    tour.pass(0.2f);
    if (!tour.sees("UILevelup")) return;
    tour.pass(1);
    tour.tapEmptySpace();
}

// Carries one player's campaign from visit to visit: the next stage, the defeats so far and the
// loading time to leave out. campaignTo repeats openStage and fight until the server reports the
// wanted level. It keeps a reference to the Tour, which must outlive it.
class Newcomer {
public:
    explicit Newcomer(Tour& tour) : mTour(tour) {}

    /// From the city through stage after stage, and back.
    void campaignTo(int wanted) {
        // A deed may already have raised him this far; then he stays where he is and no stage is
        // played.
        if (level() >= wanted) return;
        mTour.enterBuilding(BUILDING_CAMPAIGN);
        while (level() < wanted) {
            openStage();
            // A win moves on by one, and from a chapter's fifth stage to the next chapter: 101004
            // becomes 101005, then 101005 + 996 = 102001. A defeat leaves mStage alone, so the
            // same stage is tried again. Defeats add up over the whole run, and the third one
            // throws.
            if (fight())
                mStage += mStage % 1000 < kStagesOfAChapter ? 1 : 1000 - kStagesOfAChapter + 1;
            else if (++mDefeats > kMostDefeats)
                throw Tour::Failure(format("he is too weak for the stage %d", mStage));
        }
        // He may be on the map or on a chapter's page by now, and only the page needs Btn_Back
        // first.
        awaitCampaign();
        if (mTour.sees("Lab_Barrier_Name")) mTour.tap("Btn_Back");
        mTour.backToCity();
    }

    double getMinutesPlayed() const { return (engine::Clock::seconds() - mBegun - mOverlongLoading) / 60; }

private:
    static constexpr int kMostDefeats = 2;  // by bad luck
    static constexpr double kLoadingSeconds = 5;
    static constexpr int kStagesOfAChapter = 5;  // without the hard ones

    // Asked afresh on every call, because deeds in the modules can raise it as well as battles.
    int level() { return mTour.server().ask("read")["brief"]["level"].asInt(); }

    /// Its map, or a chapter's page.
    void awaitCampaign() {
        mTour.expectThat("the campaign is open", [this] {
            return mTour.sees("ScrollView_Control") || mTour.sees("Lab_Barrier_Name");
        });
        mTour.pass(0.6f);  // it comes to rest
    }

    void openStage() {
        const std::string card = format("Barrier_%d", mStage);
        awaitCampaign();
        // The card is found only on its own chapter's page; otherwise he goes by the map. For
        // 102001, 102001 / 1000 = 102 and 102 % 100 = 2, which gives Chapter_10002.
        if (sight::findAll(card).empty()) {
            if (mTour.sees("Lab_Barrier_Name")) mTour.tap("Btn_Back");
            mTour.tapOver(format("Chapter_%d", 10000 + mStage / 1000 % 100));
        }
        mTour.tap(card);
        mTour.tap("Btn_Fight");
    }

    /// From the line-up; true when he wins.
    bool fight() {
        mTour.expect("Btn_Challenge");
        mTour.pass(0.4f);  // the line-up is deaf while it slides in
        mTour.tap("Btn_Challenge");
        // The escape button marks the battle's start, so the time until it shows is loading. A
        // load of 20 seconds adds 15 to mOverlongLoading and one of 3 adds -2, so each battle is
        // charged five seconds either way.
        const double asked = engine::Clock::seconds();
        mTour.fightUntil("btn_taopao");
        // Pictures load in real time, while the game's clock runs on: a busy machine mustn't count against him.
        mOverlongLoading += engine::Clock::seconds() - asked - kLoadingSeconds;
        if (mTour.sees("btn_jiasu1")) mTour.tap("btn_jiasu1");
        // The server is asked only when the button is in sight, and below level 5 the button is
        // left alone.
        if (mTour.sees("btn_jiasu2") && level() >= 5) mTour.tap("btn_jiasu2");
        mTour.fightUntil(kTapToGoOn);
        // Has to be read before leaveResult taps the result away.
        const bool won = mTour.sees("AniCountingStars");
        leaveResult(mTour);
        return won;
    }

    Tour& mTour;
    int mStage = 101002;  // the tutorial has won the first
    int mDefeats = 0;
    // The clock starts with the object, so creating the role before it isn't counted, but the
    // tutorial after it is.
    double mBegun = engine::Clock::seconds();
    double mOverlongLoading = 0;
};

/// Taps a claim's goods away.
void takeRewards(Tour& tour) {
    tour.expect("PopRewardContinue");
    tour.tapEmptySpace();
    // A popup still closing could take the next tap.
    tour.expectNo("PopRewardContinue");
}

void openHero(Tour& tour, const std::string& name) {
    tour.tap("btn_yingxiong");
    tour.expect("SV_yingxiong");
    tour.pass(1);  // the cards arrive
    tour.tap(name);
}

// --- One deed in each module, from the city or from where the module's lesson has left him.

void fillLineUp(Tour& tour) {
    // Three places are filled already, so these two cards bring the count to 5/5.
    tour.tap("btn_zhenxing");
    tour.pass(0.5f);
    for (const char* card : {"Card_41003", "Card_41001"}) {
        tour.scrollTo("ScrollView_HeroList", card);
        tour.tap(card);
    }
    tour.expectText("Lab_Hero_Count", "5/5");
}

void readMail(Tour& tour) {
    tour.tap("btn_youjian");
    tour.expect("欢迎来到江湖");
    tour.tap("Button_yijianlingqu");
    takeRewards(tour);
}

void signIn(Tour& tour) {
    tour.tap("btn_qiandao");
    tour.tap("icon9");  // today, the tenth
    tour.expectText("sign_count", "1");
}

void claimWelfare(Tour& tour) {
    tour.tap("btn_fulidating");
    tour.tap("Btn_Get@累计登录1天");
    takeRewards(tour);
}

void claimCarnival(Tour& tour) {
    tour.tap("btn_kuanghuan");
    tour.tap("Btn_Label2");
    // The task asks for the second stage of chapter one, the first that campaignTo plays.
    tour.tap("Btn_Get@通关第一章第2关");
    takeRewards(tour);
}

void claimTask(Tour& tour) {
    tour.tap("btn_renwu");
    tour.tap("Task_101");
    takeRewards(tour);
}

void openChest(Tour& tour) {
    tour.tap("btn_beibao");
    tour.scrollTo("List_tool", "Tool_13002");
    tour.tap("Tool_13002");
    tour.tap("Btn_use");
    tour.expectNo("Tool_13002");
}

void armProtagonist(Tour& tour) {
    openHero(tour, "燕北归");
    // The slot is tapped twice: empty, it offers a weapon to wear; filled, it leads to the
    // strengthening. The old level is read before that tap, since the check waits for a text that
    // differs from it.
    tour.tap("Image_wuqi/Button_kuang");
    tour.tap("Btn_Wear");
    tour.expectNo("Btn_Wear");
    tour.tap("Image_wuqi/Button_kuang");
    const std::string before = tour.textOf("Lab_Lv_Pre");
    tour.tap("Btn_QH_1");
    tour.expectThat("the weapon is stronger", [&] { return tour.textOf("Lab_Lv_Pre") != before; });
}

void openMarketBox(Tour& tour) {
    tour.enterBuilding(BUILDING_MARKET);
    // Makes sure that the draw is free before it is made, as he has been given no money for it.
    tour.expect("Img_Free");
    tour.tap("Btn_Once");
    tour.expect("Pnl_Once/Lab_Item1");
}

void drawLimitedHero(Tour& tour) {
    tour.tap("btn_xianshishenjiang");
    tour.expect("Img_Free");
    tour.tap("Btn_one");
    watchCards(tour, "imgCard");
}

void readPrivileges(Tour& tour) {
    tour.tap("btn_chongzhianniu");
    tour.expect("Label_vipExpNum");
}

void askFriend(Tour& tour) {
    tour.tap("btn_haoyou");
    tour.tap("添加好友");
    tour.tap("Panel_add/Button_add");
    tour.expect("好友申请发送成功");
}

void readChat(Tour& tour) {
    tour.tap("btn_liaotian");
    tour.expect(": ");
}

void readRanking(Tour& tour) {
    tour.tap("btn_paihang");
    tour.expect("Pnl_Data#2");
}

void lightStar(Tour& tour) {
    openStarSign(tour);
    // Seeing 3 first shows that it is the tap which brings 2.
    tour.expectText("freeCount", "免费次数：3");
    tour.tap("Button_zhanxing");
    tour.expectText("freeCount", "免费次数：2");
}

void giveGift(Tour& tour) {
    affection::visit(tour);
    tour.tap("Btn_gift");
    tour.tap("Gift_14001/Btn_give");
    tour.expect("Lab_value");
}

void readTalents(Tour& tour) {
    tour.tap("btn_zhenxing");
    tour.tap("Btn_Edit_Skill");
    tour.expectText("Label_jinengming", "横扫千军");
}

void bindFate(Tour& tour) {
    openHero(tour, "燕北归");
    tour.tap("Button_yuanfen");
    tour.tap("Hero_41005");
    tour.tap("Button_jieyuan");
    tour.expect("Button_jiechuyuanfen");
}

void advanceHero(Tour& tour) {
    openHero(tour, "花木兰");
    tour.tap("Panel_yingxionganniu/Button_juexing");
    tour.tap("Button_tupo");
    tour.expectText("Label_mingzi2", "花木兰·良");
}

void sweepStage(Tour& tour) {
    tour.enterBuilding(BUILDING_CAMPAIGN);
    tour.pass(1);
    tour.tapOver("Chapter_10001");
    // Sweeping opens with a three-star win, so this relies on campaignTo having won 101002 that
    // well.
    tour.tap("Barrier_101002");
    tour.tap("Btn_Sweep1");
    tour.expect("Btn_Continue");
}

void duel(Tour& tour) {
    // The lesson brings him to the arena, and after its last line he goes on alone. The duel costs
    // one of ten energy.
    TutorialPlayer(tour).followUntil("取而代之");
    tour.tap("Button_fight");
    duels::fight(tour);
    tour.expectText("Label_energy_1", "9/10");
}

void walkMaze(Tour& tour) {
    TutorialPlayer(tour).followUntil("行动力");
    // The talk that follows the lesson has to be tapped away before he can take a step, which
    // costs one of 20.
    tour.expect("Img_talkBg");
    tour.tap("Img_talkBg");
    tour.tap("Pnl_go");
    tour.expect("19/20");
}

void raidDungeon(Tour& tour) {
    tour.enterBuilding(BUILDING_DUNGEONS);
    tour.tap("Activity_1");
    tour.tap("Btn_Enter");
    tour.tap("Difficulty_1/Btn_Frame");
    tour.pass(1);  // the heroes take their places
    tour.tap("Btn_Challenge");
    tour.fightUntil(kTapToGoOn);
    leaveResult(tour);
    tour.expectText("Activity_1/Lab_Times", "1/2");
}

void plunder(Tour& tour) {
    // The way leads through the task list, where the button in Task_112 takes him to the
    // plundering.
    tour.tap("btn_renwu");
    tour.scrollTo("ScrollView_gundong", "Task_112");
    tour.tap("Task_112/Button_qianwang");
    tour.tap("Tool_12111");
    tour.tap("Chip_16013");
    tour.tap("Btn_Rob");
    duels::fight(tour);
}

void climbTower(Tour& tour) {
    TutorialPlayer(tour).followUntil("一层比一层");
    tour.tap("Btn_Enter_Tower");
    tour.tap("Target_1");
    tower::fight(tour);
    tour.expectText("Lab_Max_Floor", "1");
}

void fightBoss(Tour& tour) {
    tour.enterBuilding(BUILDING_WORLD_BOSS);
    tour.tap("Pnl_BOSS1");
    // The button is also on the page he is leaving. Without this wait, fightUntil would be met at
    // once, before the battle has begun.
    tour.expectNo("Btn_Inspire");
    tour.fightUntil("Btn_Inspire");
    tour.expect("Pnl_Reflush");  // he has to rest
}

void joinGuild(Tour& tour) {
    TutorialPlayer(tour).followUntil("开宗立派");
    tour.tap("Btn_Apply");
    tour.expect("Btn_Cancel");
}

void melt(Tour& tour) {
    tour.enterBuilding(BUILDING_REFINERY);
    tour.tap("BaGua0");
    tour.tap("Button_Refining");
    tour.expectNo("LuMateril");
}

void passTrial(Tour& tour) {
    tower::enterTrial(tour);
    tour.tap("Target_1");
    tour.tap("OpNode_1/Btn_Op_Challenge");
    tower::fight(tour);
    tour.expect("Btn_Buff_Card");
}

void drillRow(Tour& tour) {
    tour.tap("btn_duiwu");
    tour.tap("Button_zhenfa");
    // Kept from before the drill, as the last check only looks for a change.
    const std::string before = tour.textOf("Lab_Front_Level");
    tour.tap("Btn_Auto");
    tour.tap("Btn_Str");
    tour.expectThat("the row has risen", [&] { return tour.textOf("Lab_Front_Level") != before; });
}

void setStone(Tour& tour) {
    openStarCamps(tour);
    tour.tap("Button_Jewel");
    tour.tap("Panel_Hero_1/Button_Hero");
    tour.tap("Button_Buy");
    tour.tap("Stone_1/Button_Buy");
    tour.expect("Stone_1/Image_Setting");
}

void wakeArtifact(Tour& tour) {
    tour.tap("btn_duiwu");
    tour.tap("Button_shenqi");
    tour.tap("Btn_Activation");
    tour.expect("Pnl_Attribute1/Lab_Count");
}

// One stop of the tour: the level to reach first, the name for its picture, and the deed, which
// finds him in the city and may leave him anywhere that backToCity can leave.
struct Visit {
    int level;
    const char* name;
    void (*deed)(Tour&);
};

/// Where a level brings a lesson, that module comes first; a deed that may bring the next level comes last.
constexpr Visit kVisits[] = {
    {2, "line-up", fillLineUp},      {2, "mail", readMail},
    {2, "sign-in", signIn},          {2, "welfare", claimWelfare},
    {2, "smithy", armProtagonist},   {2, "market", openMarketBox},
    {2, "limited", drawLimitedHero}, {2, "vip", readPrivileges},
    {2, "friends", askFriend},       {2, "chat", readChat},
    {2, "ranking", readRanking},     {2, "star-sign", lightStar},
    {3, "affection", giveGift},      {3, "talents", readTalents},
    {3, "carnival", claimCarnival},  {4, "fate", bindFate},
    {4, "heroes", advanceHero},      {4, "tasks", claimTask},
    {4, "sweep", sweepStage},        {5, "arena", duel},
    {5, "backpack", openChest},      {6, "maze", walkMaze},
    {6, "dungeon", raidDungeon},     {7, "plunder", plunder},
    {8, "tower", climbTower},        {9, "boss", fightBoss},
    {10, "guild", joinGuild},        {11, "refinery", melt},
    {12, "trial", passTrial},        {13, "tactics", drillRow},
    {14, "star-camp", setStone},     {15, "artifact", wakeArtifact},
};

}  // namespace

LONG_TOUR(firstHour, toTheLastGate) {
    TutorialPlayer tutorial(*this);
    tutorial.createRole();
    Newcomer newcomer(*this);
    tutorial.followUntil(TutorialPlayer::kLastLine);
    backToCity();

    for (const Visit& visit : kVisits) {
        // campaignTo only climbs, so the rows have to go by rising level: a level 5 row placed
        // after level 9 would be played at 9 or above. The picture takes the row's level, as in
        // level-5-arena, even if he has risen past it.
        newcomer.campaignTo(visit.level);
        visit.deed(*this);
        picture(format("level-%d-%s", visit.level, visit.name), 1);
        backToCity();
    }
    const double minutes = newcomer.getMinutesPlayed();
    // Too slow a climb fails the tour even when every deed has worked.
    if (minutes > 60) throw Failure(format("it has taken him %.0f minutes", minutes));
}
