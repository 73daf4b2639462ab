// How far the player comes in the campaign, what he may fight there, and sweeps that show their results one
// by one.
#include "campaign/BarrierModel.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "campaign/ICampaignView.h"
#include "campaign/dungeon/ActivityController.h"
#include "campaign/dungeon/ActivityModel.h"
#include "core/MainModel.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "shop/vip/VipModel.h"
#include "support/Possessions.h"

namespace {

/// Chapter 1 has three normal barriers and two hard ones, chapter 2 two normal ones.
class CampaignTest : public Possessions, public IChapterMap {
protected:
    // The order of the calls matters here. The tables go in before initLocalData() reads them, and
    // setCurChapter() needs the chapters. The observer is added last, so the model's events during
    // the setup don't reach the tests.
    CampaignTest() {
        engine::Clock::takeByHand(1700000000);
        // Chapter 1 wants 4, 8 and 12 stars for its three boxes. The box test stops at 3 stars and
        // then reaches exactly 4.
        load("CHAPTER.d",
             "id,name,raids,starNum1,reward1,starNum2,reward2,starNum3,reward3\n"
             "10001,初出茅庐,101001|101002|101003|101004|101005,4,\"11002,50|10011,5\",8,,12,\n"
             "10002,龙宫夜宴,102001|102002,2,,4,,6,\n");
        load("CHAPTERSHOW.d", "id,location\n1,\"10001,1,620,330|10009\"\n2,\"10002,1,400,300\"\n");
        // Some rows are awkward on purpose: 101001 comes twice, the hard barrier 101005 costs
        // nothing, and the days of the last three are a full mask, -1 and a short mask. The tests
        // count on cost and time, for example 6 stamina and 10 battles a day for 101001, but 3 a
        // day for 101002.
        load("BARRIER.d",
             "id,name,type,level,enterLv,cost,time,rewardShow,openday\n101001,村口,0,1,1,6,10,7|10011,\n"
             "101002,竹林,0,1,15,6,3,,\n101003,狼嚎谷,0,1,1,6,10,,\n101004,夜,0,2,1,12,3,,\n101005,洞,0,2,1,"
             "0,3,,\n"
             "102001,渡口,0,1,1,6,10,,\n102002,龙宫,0,1,1,6,10,,\n101001,重复,0,2,1,1,1,,\n"
             "300001,金矿,2,1,1,8,1,,0100001\n300002,银矿,2,1,1,9,1,,-1\n300003,铜矿,2,1,1,9,1,,10\n");
        // 300009 has no row in BARRIER.d and 9 none in ALLITEM.d, so both have to drop out of what
        // the activity shows.
        load("ACTIVITY_SHOW.d",
             "id,type,fightId,monsterShow,rewardShow\n7,3,300002|300001|300009|300003,10011|9,10011\n");
        load("ALLITEM.d", "id,resId,itemQua,itemName\n10011,5,2,酒\n10010,6,1,券\n");
        load("SYSTEM.d", "id,value\n10010,2\n10070,20|50\n10071,20|50|100\n10106,3\n");
        load("VIP.d", "id,barrier,sweep,activity\n0,1,0,2\n1,1,0,2\n2,2,1,3\n3,2,1,3\n4,3,1,5\n");
        controller->initLocalData();
        controller->setCurChapter(10001);
        // Level 14 is one short of the 15 that 101002 asks for, which lets the refusal test reach
        // the message about the level.
        HeroModel::getInstance()->initData(readJson(R"([{"id":1,"type":1,"level":14}])"));
        MainModel::getInstance()->setPower(100);
        model->addObserver(this);
    }
    // The clock taken by hand serves the whole process, so it must run again before other tests
    // start.
    ~CampaignTest() override { engine::Clock::letRun(); }

    // Goes the way of a real login reply, through the controller, and replaces whatever record was
    // there before.
    void loadRecord(const std::string& fightRecord) {
        answer(controller, 14001, "{\"fightRecord\":" + fightRecord + "}");
    }

