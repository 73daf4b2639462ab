/*
 * Routes three server messages to handlers that turn their JSON into records and store them in
 * FriendModel. The views are then called without data and read the model themselves, so storing
 * has to come before the call. The controller keeps plain pointers to one chat window and one
 * ticker and doesn't own them, so each must take itself off before it is destroyed.
 */
#include "social/chat/ChatController.h"

#include "Utils/Format.h"
#include "Utils/TimeUtils.h"
#include "social/friends/FriendModel.h"

ChatController::ChatController() {
    neverRepeat({kChatLines});
    route(kChatLines, &ChatController::parseLines);
    route(kChatSystemLine, &ChatController::parseSystemLine);
    route(kChatNotices, &ChatController::parseNotices);
}

void ChatController::onSendMessage(int friendId, int msgtype, const std::string& msgstr) {
    sendRequest(kChatLines, {{"friendId", friendId}, {"msgtype", msgtype}, {"msgstr", msgstr}});
}

void ChatController::onRemoveView(const IChatView* view) {
    if (mView == view) mView = nullptr;
}

void ChatController::onRemoveNoticeView(const INoticeView* view) {
    if (mNoticeView == view) mNoticeView = nullptr;
}

void ChatController::parseLines(const Json::Value& data) {
    FriendModel* model = FriendModel::getInstance();
    for (const Json::Value& entry : json::getArray(data, "msgList")) {
        const CHAT_CONTENT line{.id = json::getInt(entry, "characterId"),
                                .type = json::getInt(entry, "msgtype"),
                                .vip = json::getInt(entry, "vipLvl"),
                                .level = json::getInt(entry, "level"),
                                .resId = json::getInt(entry, "resId"),
                                .time = json::getString(entry, "msgtime"),
                                .name = json::getString(entry, "nickName"),
                                .text = json::getString(entry, "msgstr")};
        // Guild and private lines are stored twice, once in their own channel and once in the
        // world channel, which thereby shows everything. The two copies carry separate read marks.
        if (line.type == kChatGuild) model->addGroupChatMessage(line);
        if (line.type == kChatPrivate) model->addPrivateChatMessage(line);
        model->addPublicChatMessage(line);
    }
    // One call covers the whole batch, however many lines it held.
    if (mView)
        mView->onRecvChatMessage();
    else
        notifyObservers(nullptr);
}

void ChatController::parseSystemLine(const Json::Value& data) {
    // The id stays 0 and the name empty, as no player stands behind the line.
    FriendModel::getInstance()->addPublicChatMessage({.type = kChatSystem,
                                                      .time = json::getString(data, "msgtime"),
                                                      .name = "",
                                                      .text = json::getString(data, "msgstr")});
    // With no window open the line is just stored. Unlike players' lines, it isn't announced to
    // the observers.
    if (mView) mView->onRecvChatMessage();
}

void ChatController::parseNotices(const Json::Value& data) {
    FriendModel* model = FriendModel::getInstance();
    const std::tm now = getNowTime();
    // All notices of one message share this time. The blank between date and time of day is
    // needed, because getCurTime cuts the string there.
    const std::string time =
        format("%d-%d-%d %02d:%02d", now.tm_year, now.tm_mon, now.tm_mday, now.tm_hour, now.tm_min);
    for (const Json::Value& entry : json::getArray(data, "noticeList")) {
        SysNotice notice;
        notice.id = json::getInt(entry, "id");
        notice.repMinute = json::getInt(entry, "repMinute");
        notice.starttime = json::getInt(entry, "starttime");
        notice.endtime = json::getInt(entry, "endtime");
        notice.title = json::getString(entry, "title");
        notice.content = json::getString(entry, "content");
        // A notice goes two ways: into the ticker's queue with its repeat count and time window,
        // and into the chat as an ordinary line. Its title travels as the name, which
        // storeChatMessage doesn't put before the text of a notice.
        model->addSysNotice(notice);
        model->addPublicChatMessage({.id = notice.id,
                                     .type = kChatNotice,
                                     .time = time,
                                     .name = notice.title,
                                     .text = notice.content});
    }
    if (mNoticeView) mNoticeView->onRecvNoticeMessage();
}
