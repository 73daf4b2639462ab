/// The hero screen: the list of the player's heroes, one of them with his equipment, and four panels of which
/// one is open. Each of the things that it does has a source file of its own.
#pragma once

#include <memory>
#include <vector>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "hero/HeroController.h"
#include "hero/HeroModel.h"
#include "item/backpack/tagTOOL_INFO.h"
#include "item/smithy/LayerSmithyObserver.h"
#include "ui/kit/AccountView.h"

namespace engine {
class Armature;
class Widget;
}  // namespace engine
class HeroParam;
class LazyList;
class RowData;
class UICardHead;
class UIToolHeader;

class LayerHero : public engine::Layer, public Observer, public LayerSmithyObserver, public HasPlaces {
public:
    static LayerHero* create() { return engine::create<LayerHero>(); }
    LayerHero();
    ~LayerHero() override;

    /// Builds the list and shows that hero; 0: the first one.
    void showHeroList(int heroId);

    /// A flash on a button, in place of an earlier one.
    static void addAnimationSkill(engine::Widget* button);
    static void removeAnimationSkill(engine::Widget* button);

    bool init() override;
    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;
    void onLayerSmithyClose() override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    enum class Tab { Card, Advance, Attributes, StarUp };

    /// Null when the shown hero is gone: everything that needs him does nothing then.
    HeroParam* getCurHero() const;

    // LayerHero.cpp: the list and the tabs.
    void initUI();
    void initHeroList();
    void fillHeroIcon(engine::Widget* cell, int heroId);
    void scrollHeroList();
    void updateShades();
    void onHeroListClicked(int heroId);
    void setCurrentHeroId(int heroId);
    void updateAllUI();
    void openTab(Tab tab);
    void openLevels();
    void onBtnStarsClicked();
    engine::Widget* getPanel(Tab tab) const;
    void showEnterAnimation();
    void setScrollViewClickEnabled(bool enabled);

    // LayerHeroDisplay.cpp: the figure, his numbers and the red dots.
    void initDisplay();
    void updateUIAttri();
    void updateAttriPanel(const HeroParam& hero);
    void setNickNamePos();
    void addHeroSpine();
    void updateHeroParticle();
    void addHeroCard();
    void updateHeroCard();
    void updateFateUI();
    void updateHeroRedFlag();
    void addAnimationAttri(const HeroParam& hero);
    void onUpdateAnimationAttri();

    // LayerHeroEquipment.cpp
    void initEquipIcons();
    void updateAllEquip();
    void updateEquip(engine::Widget* slotImage, int itemId, EQUIP_ITEM_TYPE part);
    void updateEquipRedFlag();
    void showBtnEnterAnimation();
    void onEquipClick(EQUIP_ITEM_TYPE part);
    void popupToolInfo(EQUIP_ITEM_TYPE part);
    void showEquipGlow(int itemId);
    UIToolHeader* getEquipBtn(int part) const;  ///< null for what is no part

    // LayerHeroAdvancePanel.cpp
    void initAdvancePanel();
    void updateAdvInfo();
    void showAdvanceStep(const HeroParam& hero, const RowData* step, bool atTop);
    void showAdvanceGains(const HeroParam& hero, const RowData* step, const RowData* next);
    void showAdvanceCost(const HeroParam& hero, bool atTop);
    void showAdvanceButton(bool isBreak, bool isValid);
    void startAdvance(bool isBreak);
    void onAdvanced(int heroId);
    void startPreviewNextValue();
    void startAnimationAdv(int heroId);
    void finishAdvance(int heroId, bool brokeThrough);
    void setAdvBreakBtnClickEnabled(bool enabled);

    // LayerHeroStarPanel.cpp
    void initStarPanel();
    void updateHeroStarUpInfo();
    void updateChipsDetails();
    void startStarUp();
    void onStarGained(int heroId);
    void openAlmightyPanel();
    void exchangeChips(int count);

    engine::Widget* mRoot = nullptr;
    engine::Widget* mMiddle = nullptr;
    engine::Widget* mSummary = nullptr;
    engine::Widget* mMainHeroRow = nullptr;
    engine::Widget* mHeroRow = nullptr;
    engine::Widget* mAlmightyPanel = nullptr;
    LazyList* mList = nullptr;
    UICardHead* mCard = nullptr;
    engine::Armature* mAuraBack = nullptr;
    engine::Armature* mAuraFront = nullptr;
    std::vector<UIToolHeader*> mEquipIcons;  // by part
    engine::Vec2 mPanelHome;
    engine::Vec2 mSummaryHome;

    std::vector<int> mHeroIds;  // as the list was when the screen opened
    int mCurHeroId = -1;
    int mAdvMaterials = 0;  // how many kinds the last advance took
    HeroBaseAttriParam mBeforeAdvance;
    Tab mCurTab = Tab::Card;
    bool mIsFirstEnter = true;
};
