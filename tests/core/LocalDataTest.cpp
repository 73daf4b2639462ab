/*
 * Stores values through CLocalData and looks at what reaches the settings beneath it. A temporary
 * folder takes the place of the writable path, so each test starts with its own settings file.
 * Unreadable text must lead to the default, and writing must leave the random generator in a known
 * state.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "core/CLocalData.h"
#include "engine/base/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Settings.h"
#include "support/TempFolder.h"

namespace {

class LocalDataTest : public testing::Test {
protected:
    LocalDataTest() {
        // The path comes first, since reload() reads from it. The destructor does the same while
        // the folder still exists.
        engine::Files::setWritablePath(mFolder.path());
        engine::Settings::reload();
    }
    ~LocalDataTest() override {
        engine::Files::setWritablePath("./");
        engine::Settings::reload();
    }

    TempFolder mFolder;
    const CLocalData* mData = CLocalData::getInstance();
};

TEST_F(LocalDataTest, keepsValuesScrambled) {
    mData->setStringForKeyValue(CLocalData::LastServer, "abc");
    EXPECT_EQ(engine::Settings::getString("data_7"), "036203610360");
    // Drops what is in memory, so the value has to come back from the file.
    engine::Settings::reload();
    EXPECT_EQ(mData->getStringForKeyValue(CLocalData::LastServer), "abc");

    mData->setStringForKeyValue(0, "玩家");
    mData->setIntegerForKeyValue(8, -42);
    mData->setFloatForKeyValue(9, 1.5f);
    mData->setBoolForKeyValue(5, true);
    EXPECT_EQ(mData->getStringForKeyValue(0), "玩家");
    EXPECT_EQ(mData->getIntegerForKeyValue(8, 7), -42);
    EXPECT_EQ(mData->getFloatForKeyValue(9), 1.5f);
    EXPECT_TRUE(mData->getBoolForKeyValue(5));
}

TEST_F(LocalDataTest, whatCannotBeReadIsNotStored) {
    EXPECT_EQ(mData->getIntegerForKeyValue(CLocalData::BattleSpeed, 1), 1);
    EXPECT_TRUE(mData->getBoolForKeyValue(CLocalData::BattleAuto, true));
    // Near misses of the valid text above, too short, too long or with a letter inside, and two
    // that are nothing like it.
    for (const char* stored : {"0362036103", "03620361036003", "036z03610360", "plain text", "00"}) {
        engine::Settings::setString("data_7", stored);
        EXPECT_EQ(mData->getStringForKeyValue(7, "fallback"), "fallback") << stored;
    }
}

TEST_F(LocalDataTest, everyWriteReseedsTheGenerator) {
    engine::Clock::takeByHand(1700000000);
    mData->setBoolForKeyValue(5, true);
    // Must be the first draw after the write, as the comparison below draws first after the same
    // seed.
    long drawn = lrand48();
    engine::Clock::letRun();
    srand48(1700000000);
    EXPECT_EQ(drawn, lrand48());
}

}  // namespace
