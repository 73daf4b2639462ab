/// Sends the player's lines, and from the login on stores all lines and notices that come in FriendModel.
/// Its observers hear of players' lines while no chat window is open.
#pragma once

#include <string>

#include "core/Observer.h"
#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "social/chat/ChatViews.h"

class ChatController : public Singleton<ChatController>, public GameServerListener, public Observable {
public:
    /// The line is shown when the server sends it back. `friendId` is 0 outside the private channel.
    void onSendMessage(int friendId, int msgtype, const std::string& msgstr);

    // A new screen is built before the old one goes: a view only ever removes itself.
    void onSetView(IChatView* view) { mView = view; }
    void onRemoveView(const IChatView* view);
    void onSetNoticeView(INoticeView* view) { mNoticeView = view; }
    void onRemoveNoticeView(const INoticeView* view);

private:
    friend class Singleton<ChatController>;
    ChatController();

    void parseLines(const Json::Value& data);
    void parseSystemLine(const Json::Value& data);
    void parseNotices(const Json::Value& data);

    IChatView* mView = nullptr;
    INoticeView* mNoticeView = nullptr;
};
