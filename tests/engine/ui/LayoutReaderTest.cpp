/*
 * Writes small JSON layouts into a temporary folder, has LayoutReader build widget trees from them
 * and checks both the widgets and the log. Mistakes reach the tests through a log sink, which
 * keeps the lines of the reader and drops the rest. The reader caches what it has read, so load()
 * clears it before it uses the same file name again. A mistake in a member or a child costs one
 * log line and leaves the tree standing; a file without a usable root gives null.
 */
#include "engine/ui/LayoutReader.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/system/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/DigitText.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextBox.h"
#include "support/TempFolder.h"

using namespace engine;

namespace {

class LayoutReaderTest : public testing::Test {
protected:
    // The sink adds to log through this, so the destructor has to take it out again.
    LayoutReaderTest() {
        Files::setSearchPaths({folder.path()});
        setLogSink([this](const std::string& line) {
            if (line.starts_with("layout:")) log += line + "\n";
        });
    }
    ~LayoutReaderTest() override {
        LayoutReader::destroyInstance();
        Files::setSearchPaths({});
        setLogSink({});
        releaseLeftovers();
    }

    // Each call writes over the same file, so the cached version has to go first or an earlier
    // layout would come back. The result is an Own, so the tree stays alive after the reader is
    // destroyed.
    Own<Widget> load(const std::string& json) {
        LayoutReader::destroyInstance();
        folder.write("a.ExportJson", json);
        return LayoutReader::load("a.ExportJson");
    }

    TempFolder folder;
    std::string log;
};

TEST_F(LayoutReaderTest, BuildsTheTree) {
    // One member of each object gives the kind of widget as its key and the widget's name as its
    // value; the others set its properties. Lab_Title has the key "text" twice, first as the kind
    // and then as the words to show.
    Own<Widget> root = load(R"(
{"panel": "UIShop", "size": [1280, 720], "touch": true, "children": [
  {"text": "Lab_Title", "at": [640, 500], "font": 32, "color": "ffe8c0", "text": "商店"},
  {"scroll": "List", "at": [10, 20], "size": [200, 300], "inner": [200, 900], "children": [
    {"button": "Btn_Buy", "at": [100, 50], "size": [80, 40], "z": 4, "tag": 7, "title": "购买", "bright": false}]},
  {"input": "TF_Name", "size": [200, 40], "hint": "name", "max": 6, "password": true},
  {"check": "Chk", "checked": true, "touch": "through"},
  {"bar": "Bar", "percent": 30, "scale": [1, 2]},
  {"digits": "Atl", "cell": [26, 31], "first": "/", "text": "12"}]})");
    ASSERT_TRUE(root);
    EXPECT_EQ(log, "");
    EXPECT_EQ(root->getName(), "UIShop");
    EXPECT_EQ(root->getContentSize(), (Size{1280, 720}));
    EXPECT_TRUE(root->isTouchEnabled());
    auto* title = root->need<Text>("Lab_Title");
    EXPECT_EQ(title->getString(), "商店") << "the member \"text\" may follow the kind \"text\"";
    EXPECT_EQ(title->getTextColor(), (Rgb{0xff, 0xe8, 0xc0}));
    EXPECT_EQ(title->getPosition(), (Vec2{640, 500}));
    auto* list = root->need<ScrollView>("List");
    // The inner area is 900 high in a view of 300 and starts at its top, so its lower edge lies at
    // 300 - 900 = -600.
    EXPECT_EQ(list->getInnerContainer()->getPositionY(), -600);
    // Found from the list, in whose children it was written.
    auto* buy = list->need<Button>("Btn_Buy");
    EXPECT_EQ(buy->getTitleText(), "购买");
    EXPECT_EQ(buy->getZOrder(), 4);
    EXPECT_EQ(buy->getTag(), 7);
    EXPECT_FALSE(buy->isBright());
    EXPECT_TRUE(root->need<TextBox>("TF_Name")->isPasswordEnabled());
    EXPECT_TRUE(root->need<CheckBox>("Chk")->isSelected());
    EXPECT_EQ(root->need<LoadingBar>("Bar")->getPercent(), 30);
    // Two digits in cells of 26 by 31 make 52 by 31.
    EXPECT_EQ(root->need<DigitText>("Atl")->getContentSize(), (Size{52, 31}));
    EXPECT_EQ(log, "");
}

TEST_F(LayoutReaderTest, GivesAFreshTreeThatOutlivesTheCache) {
    Own<Widget> first = load(R"({"panel": "A", "children": [{"text": "T", "text": "x"}]})");
    // Read straight from the reader, without load(), so the cache is still there and may serve the
    // second tree.
    Own<Widget> second = LayoutReader::load("a.ExportJson");
    EXPECT_NE(first, second);
    LayoutReader::destroyInstance();
    // Changed after the cache is gone, so the trees depend neither on it nor on each other.
    first->need<Text>("T")->setString("y");
    EXPECT_EQ(second->need<Text>("T")->getString(), "x");
}

TEST_F(LayoutReaderTest, NamesTheLineOfEveryMistake) {
    struct Case {
        const char* json;
        const char* logged;
    };
    // Lines are counted from 1, and the line breaks inside the JSON put the mistake on the line
    // expected. A mistake is told with the kind and name of its widget, except where the kind
    // itself is unknown.
    const Case cases[] = {
        {"{\"panel\": \"A\", \"children\": [\n {\"text\": \"T\", \"sixe\": 4}]}",
         "a.ExportJson:2: text T has no \"sixe\""},
        {"{\"panel\": \"A\",\n\n \"percent\": 4}", "a.ExportJson:3: panel A has no \"percent\""},
        {"{\"panel\": \"A\", \"children\": [\n\n {\"buton\": \"B\"}]}",
         "a.ExportJson:3: there is no kind \"buton\""},
        {"{\"panel\": \"A\", \"at\": [1]}", "a.ExportJson:1: panel A: at wants two numbers, [x, y]"},
        {"{\"panel\": \"A\", \"visible\": \"no\"}", "a.ExportJson:1: panel A: visible wants true or false"},
        {"{\"panel\": \"A\", \"children\": [{\"picture\": \"P\",\n \"file\": \"Image/none.png\"}]}",
         "a.ExportJson:2: picture P: file finds no picture Image/none.png"},
        {"{\"panel\": \"A\", \"children\": [{\"text\": \"T\", \"align\": \"center\"}]}",
         "text T: align wants one of \"left\", \"middle\", \"right\""},
    };
    for (auto& c : cases) {
        log.clear();
        EXPECT_TRUE(load(c.json)) << c.json << ": the rest of the screen still stands";
        EXPECT_NE(log.find(c.logged), std::string::npos) << log << "for " << c.json;
        // One mistake may not bring further lines after it.
        EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 1) << log;
    }
}

TEST_F(LayoutReaderTest, BrokenFileIsOneLineAndNull) {
    // Besides text that is cut off or has a bracket too many, this covers sound JSON that is no
    // layout: an array, an empty object, a number, and a text where the root should be a panel.
    for (const char* json : {"", "{\"panel\": \"A\",\n \"at\": [1,", "[]", "{}", "7", "{\"text\": \"T\"}",
                             "{\"panel\": \"A\"}}"}) {
        log.clear();
        EXPECT_FALSE(load(json)) << json;
        EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 1) << json << ": " << log;
    }
    log.clear();
    // Not through load(), which would write a file first. A missing file gives null too, with a
    // message of its own.
    EXPECT_EQ(LayoutReader::load("none.ExportJson"), nullptr);
    EXPECT_NE(log.find("there is no none.ExportJson"), std::string::npos);
}

}  // namespace
