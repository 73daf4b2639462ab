/*
 * Checks how game tables get from enciphered CSV files into typed cells. The first tests feed text
 * straight to the line splitter and to a table, and pin down what odd quotes, broken rows and
 * strange numbers turn into. The later ones put files and a key into a temporary folder, and let
 * the data manager decipher and look them up. The manager and the settings are shared by the whole
 * process, so the fixture sets the search path, reloads the settings and drops the old manager, in
 * that order, before a test asks for data.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "core/GameSettings.h"
#include "core/tables/DataManager.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"
#include "support/TempFolder.h"

namespace {

std::vector<std::string> split(const std::string& line) {
    std::vector<std::string> fields;
    csvline_populate(fields, line, ',');
    return fields;
}

TEST(DataTable, splitsLines) {
    using Fields = std::vector<std::string>;
    // A comma within quotes belongs to the field, and a doubled quote there stands for one. A
    // quote in the middle of a bare field is an ordinary letter.
    EXPECT_EQ(split(R"(a,"b,c","say ""hi"" now",d"e)"), (Fields{"a", "b,c", "say \"hi\" now", "d\"e"}));
    // Even an empty line has one field, and a comma at the end opens another empty one.
    EXPECT_EQ(split(""), Fields{""});
    EXPECT_EQ(split("a,,"), (Fields{"a", "", ""}));
    // A carriage return ends the line wherever it stands, so the c behind it is lost.
    EXPECT_EQ(split("a,b\r,c"), (Fields{"a", "b"}));
    // Text behind a closing quote is added to the field. A quote that is never closed takes
    // everything up to the end, commas too.
    EXPECT_EQ(split("\"ab\"c,\"open, to the end"), (Fields{"abc", "open, to the end"}));
}

TEST(DataTable, findsRowsAndCells) {
    DataTable table;
    table.loadText(
        " id ,name,value,name\r\n"
        "3,first,12.7,x\r\n"
        "\r\n"
        "-1,dropped\r\n"
        ",dropped\r\n"
        "1,short\r\n"
        "3,second, 8kg,,surplus\r\n"
        "letters,zero,99999999999\n");
    // Kept are both rows of id 3, the short one and the one whose id is letters, which reads as 0.
    // The blank line, the negative id and the empty id are dropped.
    EXPECT_EQ(table.getTableData().size(), 4u);
    EXPECT_EQ(table.getFieldIndex("id"), 0);
    EXPECT_EQ(table.getFieldIndex("name"), 1) << "of two equal columns the first counts";

    RowData* row = table.searchDataById(3);
    ASSERT_TRUE(row);
    EXPECT_EQ(row->getStringData("name"), "first");
    // The fraction is cut off and not rounded: 12.7 gives 12.
    EXPECT_EQ(row->getIntData("value"), 12);
    EXPECT_EQ(row->getLongData("value"), 12);
    EXPECT_FLOAT_EQ(row->getFloatData("value"), 12.7f);
    // Rows of one id keep the order of the file, and the plain search gives the first. A number
    // may have a blank before it and letters behind it, so " 8kg" is 8.
    EXPECT_EQ(table.searchAllDataById(3).at(1)->getIntData("value"), 8);

    // 99999999999 is too large for an int and is held at its limit, while the long has room for
    // it.
    EXPECT_EQ(table.searchDataById(0)->getIntData("value"), INT_MAX);
    EXPECT_EQ(table.searchDataById(0)->getLongData("value"), 99999999999);
    EXPECT_EQ(table.searchDataById(0)->getIntData("name"), 0);
    EXPECT_EQ(table.searchDataById(2), nullptr);

    // A cell that the row is too short for and a column that the table lacks answer alike, with -1
    // or an empty text. A cell that is there but holds letters gives 0 instead.
    RowData* shortRow = table.searchDataById(1);
    for (const char* column : {"value", "unknown"}) {
        EXPECT_EQ(shortRow->getIntData(column), -1);
        EXPECT_EQ(shortRow->getLongData(column), -1);
        EXPECT_EQ(shortRow->getFloatData(column), -1.0f);
        EXPECT_EQ(shortRow->getStringData(column), "");
    }

    // The last line needs no line break to be read.
    table.loadText("id\n5");
    EXPECT_EQ(table.getTableData().size(), 1u) << "a new text replaces the old one";
}

TEST(DataTable, readsOddNumbers) {
    DataTable table;
    table.loadText("id,value\n1,nan\n2,infinite\n3,1e-400\n4,-1e400\n5,-.5\n6,+7\n7,-inf\n");
    // Words such as nan and inf count as no number and give 0. A number that is too large becomes
    // infinite as a float, and as a long it is held at -9.2e18, just within the range of 64 bits.
    const std::pair<float, int64_t> values[] = {
        {0, 0}, {0, 0}, {0, 0}, {-HUGE_VALF, -9'200'000'000'000'000'000}, {-0.5f, 0}, {7, 7}, {0, 0}};
    // The ids in the text run from 1 in the order of these pairs, so the counter finds the row
    // that belongs to each.
    for (int id = 1; auto [number, whole] : values) {
        RowData* row = table.searchDataById(id++);
        EXPECT_EQ(row->getFloatData("value"), number) << row->getStringData("value");
        EXPECT_EQ(row->getLongData("value"), whole) << row->getStringData("value");
    }
}

class DataManagerTest : public testing::Test {
protected:
    void SetUp() override {
        // The threads of earlier tests may still have something to say.
        engine::setLogSink([this](const std::string& line) {
            // Only lines about settings and tables are kept, because the tests count them.
            if (line.find("settings:") != line.npos || line.find("tables:") != line.npos) mLog += line + "\n";
        });
        mFolder.write("settings.json", R"({"cipherKey": "00112233445566778899aabbccddeeff"})");
        engine::Files::setSearchPaths({mFolder.path()});
        GameSettings::reload();
        // The next getInstance() has to build a new manager that reads from this folder with this
        // key. An older one would still hold its tables.
        DataManager::destroyInstance();
    }
    void TearDown() override {
        DataManager::destroyInstance();
        engine::Files::setSearchPaths({});
        GameSettings::reload();
        engine::setLogSink({});
    }
    // The default key is fetched at each call, so it is the one in the settings just then. The
    // text is made with its length, as enciphered bytes may hold zeros.
    std::string encipher(const std::string& csv,
                         std::array<unsigned, 4> key = GameSettings::getInstance().cipherKey) const {
        TEACrypt crypt;
        crypt.setKey(key.data());
        crypt.encrypt(csv.data(), csv.size());
        return {crypt.getBuffer(), crypt.getBufferSize()};
    }

    TempFolder mFolder;
    std::string mLog;
};

TEST_F(DataManagerTest, readsEncipheredFiles) {
    mFolder.write("Data/HERO_STAR.d", encipher("id,amount\n703,20\n"));
    // TEA works in blocks of eight bytes, and 13 bytes are no whole number of them.
    mFolder.write("Data/SYSTEM.d", encipher("id,value\n10077,360\n").substr(0, 13));
    mFolder.write("Data/VIP.d", "id,name\n1,in plain text\n");
    DataManager* data = DataManager::getInstance();
    // The star's row is found by hero times 100 plus star: 7 and 3 give 703.
    EXPECT_EQ(data->searchStarUpById(7, 3)->getIntData("amount"), 20);
    EXPECT_EQ(data->searchStarUpById(703)->getIntData("amount"), 20);
    // This product is far beyond an int and must find nothing instead of wrapping round to some
    // other id.
    EXPECT_EQ(data->searchStarUpById(INT_MAX, INT_MAX), nullptr);
    EXPECT_EQ(data->searchToolSystemById(10077), nullptr) << "a file cut off is no table";
    EXPECT_EQ(data->searchVipDescriptionById(1), nullptr);
    EXPECT_TRUE(data->getDTChapter()->getTableData().empty()) << "a missing file is an empty table";

    // Text can be loaded into a table by hand, and the searches then use it. The manager knows a
    // fixed set of file names and has no table for others.
    data->getTable("SKILL.d")->loadText("id,name\n4,斩");
    EXPECT_EQ(data->searchSkillById(4)->getStringData("name"), "斩");
    EXPECT_EQ(data->getTable("NOTHING.d"), nullptr);
}

TEST_F(DataManagerTest, tellsOnceOfEachTableThatCantBeRead) {
    // The file is whole but enciphered with another key, so what comes out of it is no table.
    mFolder.write("Data/SKILL.d", encipher("id,name\n1,斩\n", {1, 2, 3, 4}));
    mFolder.write("Data/VIP.d", encipher("id,name\n1,VIP1\n").substr(0, 13));
    mFolder.write("Data/HERO_FATE.d", encipher("id\n"));  // has no rows yet
    mFolder.write("Data/HERO_STAR.d", encipher("id,amount\n703,20\n"));
    mLog.clear();
    DataManager::getInstance();
    for (const char* words : {"SKILL.d", "VIP.d", "cipherKey"})
        EXPECT_NE(mLog.find(words), mLog.npos) << words;
    // One line for each of the two bad files. The table with only a header is fine, and the many
    // files that aren't there at all are not complained of.
    EXPECT_EQ(std::count(mLog.begin(), mLog.end(), '\n'), 2) << mLog;
}

TEST_F(DataManagerTest, settingsNeverShowTheirKeys) {
    // The 32 hex digits are read as four words of eight digits each, the leading digit being the
    // highest.
    EXPECT_EQ(GameSettings::getInstance().cipherKey,
              (std::array<unsigned, 4>{0x00112233, 0x44556677, 0x8899AABB, 0xCCDDEEFF}));
    mLog.clear();
    // The word is no key in hex. The log must name the setting so that it can be found, but not
    // show its value, and the other settings must still take effect.
    mFolder.write("settings.json",
                  R"({"accountHost": "http://127.0.0.1:1", "reportKey": "hush", "cipherKey": "hush"})");
    GameSettings::reload();
    EXPECT_EQ(GameSettings::getInstance().accountHost, "http://127.0.0.1:1");
    EXPECT_EQ(GameSettings::getInstance().cipherKey, (std::array<unsigned, 4>{}));
    EXPECT_EQ(std::count(mLog.begin(), mLog.end(), '\n'), 1);
    EXPECT_NE(mLog.find("cipherKey"), mLog.npos);
    EXPECT_EQ(mLog.find("hush"), mLog.npos);
}

}  // namespace
