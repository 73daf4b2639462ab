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

TEST(WebPageTest, ReadsWhatAPersonWouldRead) {
    struct Case {
        const char *html, *text;
    } cases[] = {
        {"", ""},
        {"公告", "公告"},
        {"<html><head><title>x</title><style>p{}</style></head><body><p>一</p>\n<p>二</p></body></html>",
         "一\n二"},
        {"a  b\n c<br>d<BR/>e", "a b c\nd\ne"},
        {"1 &lt; 2 &amp;&amp; 3&nbsp;&unknown;", "1 < 2 && 3 &unknown;"},
        {"<script>if (a<b) '<p>no</p>'</script>yes", "yes"},
        {"<script>never closed", ""},
        {"cut <p", "cut"},
        {"<b>bold</b><!-- <p>remark</p> -->", "bold"},
    };
    for (auto& c : cases)
        EXPECT_EQ(engine::WebView::readText(c.html), c.text) << c.html;

    std::string longest;
    while (longest.size() < 5'000'000)
        longest += "公告";
    const std::string text = engine::WebView::readText(longest);
    EXPECT_LT(text.size(), 100'000u) << "a page of any length is drawn at every frame";
    EXPECT_TRUE(text.ends_with("告……") || text.ends_with("公……"));
}

TEST(WebPageTest, PopupsShowTheirPageAndClose) {
    DemoServer server;
    AppDelegate game;
    // On a wide screen there is little room above the page.
    Player player(game, {2400, 1080});
    auto open = [&](ModalLayer* popup) {
        engine::Director::getInstance().replaceScene(engine::Scene::create());
        player.pass(0.1f);
        popup->show(engine::Director::getInstance().getRunningScene(), 1);
    };
    std::pair<engine::Own<ModalLayer>, const char*> popups[] = {
        {LayerCustomerService::create(), "掌柜随时恭候"}, {LayerGameBoard::create(), "欢迎来到这片江湖"}};
    for (auto& [popup, words] : popups) {
        open(popup);
        EXPECT_TRUE(player.waitForWords(words)) << player.describe();
        engine::Node* button = player.find("Button_guanbi");
        ASSERT_TRUE(button) << player.describe();
        const engine::Size size = button->getContentSize();
        EXPECT_LE(button->convertToWorldSpace({size.width, size.height}).y, 648)
            << "cut off by the screen's edge";
        player.tap("Button_guanbi");
        player.pass(0.1f);
        EXPECT_FALSE(player.reads(words));
    }
}

}  // namespace
