// The guild's models and the plain text of players, without a screen.

#include <gtest/gtest.h>

#include "core/JsonRead.h"
#include "core/LocalTimer.h"
#include "core/net/Requests.h"
#include "social/guild/MyGroupModel.h"
#include "social/guild/list/JoinGroupModel.h"
#include "support/DemoServer.h"
#include "support/Possessions.h"
#include "ui/text/PlainText.h"

namespace {

struct GuildModel : Possessions {
    DemoServer server;  // for its tables and their key

    static MyGroupModel& model() { return *MyGroupModel::getInstance(); }
    static void load(const Json::Value& members, const Json::Value& guild = {}) {
        model().updateGroupInfoFromSvr(
            jsonObject({{"bangPai", jsonObject({{"member", members}, {"bangpai", guild}})}}));
    }
};

TEST_F(GuildModel, OrdersMembersByPresencePostContributionLevelAndLogin) {
    const struct {
        bool online;
        int post, contribution, level, login;
    } inOrder[] = {{true, 4, 0, 1, 0},   {true, 3, 0, 1, 0},  {false, 1, 0, 1, 1},  {false, 2, 0, 1, 1},
                   {false, 3, 90, 1, 1}, {false, 3, 5, 9, 1}, {false, 3, 5, 8, 70}, {false, 3, 5, 8, 60}};
    Json::Value members;
    for (int id = std::size(inOrder) - 1; id >= 0; --id) {
        const auto& [online, post, contribution, level, login] = inOrder[id];
        members.append(jsonObject({{"id", id},
                                   {"onlineflag", online},
                                   {"position", post},
                                   {"giftTotal", contribution},
                                   {"level", level},
                                   {"lastLoginTime", login}}));
    }
    load(members);
    std::string ids;
    for (const PlayerInfo& member : model().getAllPlayerInfo())
        ids += std::to_string(member.id);
    EXPECT_EQ(ids, "01234567");
}

TEST_F(GuildModel, TellsHowLongAgoAMemberWasThere) {
    constexpr int kNow = 1800000000;
    LocalTimer::getInstance()->startTimer(kNow);
    const std::pair<int, const char*> cases[] = {
        {-30, "0分钟前"}, {59, "0分钟前"}, {3599, "59分钟前"}, {3600, "1小时前"}, {86400, "1天前"}};
    for (auto [ago, text] : cases) {
        const int64_t login = kNow - ago;
        load(jsonArray(std::vector{jsonObject({{"id", 7}, {"lastLoginTime", login}})}));
        EXPECT_EQ(model().getLastLoginTimeDes(7), text);
    }
}

TEST_F(GuildModel, PutsAnEventsArgumentsBetweenItsPieces) {
    constexpr int kExpelled = 4;
    const std::pair<const char*, const char*> cases[] = {
        {"甲|乙", "8cf06a::甲|被|8cf06a::乙|逐出了帮派"},
        {"甲", "8cf06a::甲|被|8cf06a::|逐出了帮派"},
        {"a/nb|ff0000::c|丙|丁", "8cf06a::a／nb|被|8cf06a::ff0000：：c|逐出了帮派丙"}};
    for (auto [content, text] : cases)
        EXPECT_EQ(MyGroupModel::formatEventByType(content, kExpelled), text);
    EXPECT_EQ(MyGroupModel::formatEventByType("甲", 999), "");
}

TEST_F(GuildModel, LoadsTheRowOfABuildingsNewLevel) {
    load({}, jsonObject({{"level", 1}, {"storeLvl", 1}}));
    for (BuildType kind : {kBuildMain, kBuildShop, kBuildActivity}) {
        EXPECT_FALSE(model().getBuildInfoByID(kind)->isAtTopLevel());
        model().updateBuildInfoByType(jsonObject({{"level", 10}}), kind, kGuildBuilding);
        EXPECT_TRUE(model().getBuildInfoByID(kind)->isAtTopLevel());
    }
    EXPECT_EQ(model().getBuildInfoByID(kBuildActivity)->reset, 7);
    EXPECT_EQ(model().getMyGroupInfo().level, 10);
}

TEST_F(GuildModel, CountsPagesAndNamesTheFirstObstacleToAnApplication) {
    JoinGroupModel& list = *JoinGroupModel::getInstance();
    for (auto [total, pages] : {std::pair{-1, 0}, {0, 0}, {4, 1}, {5, 2}, {INT_MAX, 536870912}}) {
        list.parseGroupFindData(jsonObject({{"totalNum", total}}));
        EXPECT_EQ(list.getPageCount(), pages);
    }
    GROUP_INFO guild;
    guild.needLvl = 20;
    guild.curNum = guild.maxNum = 30;
    EXPECT_EQ(list.whyNotApply(guild, 19), "帮派成员已满");
    guild.curNum = 29;
    EXPECT_EQ(list.whyNotApply(guild, 19), "等级未达到要求");
    EXPECT_EQ(list.whyNotApply(guild, 20), "");
    list.parseApplyJoinGroupData(jsonObject({{"applyList", jsonArray(std::vector{1, 2, 3, 4, 5})}}));
    EXPECT_EQ(list.whyNotApply(guild, 19), "最多同时申请5个帮派");
}

TEST_F(GuildModel, PlainTextIsOneShortLineOfWhatTheFontCanShow) {
    const std::pair<std::string, const char*> cases[] = {{"你好 %s", "你好 %s"},
                                                         {"a\r\nb\tc", "a  b c"},
                                                         {std::string("a\0b", 3), "a b"},
                                                         {"好\xe5\xa5", "好"},
                                                         {"é😀", "é?"},
                                                         {"一二三四五六七", "一二三四五…"},
                                                         {"一二三四五六", "一二三四五六"}};
    for (auto& [written, shown] : cases)
        EXPECT_EQ(plainText(written, 6), shown);
}

}  // namespace
