/// The smithy's page on which an equipment gains levels: for silver, or a war horse or war book by being fed.
#pragma once

#include <array>

#include "item/smithy/window/SmithyPage.h"

class MaterialHeader;

class StrengthenPage final : public SmithyPage {
public:
    using SmithyPage::SmithyPage;

    void initUIQH(engine::Widget* panel);
    /// The price of one strengthening, red while he can't pay it.
    void showSilver();
    void showResult(const tagTOOL_Change_INFO& change);

private:
    using Units = std::vector<tagSelectedMaterialParam>;

    void redraw() override;
    void showCost();
    void strengthen(int times);
    void playQHAnimation(int levels, bool critical);

    // Feeding.
    Units getLaidIn() const;
    /// When none is held, shows where the cheapest can be had.
    Units getHeldOrShowSource();
    void pickMaterials();
    void addAutomatically();
    void addMaterialPageCallback(Units units, bool replace);
    int getProjectedExp() const;
    void updateQHExp();
    void feed();
    void lockSlots(bool locked);

    tagQH_Param mParam;
    std::array<MaterialHeader*, kFoodSlots> mSlots{};
};
