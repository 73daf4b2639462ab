/// The strip over the city in which the notices roll by, one after another; hidden while there is none.
#pragma once

#include "engine/scene/Layer.h"
#include "social/chat/ChatViews.h"

namespace engine {
class Text;
class Widget;
}  // namespace engine

class LayerChatMessage : public engine::Layer, public INoticeView {
public:
    static LayerChatMessage* create() { return engine::create<LayerChatMessage>(); }
    LayerChatMessage();
    ~LayerChatMessage() override;
    bool init() override;

    void onEnter() override { showNotice(); }
    void onRecvNoticeMessage() override { showNotice(); }

private:
    /// Begins anew with the first notice that is due.
    void showNotice();
    void callBackRollNotice();

    engine::Widget* mStrip = nullptr;
    engine::Text* mLabel = nullptr;
    int mSerial = 0;  ///< of the notice that rolls
};
