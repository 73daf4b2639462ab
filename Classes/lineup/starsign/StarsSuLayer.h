/// The star sign's screen: the constellation in hand, the astrology that lights it, and what it has brought.
#pragma once

#include <vector>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"
#include "lineup/starsign/StarSignRules.h"
#include "lineup/starsign/StarsSuController.h"

class StarsSuLayer : public engine::Layer, public Observer {
public:
    static StarsSuLayer* create(bool isPushed) { return engine::create<StarsSuLayer>(isPushed); }
    bool init(bool isPushed);

    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;

private:
    using Layer::init;

    void initDrawings();
    /// Null where the layout has no such drawing or star.
    engine::Widget* findStarImage(int resType, int position) const;

    void upDateGetStarInfo(ProgressCause cause);
    void showRank(int stars);
    void showMode(bool isBreakOut);
    void showAstrology(const RowData& star);
    void showBreakOut(const RowData& node);
    void setAstrologyPalyerDesc();
    void setBreakOutPalyerDesc();
    void setStarType(const RowData& star, bool fadeIn);
    void addAttributeItem();
    void lookStarInfo(engine::TouchEventType type, int position);

    void onAstrology(const RowData& star);
    void onOneKey(const RowData& star);
    void onBreakOut(const RowData& node);
    void send(ASTROLOGY_TYPE type, int64_t silver = 0);

    // StarsSuEffects.cpp
    void playProgress(const std::vector<ProgressLeg>& legs);
    void playStarLit();
    void playResult();
    void animationChontOut();
    void setAtrChangeAnimat();
    void animationAstrology();
    void animationBreakOut();
    void animationChongpoOut();

    engine::Widget* mRoot = nullptr;
    ASTROLOGY_TYPE mLastOpType = ASTROLOGY_NONE;
    int mHeroStars = 0;
    int mProgressRun = 0;  // only the latest replay moves the bar
};
