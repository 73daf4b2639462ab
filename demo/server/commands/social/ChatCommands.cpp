// The chat: players' lines to the world, a guild or one person, the residents' small talk, and the notices.

#include "commands/social/Guilds.h"
#include "social/chat/ChatCommand.h"
#include "world/Module.h"

namespace {

constexpr int kPause = 3;  // seconds between two lines of a player; the game itself waits longer
constexpr int kTalkInterval = 25, kNoticeInterval = 180;

constexpr const char* kSmallTalk[] = {
    "有没有人一起打世界首领？", "刚在客栈招到一位紫将，开心！", "互加好友，每天送体力～",
    "这一关的首领也太硬了吧……", "前排放个肉盾，后排就稳了。",   "竞技场又被人挤下去了，等我回来！",
    "迷宫里的宝箱别忘了开。",   "帮派收人，天天上线的来。",     "谁又抢了我的碎片？站出来！",
    "装备先强化武器，准没错。", "今天的签到都领了吗？"};
constexpr const char* kGuildTalk[] = {"今天的捐献我已经交啦。", "大家加把劲，帮派快升级了！", "各位同门好！"};
constexpr const char* kAnswers[] = {"幸会幸会！", "正在闯关，回头聊～", "好说，记得互送体力哦。"};
constexpr const char* kNotices[] = {"欢迎来到江湖！广交好友，每日互赠体力，闯关更轻松。",
                                    "江湖告示：适度游戏益脑，沉迷游戏伤身。",
                                    "江湖告示：请勿向任何人透露您的账号和密码。"};

/// They take turns by the clock: small talk shouldn't change anybody's luck.
template <class List>
auto inTurn(const List& list, int interval) {
    // The clock's step number, wrapped round the list: with 11 lines and an interval of 25, second
    // 260 gives index 10, the last, and second 275 gives 0 again. The list mustn't be empty, as
    // that would divide by zero. The element is returned as a copy, so the list may be a
    // temporary.
    return list[calendar::localSecond() / interval % std::size(list)];
}

std::string timeText() {
    const std::tm now = calendar::local();
    char text[32];
    // strftime() returns how many characters it wrote, which becomes the string's length: 19 for
    // this format, well within the buffer.
    return {text, std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &now)};
}

// Builds the whole message, a list with a single line, in the form that goes to the hearers and
// back to the speaker alike.
Json::Value lineOf(const Role& speaker, int channel, const std::string& text) {
    Json::Value data;
    Json::Value& line = data["msgList"].append({});
    line["msgtype"] = channel;
    line["msgstr"] = text;
    line["msgtime"] = timeText();
    line["characterId"] = speaker.id();
    line["nickName"] = speaker.name();
    line["vipLvl"] = speaker.number("vipLevel");
    line["level"] = speaker.level();
    line["resId"] = speaker.protagonist()["templateId"];
    return data;
}

/// To all others who are there, in the world or in his guild.
void spread(const Role& speaker, int channel, const Json::Value& line) {
    // The speaker is left out because say() returns the line to him as its reply. Guild lines go
    // by equal "bangpaiId", which relies on say() refusing a speaker without a guild: otherwise
    // others without one could match him.
    for (const Role* hearer : speaker.world().online())
        if (hearer != &speaker &&
            (channel == kChatWorld || hearer->number("bangpaiId") == speaker.number("bangpaiId")))
            hearer->push(kChatLines, line);
}

void whisper(Request& request, const Json::Value& line) {
    const Role& other = request.world.role(request.number("friendId"));
    require(&other != &request.role, "不能和自己私聊");
    // A resident needn't be online, as he answers at once with one of kAnswers, chosen by the
    // second.
    require(other.isResident() || request.world.isOnline(other), "对方不在线");
    other.push(kChatLines, line);
    if (other.isResident()) request.role.push(kChatLines, lineOf(other, kChatPrivate, inTurn(kAnswers, 1)));
}

Json::Value say(Request& request) {
    Role& role = request.role;
    const int channel = request.number("msgtype");
    const std::string text = request.text("msgstr");
    require(channel >= kChatWorld && channel <= kChatPrivate, "没有这个频道");
    require(channel != kChatGuild || role.number("bangpaiId") > 0, "加入帮派才能发言！");
    require(!text.empty(), "请输入内容！");
    // size() counts bytes, not characters; a common Chinese character takes three in UTF-8.
    require(text.size() <= kChatMostBytes, "输入的内容太长！");
    // Null before his first line, which reads as 0 and lets it pass. After a line at second 100
    // the next may come at 103. The checks above come first, so a line that they refuse starts no
    // pause.
    Json::Value& last = role.today("chat")["last"];
    require(calendar::now() - last.asInt64() >= kPause, "发送消息太频繁！");
    last = calendar::now();

    const Json::Value line = lineOf(role, channel, text);
    if (channel == kChatPrivate)
        whisper(request, line);
    else
        spread(role, channel, line);
    role.did(Deed::Chatted);
    return success(line);
}

void talkToWorld(World& world) {
    const Role& speaker = *inTurn(world.residents(), 1);
    spread(speaker, kChatWorld, lineOf(speaker, kChatWorld, inTurn(kSmallTalk, kTalkInterval)));
}

void talkInGuilds(World& world) {
    constexpr int kInterval = 4 * kTalkInterval;
    for (const Json::Value& guild : guilds::all(world)) {
        std::vector<const Role*> talkers;
        // find() may give nothing for a member, and a player mustn't be made to speak, so only
        // residents that it finds are taken.
        for (const Json::Value& member : guild["members"])
            if (const Role* role = world.find(member["id"].asInt()); role && role->isResident())
                talkers.push_back(role);
        // inTurn() can't choose from an empty list.
        if (talkers.empty()) continue;
        const Role& speaker = *inTurn(talkers, kInterval);
        spread(speaker, kChatGuild, lineOf(speaker, kChatGuild, inTurn(kGuildTalk, kInterval)));
    }
}

void announce(World& world) {
    constexpr int kClockSlack = 60;  // a notice that seems to be ahead of its time never rolls
    Json::Value data;
    Json::Value& notice = data["noticeList"].append({});
    notice["id"] = 1;
    notice["title"] = "公告";
    notice["content"] = inTurn(kNotices, kNoticeInterval);
    notice["repMinute"] = 1;
    // At second 1000 the notice runs from 940 to 1180, which is when the next announce() is due.
    notice["starttime"] = calendar::now() - kClockSlack;
    notice["endtime"] = calendar::now() + kNoticeInterval;
    for (const Role* player : world.online())
        player->push(kChatNotices, data);
}

void greet(Role& role, Json::Value&) {
    Json::Value data;
    data["msgtype"] = kChatSystem;
    data["msgstr"] = "文明聊天，以武会友。轻点别人的发言，可以加好友或私聊。";
    data["msgtime"] = timeText();
    role.push(kChatSystemLine, data);
}

// The timers run at the same intervals that inTurn() is given for the texts: a shorter timer would
// repeat a text, a longer one would skip some.
const Module kChat([](Module& module) {
    module.command(kChatLines, say);
    module.every(kTalkInterval, talkToWorld);
    module.every(4 * kTalkInterval, talkInGuilds);
    module.every(kNoticeInterval, announce);
    module.onLogin += greet;
});

}  // namespace
