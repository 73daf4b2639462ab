// What the server answers only when the player has left the screen is his all the same.
#include "events/timed/MarvellousActiveModel.h"
#include "item/backpack/ToolModel.h"
#include "support/InCity.h"
#include "ui/Screens.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

using LateAnswerTest = InCity;

TEST_F(LateAnswerTest, IsBookedWhereverThePlayerIsByThen) {
    start({"set?gold=5000", "give?id=14005&amount=-9999", "maze?event=401"});
    const auto leaveBeforeTheAnswer = [this] {
        LayerWaiting::hideWaiting();  // he has given up on it
        Screens::enterCity();
        pass(0.5f);
        control("resume");
        pass(0.5f);
    };
    const auto openGifts = [this] {
        Screens::enterLove();
        tap("Hero_41002");
        tap("Btn_gift");
        tap("Gift_14005/Btn_buy");
    };
    const auto meetOffer = [this] {
        Screens::enterMaze();
        expect("这里便是幻境么？");
        tap("Img_talkBg");
        tap("Pnl_go");
    };
    const auto openInspiration = [this] {
        Screens::enterBoss();
        tap("Btn_Inspire");
    };
    const struct {
        const char* deed;
        std::function<void()> prepare;
        const char* button;
    } kDeeds[] = {
        {"a gift for a friend", openGifts, "btn_queren"},
        {"the maze's offer", meetOffer, "Btn_buy"},
        {"courage against the world boss", openInspiration, "Btn_OK"},
    };
    for (const auto& deed : kDeeds) {
        SCOPED_TRACE(deed.deed);
        deed.prepare();
        expect(deed.button);  // the server must answer until then
        const int before = role().gold;
        control("stall");
        tap(deed.button);
        leaveBeforeTheAnswer();

        const Json::Value saved = server().ask("read");
        EXPECT_LT(role().gold, before);
        EXPECT_EQ(role().gold, saved["record"]["gold"].asInt());
        std::map<int, int> stacks;
        for (const Json::Value& item : saved["items"])
            stacks[item["templateId"].asInt()] += item["stack"].asInt();
        for (auto [item, count] : stacks)
            EXPECT_EQ(ToolModel::getInstance()->searchNumByTemplateId(item), count) << item;
    }

    control("stall");
    Screens::enterMarvellousActive();
    pass(0.5f);
    leaveBeforeTheAnswer();
    EXPECT_FALSE(MarvellousActiveModel::getInstance()->getList().empty());
}

}  // namespace
