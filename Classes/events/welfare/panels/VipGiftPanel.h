/// One gift for each of several VIP levels, to be bought once for gold.
#pragma once

#include "events/welfare/panels/ChoiceList.h"
#include "events/welfare/panels/WelfarePanel.h"

class VipGiftPanel : public WelfarePanel {
public:
    explicit VipGiftPanel(engine::Widget* root);

    void redraw() override;
    void showTime(int secondsLeft) override;
    int getChosen() const override { return vipGiftChoose; }
    void setChosen(int index) override { vipGiftChoose = index; }

private:
    void arrange(OPERATE_ACT_SORT_ITEM& activity) override;
    void setVipGiftCHoose(int choose);
    void buy() const;

    ChoiceList mLevels;
    int vipGiftChoose = 0;  ///< the index of a task, if there is any
};
