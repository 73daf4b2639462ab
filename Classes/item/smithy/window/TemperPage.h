/// The smithy's page on which an equipment is tempered with materials, or degraded again for gold.
#pragma once

#include "item/smithy/SmithyModel.h"
#include "item/smithy/window/SmithyPage.h"

class TemperPage final : public SmithyPage {
public:
    using SmithyPage::SmithyPage;

    void initUICL(engine::Widget* panel);
    void playCLAnimation(OBS_PARAM_TYPE_SM event);

private:
    void redraw() override;
    void showFate();
    /// Of the step that can be had now.
    void showCost();
    void temper();
    void askToDegrade();
    void degrade();

    tagCL_Param mParam;
    engine::Widget* mDegradePopup = nullptr;
};
