// What the buy-more dialog sells, and for how much.
#include "core/MainModel.h"
#include "shop/vip/VipModel.h"
#include "support/Possessions.h"
#include "ui/popups/CommonBuyModel.h"

namespace {

class CommonBuyTest : public Possessions {
protected:
    CommonBuyTest() {
        load("VIP.d", "id,power,coinNum\n0,5,12\n1,5,14\n2,7,16\n");
        load("SYSTEM.d", "id,value\n10066,10|20|40\n10068,60\n10064,1|2|3\n10065,20000\n10067,-1\n");
    }

    void updateSelf(void* param) override { shown = *eventOf(param).data.as<tagCommonBuyData>(); }

    CommonBuyModel* model = CommonBuyModel::getInstance();
    tagCommonBuyData shown;
};

TEST_F(CommonBuyTest, PricesRiseAndTheDayHasAnEnd) {
    model->addObserver(this);
    struct Case {
        COMMON_BUY_TYPE type;
        int bought, left, price, amount, atOnce;
    } cases[] = {
        {COMMON_BUY_POWER, 0, 5, 10, 60, 1},   {COMMON_BUY_POWER, 2, 3, 40, 60, 1},
        {COMMON_BUY_POWER, 5, 0, 40, 60, 1},   {COMMON_BUY_COIN, 9, 3, 3, 20000, 3},
        {COMMON_BUY_COIN, 1, 11, 2, 20000, 5}, {COMMON_BUY_ENERGY, 0, -1, 0, 0, 1},
    };
    for (auto& c : cases) {
        model->updateData(c.type);
        model->setTimes(c.bought);
        model->updateData(c.type);
        EXPECT_EQ(shown.leftTimes, c.left);
        EXPECT_EQ(shown.price, c.price);
        EXPECT_EQ(shown.amount, c.amount);
        EXPECT_EQ(shown.multiTimes, c.atOnce);
    }
    int most = 0;
    model->updateData(COMMON_BUY_POWER);
    EXPECT_EQ(model->getNextValidVip(most), 2);
    EXPECT_EQ(most, 7);
}

}  // namespace