    /// "10001 101002" and every open barrier with its stars.
    std::string progress() {
        tagFightRecordChapterStory record;
        model->getFightRecordData(record);
        std::string text = std::to_string(record.curChapter) + " " + std::to_string(record.curBarrier) + ":";
        // The remainder shortens the ids for the expected texts: 101001 becomes 1001 and 102001
        // becomes 2001.
        for (auto& [chapter, barriers] : record.barriers)
            for (auto& [id, barrier] : barriers)
                text += " " + std::to_string(id % 100000) + "*" + std::to_string(barrier.star);
        return text + (model->isFinished() ? " finished" : "");
    }

    // The base class gets the event first, since takeEvents() needs it too. The payloads are
    // copied, so that a test can look at them after the call that sent them. Of a sweep just the
    // number of settlements is kept.
    void updateSelf(void* param) override {
        Possessions::updateSelf(param);
        const auto& event = eventOf(param);
        if (event.id == CM_SWEEP_RESULT)
            results.push_back(event.data.as<std::vector<tagSweepSettlement>>()->size());
        if (event.id == CM_BARRIER_LIST) list = *event.data.as<tagUI_BARRIER_LIST_PARAM>();
        if (event.id == CM_CHAPTER_STORY) story = *event.data.as<tagUI_CHAPTER_STORY_PARAM>();
        if (event.id == CM_BARRIER_INFO) barrier = *event.data.as<tagUI_BARRIER_INFO_PARAM>();
    }
    // Both callbacks of the map write to the same vector. A number such as 1 and an id such as
    // 10002 can't be mistaken for each other.
    void switch2Chapter(int number, CHAPTER_NODE_POS) override { jumps.push_back(number); }
    void onChapterSelected(int chapterId) override { jumps.push_back(chapterId); }

    // Moves the clock first and then runs one frame, so the timers of that frame see the new time.
    void step(double seconds) {
        engine::Clock::step(seconds);
        engine::Director::getInstance().frame(false);
    }

