/// The smithy's window: a hero and what he wears on the left, the page of the chosen equipment on the right.
#pragma once

#include <map>

#include "item/smithy/SmithyController.h"
#include "item/smithy/window/AdvancePage.h"
#include "item/smithy/window/StrengthenPage.h"
#include "item/smithy/window/TemperPage.h"
#include "ui/boxes/ModalLayer.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

class HeroParam;
class UIToolHeader;

class LayerSmithy : public ModalLayer, public Observer, public HasPlaces {
public:
    static constexpr int kPopupZ = 10;

    static LayerSmithy* create() { return engine::create<LayerSmithy>(); }
    bool init() override;
    void initSmithyData(int heroId, int itemId, EQUIP_ITEM_TYPE part);

    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override { return {mPart, mTabs.getSelected()}; }
    void goTo(const std::vector<int>& place) override;

    // For the pages and their popups.
    int getItemId() const { return mItemId; }
    EQUIP_ITEM_TYPE getPart() const { return mPart; }
    static SmithyController& getController() { return *SmithyController::getInstance(); }
    /// Shows the page that is due, drawn anew if it is stale.
    void updateOpPanel();
    void onGetTools(int templateId);
    /// Empty when there is none.
    std::string getAttrIcon(SMITHY_EQU_ATTR_TYPE type) const;

private:
    enum Tab { kWorkTab, kTemperTab };
    struct WornIcon {
        int itemId;
        UIToolHeader* icon;
    };

    /// Silver can be bought over the window. No page is drawn anew for it, which would empty the slots.
    void updateAffordable();

    const HeroParam* findHero() const;
    void updateRoleInfo();
    void updateRoleFightInfo();
    void updateEquipmentInfo();
    UIToolHeader* createWornIcon(EQUIP_ITEM_TYPE part, int itemId);
    void selectEquipment(EQUIP_ITEM_TYPE part, int itemId);
    bool mayOpen(int tab) const;
    void updateReddot();
    void showPageReddot(const char* tabName, bool show);
    /// Makes every page stale.
    void waitRefresh();

    engine::Widget* mRoot = nullptr;
    TabRow mTabs;
    StrengthenPage mStrengthen{*this};
    AdvancePage mAdvance{*this};
    TemperPage mTemper{*this};
    std::map<EQUIP_ITEM_TYPE, WornIcon> mWornIcons;
    int mHeroId = -1;
    int mItemId = -1;
    EQUIP_ITEM_TYPE mPart{};
    bool mFirstEntry = true;
};
