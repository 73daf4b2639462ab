// Pages from outside the game, shown in its own popups.
#include <gtest/gtest.h>

#include "core/login/platform/AppDelegate.h"
#include "engine/scene/Director.h"
#include "engine/ui/WebView.h"
#include "player/Player.h"
#include "support/DemoServer.h"
#include "ui/pages/LayerCustomerService.h"
#include "ui/pages/LayerGameBoard.h"

namespace {

// A line's number is its heading level, left out for plain text. Titles, styles, scripts and
// remarks vanish, and an unclosed script swallows the rest. Unknown entities stay as they are
// written.
TEST(WebPageTest, ReadsWhatAPersonWouldRead) {
    const struct {
        const char* html;
        std::vector<engine::WebView::Line> lines;
    } cases[] = {
        {"", {}},
        {"公告", {{"公告"}}},
        {"<html><head><title>x</title><style>p{}</style></head><body><p>一</p>\n<p>二</p></body></html>",
         {{"一"}, {"二"}}},
        {"<h1>公告</h1><h2 id=a>其一</h2>文<H2>其二", {{"公告", 1}, {"其一", 2}, {"文"}, {"其二", 2}}},
        {"a  b\n c<br>d<BR/>e", {{"a b c"}, {"d"}, {"e"}}},
        {"1 &lt; 2 &amp;&amp; 3&nbsp;&unknown;", {{"1 < 2 && 3 &unknown;"}}},
        {"<script>if (a<b) '<p>no</p>'</script>yes", {{"yes"}}},
        {"<script>never closed", {}},
        {"cut <p", {{"cut"}}},
        {"<b>bold</b><!-- <p>remark</p> -->", {{"bold"}}},
    };
    for (auto& c : cases)
        EXPECT_TRUE(engine::WebView::read(c.html) == c.lines) << c.html;

    std::string longest;
    while (longest.size() < 5'000'000)
        longest += "公告";
    const std::string text = engine::WebView::read(longest).at(0).text;
    EXPECT_LT(text.size(), 100'000u) << "a page of any length is drawn at every frame";
    // A Chinese character takes three bytes in UTF-8. The cut must fall between two characters,
    // before the dots are added, or the end would be unreadable.
    EXPECT_TRUE(text.ends_with("告……") || text.ends_with("公……"));
    longest.clear();
    while (longest.size() < 500'000)
        longest += "<p>告";
    // About 83000 short paragraphs hold little text each, so the number of lines needs a limit of
    // its own.
    EXPECT_LT(engine::WebView::read(longest).size(), 1000u);
}

TEST(WebPageTest, PopupsShowTheirPageAndClose) {
    // Declared first, the server is there before the game starts and outlives it.
    DemoServer server;
    AppDelegate game;
    // On a wide screen there is little room above the page.
    Player player(game, {2400, 1080});
    auto open = [&](ModalLayer* popup) {
        engine::Director::getInstance().replaceScene(engine::Scene::create());
        // The new scene has to be running before it is asked for below, or the popup would go into
        // the old one.
        player.pass(0.1f);
        popup->show(engine::Director::getInstance().getRunningScene(), 1);
    };
    // Both popups are made in advance and owned here, so the second stays alive until its turn.
    std::pair<engine::Own<ModalLayer>, const char*> popups[] = {
        {LayerCustomerService::create(), "掌柜随时恭候"}, {LayerGameBoard::create(), "欢迎来到这片江湖"}};
    for (auto& [popup, words] : popups) {
        open(popup);
        EXPECT_TRUE(player.waitForWords(words)) << player.describe();
        engine::Node* button = player.find("Button_guanbi");
        ASSERT_TRUE(button) << player.describe();
        const engine::Size size = button->getContentSize();
        // The button's upper right corner is turned into world coordinates, as its own position
        // says nothing about the screen's edge.
        EXPECT_LE(button->convertToWorldSpace({size.width, size.height}).y, 648)
            << "cut off by the screen's edge";
        player.tap("Button_guanbi");
        player.pass(0.1f);
        EXPECT_FALSE(player.reads(words));
    }
}

}  // namespace