    ChapterController* controller = ChapterController::getInstance();
    // A plain pointer to the singleton: a test that destroys the model must fetch it again before
    // using it.
    ChapterModel* model = ChapterModel::getInstance();
    std::vector<size_t> results;
    std::vector<int> jumps;
    tagUI_BARRIER_LIST_PARAM list;
    tagUI_CHAPTER_STORY_PARAM story;
    tagUI_BARRIER_INFO_PARAM barrier;
};

TEST_F(CampaignTest, ReadsItsTables) {
    BarrierModel* barriers = BarrierModel::getInstance();
    EXPECT_EQ(barriers->getBarrierStoryById(101001)->name, "村口") << "the first row of an id stays";
    EXPECT_EQ(model->getChapterPos(10002).x, 3338);
    EXPECT_EQ(model->getBarrierCountWithLv(10001, BARRIER_HARD), 2);
    // The order counts within one difficulty: 101003 is the third normal barrier, while 101005 is
    // fifth in the chapter but second among the hard ones.
    EXPECT_EQ(model->getBarrierLogicOrder(101003), 3);
    EXPECT_EQ(model->getBarrierLogicOrder(101005), 2);
    EXPECT_EQ(ActivityModel::getInstance()->getPowerCost(300002), 9)
        << "a cell without days doesn't end the reading";
    // They come in the order of the activity's own list, 300002, 300001, 300003, and 300009 is
    // left out because no barrier row exists for it.
    std::vector<tagBarrierInfo*> activity;
    ActivityModel::getInstance()->getActivityBarrierByActivityId(7, activity);
    ASSERT_EQ(activity.size(), 3u);
    EXPECT_EQ(activity[0]->openday.to_ulong(), 0u);
    // The text 0100001 is read as binary digits, 32 + 1 = 33. In the same way 10 gives 2 below,
    // and -1 gives no day at all.
    EXPECT_EQ(activity[1]->openday.to_ulong(), 33u);
    EXPECT_EQ(activity[2]->openday.to_ulong(), 2u) << "the zeros in front may be missing";
    // So far the fixture listens to ChapterModel, but the details of a barrier are expected from
    // this model.
    BarrierModel::getInstance()->addObserver(this);
    controller->onBarrierSelected(101001);
    EXPECT_EQ(barrier.label, "1-1 村口");
    // The row lists 7 and 10011 as drops. 7 is no known item and disappears; 10011 comes with its
    // resId 5 and quality 2.
    EXPECT_EQ(barrier.drops, (std::map<int, std::array<int, 2>>{{10011, {5, 2}}}));
}

TEST_F(CampaignTest, TheServersRecordOpensWhatFollowsFromIt) {
    // A barrier with stars opens its successor with 0 stars. The last normal one, 101003, opens
    // both 101004 and 102001, and the current place moves to the new chapter. Barriers the record
    // leaves out aren't filled in, and the last hard one, 101005, opens nothing.
    struct Case {
        const char* record;
        const char* progress;
    } cases[] = {
        {"{}", "10001 101001: 1001*0"},
        {"[]", "10001 101001: 1001*0"},
        {R"({"10001":{"rewards":[],"gkrecord":[{"id":101001,"star":2}]}})", "10001 101002: 1001*2 1002*0"},
        {R"({"10001":{"gkrecord":[{"id":101001,"star":2},{"id":101002,"star":0}]}})",
         "10001 101002: 1001*2 1002*0"},
        {R"({"10001":{"gkrecord":[{"id":101003,"star":1}]}})", "10002 102001: 1003*1 1004*0 2001*0"},
        {R"({"10001":{"gkrecord":[{"id":101005,"star":1}]},"10002":{"gkrecord":[{"id":102001,"star":3}]},"0":{}})",
         "10002 102002: 1005*1 2001*3 2002*0"},
    };
    // One model takes all the records in turn. Each must replace the last: the 1003*1 of the fifth
    // case is gone in the sixth.
    for (auto& c : cases) {
        loadRecord(c.record);
        EXPECT_EQ(progress(), c.progress) << c.record;
    }
}

TEST_F(CampaignTest, VictoriesOpenTheHardPartAndTheNextChapterTogether) {
    loadRecord("{}");
    // The cases build on each other, so their order can't be changed. Without stars nothing
    // happens, a worse result keeps the better stars, and a win at a barrier that isn't open
    // leaves no trace. newLevel turns true when 101003 opens the hard part and stays so until the
    // player looks at it.
    struct Case {
        int barrier, stars;
        const char* progress;
        bool newLevel;
    } cases[] = {
        {101001, 0, "10001 101001: 1001*0", false},
        {101001, 3, "10001 101002: 1001*3 1002*0", false},
        {101001, 1, "10001 101002: 1001*3 1002*0", false},
        {101003, 3, "10001 101002: 1001*3 1002*0", false},  // not open yet
        {101002, 1, "10001 101003: 1001*3 1002*1 1003*0", false},
        {101003, 2, "10002 102001: 1001*3 1002*1 1003*2 1004*0 2001*0", true},
        {101004, 2, "10002 102001: 1001*3 1002*1 1003*2 1004*2 1005*0 2001*0", true},
        {102001, 1, "10002 102002: 1001*3 1002*1 1003*2 1004*2 1005*0 2001*1 2002*0", true},
        {102002, 1, "10002 102002: 1001*3 1002*1 1003*2 1004*2 1005*0 2001*1 2002*1", true},
    };
    for (auto& c : cases) {
        model->updateFightRecordFromBarrier(c.barrier, c.stars, 1);
        EXPECT_EQ(progress(), c.progress) << c.barrier;
        EXPECT_EQ(model->getChapterNewLv(10001), c.newLevel) << c.barrier;
    }
    // Of the three battles at 101001 the one without stars doesn't count, so 10 - 2 = 8 are left.
    EXPECT_EQ(model->getBarrierLeftTimes(101001), 8);
    EXPECT_TRUE(controller->onBarrierLevelSelected(BARRIER_HARD));
    EXPECT_FALSE(model->getChapterNewLv(10001)) << "now he has seen it";
}

TEST_F(CampaignTest, TheLastChapterEndsTheStory) {
    load("CHAPTER.d", "id,raids\n10001,101001|101002|101003|101004|101005\n");
    // Both models have read the old tables, so they go before initLocalData() reads the chapter
    // that now stands alone. The pointer of the fixture is renewed with them. This fixture isn't
    // registered with the new model, so the test asks it directly through progress().
    BarrierModel::destroyInstance();
    ChapterModel::destroyInstance();
    model = ChapterModel::getInstance();
    controller->initLocalData();
    loadRecord(R"({"10001":{"gkrecord":[{"id":101003,"star":0}]}})");
    model->updateFightRecordFromBarrier(101003, 3, 1);
    EXPECT_EQ(progress(), "10001 101004: 1003*3 1004*0 finished");
}

TEST_F(CampaignTest, RefusesABattleWithTheReason) {
    // 9 of the 10 battles at 101001 are used up, which leaves room for one but not for two.
    loadRecord(R"({"10001":{"gkrecord":[{"id":101001,"star":1,"daycount":9},{"id":101002,"star":0}]}})");
    // msg starts as "?" to tell a text that was left alone from one that was emptied. With
    // recordOnly just the progress is judged, so 101002 passes although the level is too low. The
    // last case has exactly the 6 stamina that one battle costs.
    struct Case {
        int chapter, barrier, times, power;
        bool recordOnly;
        int allowed;
        const char* msg;
    } cases[] = {
        {10002, 102001, 1, 100, false, 0, "无效的战斗记录"},
        {10001, 101003, 1, 100, true, 0, "前面关卡未完成"},
        {10001, 101002, 1, 100, true, 1, "?"},
        {10001, 101002, 1, 100, false, 0, "等级达15级开放"},
        {10001, 101001, 1, 5, false, 0, "?"},  // the offer to buy stamina says enough
        {10001, 101001, 2, 100, false, 0, "当日挑战次数已达上限"},
        {10001, 101001, 1, 6, false, 1, ""},
    };
    for (auto& c : cases) {
        MainModel::getInstance()->setPower(c.power);
        std::string msg = "?";
        EXPECT_EQ(model->isBarrierAllowed(c.chapter, c.barrier, c.times, msg, c.recordOnly), c.allowed);
        EXPECT_EQ(msg, c.msg);
    }
}

TEST_F(CampaignTest, ABarrierIsChosenForThePlayer) {
    // After a battle at 101001 the choice moves on to the barrier it opened, 101002, which is also
    // revealed. Coming from JUMP_FROM_SOURCE, the player stays at the barrier asked for. 101002
    // has no stars yet, so a battle there leads nowhere else, and -1 as destination means the
    // newest open one.
    struct Case {
        int destination;
        CHAPTER_JUMP_TYPE from;
        int select, reveal;
    } cases[] = {
        {-1, JUMP_FROM_BATTLE, 101002, -1},
        {101001, JUMP_FROM_BATTLE, 101002, 101002},
        {101001, JUMP_FROM_SOURCE, 101001, -1},
        {101002, JUMP_FROM_BATTLE, 101002, -1},
    };
    loadRecord(R"({"10001":{"gkrecord":[{"id":101001,"star":1}]}})");
    for (auto& c : cases) {
        controller->setDstBarrier(c.destination);
        model->setJumpType(c.from);
        ASSERT_TRUE(controller->handleChapterDetail());
        ASSERT_TRUE(controller->onBarrierLevelSelected(BARRIER_NORMAL));
        EXPECT_EQ(list.select, c.select);
        EXPECT_EQ(list.reveal, c.reveal);
        EXPECT_EQ(list.barriers.size(), 3u);
    }
    // No normal barrier but the first has been won, so the hard part is still closed.
    EXPECT_FALSE(controller->onBarrierLevelSelected(BARRIER_HARD));

    // From here on the test itself is the map. Without a destination the player is taken to
    // chapter number 1; with one, chapter 10002 is selected by its id, though the record hasn't
    // opened it.
    controller->setChapterView(this);
    controller->handlePveData();
    controller->setDstChapter(10002);
    controller->setDstBarrier(102001);
    controller->handlePveData();
    EXPECT_EQ(jumps, (std::vector<int>{1, 10002}));
}

TEST_F(CampaignTest, StarBoxesWaitAlsoInChaptersOpenedSinceTheLogin) {
    loadRecord("{}");
    EXPECT_FALSE(model->isGetStarReward(10001, 1));
    model->updateFightRecordFromBarrier(101001, 3, 1);
    model->updateChapterStoryState();
    EXPECT_FALSE(story.boxReady[10001]);
    // 3 + 1 stars reach the 4 that the first box asks for.
    model->updateFightRecordFromBarrier(101002, 1, 1);
    model->updateChapterStoryState();
    EXPECT_TRUE(story.boxReady[10001]);

    // Empties the list, so that the checks below see just what the replies cause.
    takeEvents();
    controller->handleStarReward(1);
    controller->onRecvMessage(14004, R"({"result":1,"data":{"zhangjieId":10002,"changeInfo":{"gold":7}}})");
    EXPECT_TRUE(takeEvents().empty()) << "another chapter's";
    controller->onRecvMessage(14004, R"({"result":1,"data":{"zhangjieId":10001,"changeInfo":{"coin":9}}})");
    EXPECT_EQ(takeEvents(), (std::vector<int>{CM_STAR_REWARDED, CM_STAR_REWARD, CM_CHAPTER_STORY}));
    // The first box is taken, and the second would need 8 stars where the player has 4.
    EXPECT_FALSE(story.boxReady[10001]);
    // The 7 comes from the reply about chapter 10002: it sent no event here, yet its change of
    // resources was merged.
    EXPECT_EQ(MainModel::getInstance()->getMainParam().gold, 7) << "what a reply leaves out stays";
}

TEST_F(CampaignTest, SweepsAreBoundByStaminaTimesAndTickets) {
    loadRecord(R"({"10001":{"gkrecord":[{"id":101001,"star":3},{"id":101002,"star":3,"daycount":3},
                                        {"id":101005,"star":3,"daycount":1}]}})");
    // Three tickets, one less than the four sweeps that the stamina of the first case would pay
    // for.
    ToolModel::getInstance()->updateToolJsonData(
        readJson(R"([{"id":5,"templateId":10010,"stack":3,"stat":"I"}])"));
    // result is the number of sweeps or a code that says what is lacking; count is what stamina
    // and the daily times allow of the wish. In the first case 25 stamina at 6 each cuts 10 down
    // to 4, and 3 tickets don't suffice for that. At 101002 all 3 battles are used, but lacking
    // stamina is told first. 101005 has 3 - 1 = 2 left and needs no stamina.
    struct Case {
        int barrier, power, times, result, count;
        const char* msg;
    } cases[] = {
        {101001, 25, 10, SWEEP_NO_TICKETS, 4, ""},
        {101001, 25, 2, 2, 2, ""},
        {101001, 25, 0, 0, 0, ""},
        {101002, 6, 0, SWEEP_NO_TIMES, 0, "当日挑战次数已达上限"},
        {101002, 5, 1, SWEEP_NO_POWER, 0, "体力不足"},
        {101002, 6, 1, SWEEP_NO_TIMES, 0, "当日挑战次数已达上限"},
        {101005, 0, 10, 2, 2, ""},  // it costs no stamina
    };
    for (auto& c : cases) {
        MainModel::getInstance()->setPower(c.power);
        controller->onBarrierSelected(c.barrier);
        std::string msg;
        int count = 0;
        EXPECT_EQ(controller->handlePreStartSweep(c.times, msg, count), c.result) << c.barrier;
        EXPECT_EQ(count, c.count) << c.barrier;
        EXPECT_EQ(msg, c.msg) << c.barrier;
    }
}

