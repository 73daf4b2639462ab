/// The chat window: the lines of one channel, a box to write in, and a small popup for a line's sender.
#pragma once

#include "social/chat/ChatRecords.h"
#include "social/chat/ChatViews.h"
#include "ui/kit/PopupLayer.h"
#include "ui/kit/TabRow.h"

namespace engine {
class ListView;
class TextBox;
}  // namespace engine

class LayerChat : public PopupLayer, public IChatView {
public:
    static LayerChat* create() { return engine::create<LayerChat>(); }
    LayerChat();
    ~LayerChat() override;
    bool init() override;

    /// Turns to the private channel, with this player as the addressee.
    void talkTo(int roleId, const std::string& name);

    void onRecvChatMessage() override;
    void onExit() override;

private:
    void initUI();
    void initPopupUI();
    void switchState(FRIEND_CHAT_TYPE channel);
    /// Adds the lines that have no row yet. The others keep theirs, on which a finger may be resting.
    void updateChatContent();
    engine::Widget* createRow(const CHAT_CONTENT& line);
    void onBtnChatClicked(const CHAT_CONTENT& line);
    void showAddressee();
    void send();

    TabRow mTabs;
    engine::ListView* mList = nullptr;
    engine::TextBox* mInput = nullptr;
    engine::Widget* mPopup = nullptr;

    FRIEND_CHAT_TYPE mChannel = kChatWorld;
    int mTargetId = 0;  ///< the addressee; 0 outside the private channel
    std::string mTargetName;
    CHAT_CONTENT mTouched;  ///< whose sender the popup shows
    int mLastSendTime = 0;
};
