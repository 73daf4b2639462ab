/// What ChatController knows of the chat window and of the notice ticker.
#pragma once

class IChatView {
public:
    virtual void onRecvChatMessage() = 0;

protected:
    ~IChatView() = default;
};

class INoticeView {
public:
    virtual void onRecvNoticeMessage() = 0;

protected:
    ~INoticeView() = default;
};