// The list holds four settlements while times says 3, so the last one must not be shown. The power
// fits three sweeps at 6: 100 - 18 = 82.
constexpr const char* kThreeSweeps = R"({"result":1,"data":{"times":3,"power":82,"cleanUpItemList":[
    {"coin":5,"exp":6,"itemlist":{"10011":2}},{"coin":5},{"coin":5},{"coin":5}],
    "itemList":[{"id":9,"templateId":10011,"stack":2,"amount":2,"stat":"I"}]}})";

TEST_F(CampaignTest, SweepResultsComeOneByOne) {
    loadRecord(R"({"10001":{"gkrecord":[{"id":101001,"star":1}]}})");
    controller->onBarrierSelected(101001);
    std::string msg;
    ASSERT_TRUE(controller->handleStartSweep(3, msg, 0));
    step(0);
    controller->onRecvMessage(14005, kThreeSweeps);
    EXPECT_TRUE(model->getSweepState().sweeping);
    // Times and items are booked as soon as the reply is in, 10 - 3 = 7, although no result has
    // been shown yet.
    EXPECT_EQ(model->getBarrierLeftTimes(101001), 7);
    EXPECT_EQ(ToolModel::getInstance()->searchNumByTemplateId(10011), 2);
    // Five seconds in small frames leave room for one result after the other; a single long frame
    // wouldn't show that they come apart.
    for (int i = 0; i < 50; ++i)
        step(0.1);
    // The sizes grow because each event carries all the settlements so far, not just the newest.
    EXPECT_EQ(results, (std::vector<size_t>{1, 2, 3}));
    EXPECT_FALSE(model->getSweepState().sweeping);
}

