// The mail box: the letters that `Role::post` puts into `state("inbox")`. Each gets a "stat" here.

#include "world/Module.h"

namespace {

// Lists letters, marks them opened, hands out their goods and deletes them. A letter's "stat" only
// rises, from unread through read to taken, and a missing one counts as unread. The handlers find
// letters through lettersOf, whose pointers lead into the stored inbox, so they hold only until
// removeLetters replaces the array. makeRoom runs when mail arrives and spares filled letters by
// the same test that guards deletion.
constexpr int kCapacity = 100;
constexpr int kAll = -1;
enum Stat { kUnread, kRead, kTaken };

bool isFilled(const Json::Value& letter) {
    return !letter["goods"].empty() && letter["stat"].asInt() < kTaken;
}

std::string dateOf(std::time_t time) {
    std::tm date{};
    char text[32];
    // The string's constructor reads the array after strftime has filled it; the length returned
    // leaves out the terminator.
    return {text, std::strftime(text, sizeof text, "%F %T", localtime_r(&time, &date))};
}

/// The one that the request names, or all.
std::vector<Json::Value*> lettersOf(Request& request) {
    const int id = request.number("mailId");
    std::vector<Json::Value*> letters;
    for (Json::Value& letter : request.role.state("inbox"))
        if (id == kAll || letter["id"].asInt() == id) letters.push_back(&letter);
    // An empty box fails here too, even when all letters are asked for, so callers may use front()
    // on the result.
    require(!letters.empty(), "邮件不存在");
    return letters;
}

// Asks once for each letter, from the first on; makeRoom's counter relies on that.
void removeLetters(Role& role, const std::function<bool(const Json::Value&)>& goes) {
    Json::Value kept(Json::arrayValue);
    for (const Json::Value& letter : role.state("inbox"))
        if (!goes(letter)) kept.append(letter);
    role.state("inbox") = kept;
}

Json::Value mailList(Request& request) {
    Json::Value data;
    data["mailCountMax"] = kCapacity;
    data["mailList"] = Json::arrayValue;
    for (const Json::Value& letter : request.role.state("inbox")) {
        Json::Value& mail = data["mailList"].append({});
        mail["id"] = letter["id"];
        mail["type"] = 1;
        mail["stat"] = letter["stat"].asInt();
        mail["sender"] = "江湖驿站";
        mail["title"] = letter["title"];
        mail["date"] = dateOf(letter["time"].asInt64());
        mail["content"] = letter["text"];
        mail["itemList"] = letter["goods"];
    }
    return success(data);
}

Json::Value openMail(Request& request) {
    // The maximum keeps a taken letter taken: stat 2 stays 2, while 0 becomes 1.
    for (Json::Value* letter : lettersOf(request))
        (*letter)["stat"] = std::max<int>((*letter)["stat"].asInt(), kRead);
    Json::Value data;
    data["mailId"] = request.number("mailId");
    return success(data);
}

Json::Value takeAttachments(Request& request) {
    const std::vector<Json::Value*> letters = lettersOf(request);
    require(std::ranges::any_of(letters, [](const Json::Value* letter) { return isFilled(*letter); }),
            "没有可领取的奖励");
    Goods goods;
    for (Json::Value* letter : letters) {
        // The goods are copied before the mark is set, since isFilled is false once a letter is
        // taken. Letters without goods get the mark as well.
        if (isFilled(*letter)) std::ranges::copy(toGoods((*letter)["goods"]), std::back_inserter(goods));
        (*letter)["stat"] = kTaken;
    }
    request.ledger.gain(goods);
    Json::Value data = request.ledger.changes();
    data["mailId"] = request.number("mailId");
    data["showItem"] = toJson(request.ledger.gains());
    return success(data);
}

Json::Value deleteMail(Request& request) {
    const int id = request.number("mailId");
    // For all letters this check is skipped: the filter below drops only taken ones, and an empty
    // box is then no error.
    require(id == kAll || !isFilled(*lettersOf(request).front()), "邮件中有可领取的奖励");
    removeLetters(request.role, [id](const Json::Value& letter) {
        return id == kAll ? letter["stat"].asInt() >= kTaken : letter["id"].asInt() == id;
    });
    Json::Value reply = success();
    reply["mailId"] = id;
    return reply;
}

/// A full box loses its oldest letters, but never one with something in it.
void makeRoom(Role& role, const Deed& deed) {
    if (deed.kind != Deed::GotMail) return;
    int excess = static_cast<int>(role.state("inbox").size()) - kCapacity;
    // With 103 letters excess is 3. A filled letter stops at the first test and uses up none of
    // it, so a later empty one goes instead; if all are filled, the box stays over its limit.
    if (excess > 0)
        removeLetters(role, [&](const Json::Value& letter) { return !isFilled(letter) && excess-- > 0; });
}

const Module kMail([](Module& module) {
    module.command(21001, mailList);
    module.command(21002, openMail);
    module.command(21003, takeAttachments);
    module.command(21004, deleteMail);
    module.onDeed += makeRoom;
    module.onNewRole += [](Role& role) {
        // The gift code in this text has to stay a key of kGifts in ProfileCommands.cpp.
        role.post("江湖须知", "少侠：每日签到与任务都有奖励，切莫错过。另附兑换码 JIANGHU，可在设置中兑换。");
        role.post("欢迎来到江湖", "少侠初入江湖，路途遥远。些许盘缠，聊表心意。\n愿你广交豪杰，名扬四海。",
                  parseGoods("11001,100|11002,10000|10011,5"));
    };
    module.onSeasoned += [](Role& role) {
        role.post("竞技场排名奖励", "少侠昨日在竞技场表现不凡，这是你应得的奖励。",
                  parseGoods("11003,500|11002,20000"));
    };
    module.onCrowded += [](Role& role) {
        while (role.state("inbox").size() < kCapacity)
            role.post("驿站的问候", "少侠别来无恙？", {{kCoin, 100}});
    };
});

}  // namespace
