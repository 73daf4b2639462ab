/// The list of star camps, three to a page, with the totals of the selected one.
#pragma once

#include <vector>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "ui/kit/AccountView.h"

namespace engine {
class PageView;
class Widget;
}  // namespace engine

class StarsCampLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    static StarsCampLayer* create() { return engine::create<StarsCampLayer>(); }
    bool init() override;

    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    void freshLayerForBigLayer();
    void addPageDots();
    void showPageMarks();
    bool seesSelectedCamp() const;  ///< it may be on another page
    void setNewCampAnimation(int position);
    void freshCleckStarCamp(int position, float seconds);
    void setBigOrSmall(int position, float seconds);
    void setAttbrute();
    void turnPage(int by);
    void enterCamp();

    engine::Widget* mRoot = nullptr;
    engine::PageView* mPages = nullptr;
    std::vector<engine::Widget*> mCampNodes;
    std::vector<engine::Widget*> mPageDots;
};
