/// A line of the chat, and a notice that rolls over the city.
#pragma once

#include <string>

#include "social/chat/ChatCommand.h"

struct CHAT_CONTENT {
    int id = 0;  ///< the sender's; 0 for the system, and a notice's own
    int type = 0;
    int vip = 0;
    int level = 0;
    int resId = 0;
    std::string time;  ///< date and time of day, with a blank between them
    std::string name;
    std::string text;  ///< as it is shown, with the sender before it
    int height = 0;
    int firstLineBytes = 0;  ///< of the text, behind the time and the icons
    bool isRead = false;
};

struct SysNotice {
    int id = 0;
    int type = kChatNotice;
    int repMinute = 0;     ///< how many more times it rolls
    std::string timeText;  ///< when it came, by the device's clock
    int starttime = 0;
    int endtime = 0;
    std::string title;
    std::string content;
    int serial = 0;  ///< tells it from all others: the server may send an id twice
};