TEST_F(CampaignTest, ALogoutEndsTheSweep) {
    loadRecord(R"({"10001":{"gkrecord":[{"id":101001,"star":1}]}})");
    controller->onBarrierSelected(101001);
    std::string msg;
    ASSERT_TRUE(controller->handleStartSweep(3, msg, 0));
    controller->onRecvMessage(14005, kThreeSweeps);
    // The logout comes between the reply and the first result. From here on model points to a
    // destroyed object and must not be used.
    DataCollection::clearData();
    for (int i = 0; i < 5; ++i)
        step(1);
    EXPECT_TRUE(results.empty());
    // exists() asks without creating; getInstance() would make a new model and hide a timer that
    // did the same.
    EXPECT_FALSE(ChapterModel::exists());
}

TEST_F(CampaignTest, ResetsCostMoreEachTime) {
    // With one reset already bought, the next costs the second price of 20|50|100.
    loadRecord(R"({"10001":{"gkrecord":[{"id":101002,"star":1,"daycount":3,"buycount":1}]}})");
    controller->onBarrierSelected(101002);
    MainModel::getInstance()->setGold(60, true);
    // Returns the gold that would remain, 60 - 50 = 10. A negative result further down is what the
    // player lacks: 10 - 100 = -90.
    EXPECT_EQ(controller->handlePreResetBarrier(), 10);
    controller->onRecvMessage(14008, R"({"result":1,"data":{"gold":10,"guankaId":101002}})");
    EXPECT_EQ(model->getBarrierLeftTimes(101002), 3);
    EXPECT_EQ(controller->handlePreResetBarrier(), -90);
    // A third reset is on record now, one past the end of the price list.
    model->updateBarrierResetCount(101002);
    EXPECT_EQ(BarrierModel::getInstance()->getBarrierResetCost(101002), 100) << "the last price goes on";
}

