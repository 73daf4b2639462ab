// Draws and shops after an answer was lost: the player stands where he stood, before what is true.
#include "shop/market/SHOP_TYPE.h"
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

// Adds nothing to the city fixture but a name for the tests.
class LostAnswerTest : public InCity {};

// The server carries out the command but its answer is lost. The page must then show the state
// after the purchase, in the same place as before, and not the one the player last saw.
TEST_F(LostAnswerTest, ThePageTellsTheTruthWhereThePlayerStood) {
    const struct {
        const char* what;
        int command;
        std::function<void()> open;
        const char* button;
        // Pairs of a label and the text it must show once the truth has been fetched.
        std::vector<std::pair<const char*, const char*>> shown;
    } kCases[] = {
        {"the card stays turned",
         10011,
         [&] {
             enterBuilding(BUILDING_CARD_DRAW);
             tap("img_tiangang");
         },
         "img_tiangang/btn_kaiyici",
         {{"img_tiangang/Img_cost_yici_bg/Label_cost", "288"}}},
        {"the results stay, and the next draw has its price",
         10019,
         [&] {
             // The free draw is used here, so the lost one takes the only ticket: the gold stays
             // at 9000 and the next draw is priced at 50.
             enterBuilding(BUILDING_MARKET);
             tap("Btn_Once");
             expect("Pnl_Once/Lab_Item1");
         },
         "Btn_Once",
         {{"Btn_Once/Lab_GoldCost", "50"}, {"Label_gold_2", "9000"}}},
        {"the exchange stays open",
         12020,
         [&] {
             // The purchase costs 20 of the 100 given at the start, which leaves 80.
             Screens::pushShop(SHOP_CUILIAN);
             tap("item_0/Btn_Item");
         },
         "Btn_Buy",
         {{"Img_Bg/Lab_Score", "80"}}},
        {"the event counts the draw",
         10027,
         [&] {
             // Ten draws cost 1800, so 9000 becomes 7200 although no answer told so.
             tap("btn_xianshishenjiang");
             expect("Img_Free");
         },
         "Btn_ten",
         {{"Lab_myScore", "100"}, {"Lab_gold", "7200"}}},
        {"the page of the gift",
         12027,
         [&] {
             // The gift costs 100 gold and leaves 8900.
             Screens::pushVip(VipPanel::Recharge);
             tap("Button_chongzhi");
             tap("Button_vip2");
         },
         "Button_buyGift",
         {{"Label_tejia", "100"}, {"Label_gold_2", "8900"}}},
    };
    for (const auto& [what, command, open, button, shown] : kCases) {
        SCOPED_TRACE(what);
        start({"set?gold=9000&quenching=100", "give?id=10062&amount=-999", "give?id=10052&amount=-999",
               "give?id=10052&amount=1", "dice?seed=7"});
        open();
        // Silenced only after open(), since opening the box's results needs an answered draw of
        // the same command.
        control("silence?command=" + std::to_string(command));
        tapInVain(button);
        // Reads the labels only after tapInVain() has dealt with the lost answer.
        for (auto [label, words] : shown)
            expectText(label, words);
    }
}

}  // namespace
