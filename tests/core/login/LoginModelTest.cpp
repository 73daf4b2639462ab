// Which server the player finds preselected.
#include "core/login/LoginModel.h"

#include <gtest/gtest.h>

#include "core/CLocalData.h"
#include "support/DemoFiles.h"

namespace {

class LoginModelTest : public testing::Test {
protected:
    // The model is a singleton too: without this the next test would begin with the list and the
    // default server of the last one.
    ~LoginModelTest() override { LoginModel::destroyInstance(); }

    /// Servers with the ids 1, 2, 3 … of these states.
    void setList(const std::vector<int>& states) {
        std::vector<tagServerParam> list;
        for (int state : states) {
            tagServerParam& server = list.emplace_back();
            // The entry is in the list already when its size is read, so the numbers start at 1.
            server.index = static_cast<int>(list.size());
            server.id = std::to_string(server.index);
            server.status = state;
        }
        model->updateServerZoneList(&list);
    }

    DemoFiles files;
    LoginModel* model = LoginModel::getInstance();
};

TEST_F(LoginModelTest, TheServerUsedLastThenANewOneThenAnOpenOne) {
    // The remembered id wins if it is in the list, even with state 0. Otherwise state 2 goes
    // first, and the later server wins: with 1, 2, 2, 3 that is id 3, although id 4 follows it.
    // With 3, 1, 0 there is no 2, and id 2 is the last whose state is not 0. If all are 0, the
    // last one is taken.
    struct Case {
        std::vector<int> states;
        const char *last, *chosen;
    } cases[] = {
        {{1, 2, 2, 3}, "1", "1"}, {{1, 2, 2, 3}, "9", "3"}, {{1, 2, 2, 3}, "", "3"},
        {{3, 1, 0}, "", "2"},     {{0, 0}, "", "2"},        {{0, 0}, "1", "1"},
    };
    for (auto& c : cases) {
        CLocalData::getInstance()->setStringForKeyValue(CLocalData::LastServer, c.last);
        setList(c.states);
        ASSERT_TRUE(model->getDefaultServer());
        EXPECT_EQ(model->getDefaultServer()->id, c.chosen) << c.last;
    }
    // An empty list must also clear the default that the previous list left behind.
    setList({});
    EXPECT_FALSE(model->getDefaultServer());
}

TEST_F(LoginModelTest, AZoneHoldsTenServers) {
    setList(std::vector<int>(25, 3));
    // Zones count from 1, and zone n begins at server (n - 1) * 10 + 1. The count limits what is
    // taken from there: zone 2 with 3 gives 11 to 13, zone 3 has only 21 to 25 left. A zone past
    // the end, zone 0 or a count of 0 gives an empty list.
    struct Case {
        int zone, count;
        size_t size;
        int first;
    } cases[] = {{1, 10, 10, 1}, {2, 3, 3, 11}, {3, 10, 5, 21}, {4, 10, 0, 0}, {1, 0, 0, 0}, {0, 10, 0, 0}};
    for (auto& c : cases) {
        std::vector<tagServerParam> zone;
        model->getZoneList(c.zone, zone, c.count);
        ASSERT_EQ(zone.size(), c.size) << c.zone;
        EXPECT_EQ(zone.empty() ? 0 : zone[0].index, c.first);
    }
}

}  // namespace