TEST_F(CampaignTest, AHigherVipLevelMayResetMore) {
    // next is the first higher level that allows more resets, not simply the next one: level 3
    // allows 2 like level 2, so 2 leads to 4. At the top the level itself and its own count come
    // back.
    struct Case {
        int vip, next, count;
    } cases[] = {{1, 2, 2}, {2, 4, 3}, {4, 4, 3}};
    for (auto& c : cases) {
        // Every case starts with a fresh VipModel, so nothing kept from the level before can
        // answer.
        VipModel::destroyInstance();
        MainModel::getInstance()->setVipLv(c.vip);
        int count = 0;
        EXPECT_EQ(model->getNextValidVip(count), c.next);
        EXPECT_EQ(count, c.count);
    }
    // The first row whose sweep column is 1.
    EXPECT_EQ(model->getVipLvBySweepFunc(), 2);
}

TEST_F(CampaignTest, ActivitiesAreFoughtBoughtAndSwept) {
    ActivityController* activities = ActivityController::getInstance();
    ActivityModel* activity = ActivityModel::getInstance();
    activity->addObserver(this);
    takeEvents();
    EXPECT_EQ(activities->handleActivityChallenge(7, 300001), 0)
        << "the server hasn't said how many are left";
    // One attempt is left and one was bought. The prices 20|50 and the limit of 2 purchases for
    // the lowest VIP levels are judged by that below.
    activities->onRecvMessage(14007, R"({"result":1,"data":{"guankaList":[{"id":7,"saleTimes":1,
        "useableTimes":1,"totalTimes":2,"gkList":[{"id":300001,"star":2},{"id":300002,"star":0}]}]}})");
    EXPECT_TRUE(activity->isActivityBarrierPassed(7, 300001));
    EXPECT_FALSE(activity->isActivityBarrierPassed(7, 300002));
    EXPECT_EQ(activities->handleActivityChallenge(7, 300001), 0);
    EXPECT_EQ(activities->handleActivityChallenge(7, 101001), ACTIVITY_NO_BARRIER);

    // The sweep uses up the one attempt, and its reply sets the stamina to 7, one less than 300001
    // costs. Now both are lacking, which shows what is checked first.
    activities->onRecvMessage(14063, R"({"result":1,"data":{"guankaId":7,"power":7,
        "itemList":[{"id":9,"templateId":10011,"stack":2,"amount":2,"stat":"I"}]}})");
    EXPECT_EQ(ToolModel::getInstance()->searchNumByTemplateId(10011), 2);
    EXPECT_EQ(activities->handleActivityChallenge(7, 300001), ACTIVITY_NO_POWER) << "asked for first";
    MainModel::getInstance()->setPower(8);
    EXPECT_EQ(activities->handleActivityChallenge(7, 300001), ACTIVITY_NO_TIMES);

    // One purchase was made, so the second price of 20|50 applies, and 2 - 1 = 1 purchase is left.
    EXPECT_EQ(activity->getBuyActivityCost(7), 50);
    EXPECT_EQ(activity->getCurVipLeftTimes(7), 1);
    activities->onRecvMessage(14060, R"({"result":1,"data":{"guankaId":7,"gold":3}})");
    EXPECT_EQ(MainModel::getInstance()->getMainParam().gold, 3);
    EXPECT_EQ(activity->getBuyActivityCost(7), 50) << "the last price goes on";
    EXPECT_EQ(activity->getCurVipLeftTimes(7), 0);
    EXPECT_EQ(activities->handleActivityChallenge(7, 300001), 0);
    EXPECT_EQ(takeEvents(), (std::vector<int>{CM_ACTIVITY_LIST, CM_ACTIVITY_STATE, CM_ACTIVITY_SWEPT,
                                              CM_ACTIVITY_STATE, CM_ACTIVITY_BOUGHT}));

    // The sweep takes one off the smallest int. Signed overflow is undefined, and a wrap to a huge
    // positive number would let the player fight.
    activities->onRecvMessage(14007,
                              R"({"result":1,"data":{"guankaList":[{"id":7,"useableTimes":-2147483648}]}})");
    activities->onRecvMessage(14063, R"({"result":1,"data":{"guankaId":7}})");
    EXPECT_EQ(activities->handleActivityChallenge(7, 300001), ACTIVITY_NO_TIMES)
        << "the least stays the least";

    // The entry put in beforehand shows whether the list was touched: it survives while no barrier
    // is chosen and is replaced afterwards.
    std::vector<std::pair<int, std::string>> enemies{{1, "?"}};
    activity->getActivityHeroList(enemies);
    EXPECT_EQ(enemies[0].first, 1) << "none was chosen";
    activity->setCurActivityBarrierId(7, 300001);
    activity->getActivityHeroList(enemies);
    // Of the shown 10011|9 just the first has an item row to take a name from.
    EXPECT_EQ(enemies, (std::vector<std::pair<int, std::string>>{{10011, "酒"}}));
}

}  // namespace
