/// What stands around the chapter map: the resource bar and the buttons that jump along the map.
#pragma once

#include "campaign/ICampaignView.h"
#include "engine/scene/Layer.h"

namespace engine {
class Widget;
}
class LayerChapter;

class LayerFrame : public engine::Layer, public ICampaignFrame {
public:
    static LayerFrame* create() { return engine::create<LayerFrame>(); }
    bool init() override;
    void onEnter() override;

    void switchLayerChapter(CHAPTER_TYPE page, int zOrder) override;
    /// Off while the barrier page covers frame and map.
    void setFrameEnabled(bool enabled);

private:
    ~LayerFrame() override;
    void onChapterIndexBtnClicked(int index);
    void goBack();

    engine::Widget* mPanel = nullptr;
    LayerChapter* mMap = nullptr;  // the only page that there is
};
