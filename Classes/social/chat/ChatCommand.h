/// The numbers of the chat's messages, and the kinds of its lines.
#pragma once

enum ChatCommand {
    kChatSystemLine = 20000,  ///< pushed
    kChatNotices = 20001,     ///< pushed
    kChatLines = 20002,       ///< the request, its reply and a push
};

/// The first three are channels; the others only come from the server.
enum FRIEND_CHAT_TYPE { kChatWorld = 1, kChatGuild, kChatPrivate, kChatSystem, kChatNotice };

inline constexpr unsigned kChatMostBytes = 60;  ///< of a line that a player sends
