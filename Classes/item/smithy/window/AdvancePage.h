/// The smithy's page on which an equipment at its highest level turns into the next better one.
#pragma once

#include "item/smithy/window/SmithyPage.h"

class AdvancePage final : public SmithyPage {
public:
    using SmithyPage::SmithyPage;

    void initUIJJ(engine::Widget* panel);
    void showPrice();
    void playJJAnimation();

private:
    void redraw() override;
    void showPoints();
    void advance();
    /// Gold stands in only for what the player could have won by now.
    void offerGold(const char* otherwise);

    tagJJ_Param mParam;
};
