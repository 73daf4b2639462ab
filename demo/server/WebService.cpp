/*
 * Plays the web side of the game over HTTP: notices, server list, accounts, payments and updates,
 * and under /control/ the orders by which tests steer the server. onData gathers a request until
 * it is complete, then passes it to control, to the update service or to serve. The orders work on
 * state shared with the game and the network; those that touch the game are followed by passTime,
 * so that their effects go out at once.
 */
#include "WebService.h"

#include <algorithm>

#include "core/JsonRead.h"
#include "core/TextNumbers.h"
#include "core/net/UrlEncode.h"
#include "engine/base/Clock.h"
#include "world/Module.h"

namespace {

constexpr const char* kNotice =
    "<!DOCTYPE html><html><head><meta charset=\"utf-8\"><title>游戏公告</title></head><body>"
    "<h1>欢迎来到这片江湖</h1>"
    "<h2>新服今日开启</h2>"
    "<p>各位少侠：“初入江湖”虚位以待，登录即可结识九位英雄。</p>"
    "<h2>每日热饭</h2>"
    "<p>每日十二点与十八点，客栈备有热饭，可恢复体力。</p>"
    "<p>祝各位游戏愉快！</p></body></html>";

constexpr const char* kCustomerService =
    "<!DOCTYPE html><html><head><meta charset=\"utf-8\"><title>联系客服</title></head><body>"
    "<h1>联系客服</h1><p>少侠有何疑问？掌柜随时恭候。</p>"
    "<h2>体力不够了？</h2><p>体力会慢慢恢复；午间和晚间，任务里还有客栈的热饭可领。</p>"
    "<h2>关卡打不过？</h2><p>给英雄升级、进阶，强化装备，再到阵型里排出追打。</p>"
    "<h2>兑换码在哪里用？</h2><p>点击头像，在系统设置中输入。</p></body></html>";

std::map<std::string, std::string> parsedQuery(std::string text) {
    std::map<std::string, std::string> query;
    while (!text.empty()) {
        // Both min calls turn "not found" into the end of the text or of the pair. In "a&b=2" the
        // equals sign lies beyond the first pair, so "a" gets an empty value and "b" is read in
        // the next turn.
        size_t end = std::min(text.find('&'), text.size());
        size_t equals = std::min(text.find('='), end);
        query[text.substr(0, equals)] =
            UrlEncode::Decode(equals < end ? text.substr(equals + 1, end - equals - 1) : "");
        // After the last pair end + 1 lies beyond the text; erase stops at its end, which leaves
        // it empty and ends the loop.
        text.erase(0, end + 1);
    }
    return query;
}

size_t contentLength(std::string head) {
    // Field names in HTTP may be written in either case, so a lowered copy of the head is
    // searched.
    std::transform(head.begin(), head.end(), head.begin(), [](unsigned char c) { return std::tolower(c); });
    size_t field = head.find("\ncontent-length:");
    // 16 is the length of the searched text, line break and colon included. A request without the
    // field counts as having no body.
    return field == head.npos ? 0 : std::max(leadingInt(head.substr(field + 16)), 0);
}

}  // namespace

WebService::WebService(Network& network, GameService& game, std::map<int, int> gamePorts, bool controls)
    : mNetwork(network), mGame(game), mGamePorts(std::move(gamePorts)), mControls(controls) {}

void WebService::onData(Link& link) {
    size_t headSize = link.in.find("\r\n\r\n");
    if (headSize == link.in.npos) return;
    std::string head = link.in.substr(0, headSize);
    // Until everything is there, `in` is left untouched and the next arrival starts over. A head
    // of 100 bytes that announces 20 needs 124, with the blank line's four.
    if (link.in.size() < headSize + 4 + contentLength(head)) return;
    std::string body = link.in.substr(headSize + 4);
    // One connection carries one request, so nothing in the buffer is kept for a following one.
    link.in.clear();

    size_t start = head.find(' ') + 1;
    std::string target = head.substr(start, head.find(' ', start) - start);
    size_t mark = std::min(target.find('?'), target.size());
    std::string path = target.substr(0, mark);
    // Without a question mark, mark + 1 would lie past the end and substr would throw; the min
    // makes it an empty query.
    Query query = parsedQuery(target.substr(std::min(mark + 1, target.size())));

    constexpr std::string_view kControl = "/control/";
    Answer answer;
    // Orders are neither listed in mRequests nor hit by mFailures, so the tests can still steer
    // while the web side fails. With controls off, such a path is treated like any other.
    if (mControls && path.starts_with(kControl)) {
        answer = control(path.substr(kControl.size()), query, body);
    } else {
        Json::Value request;
        request["path"] = target;
        request["body"] = body;
        mRequests.append(request);
        // While failures are due the update service isn't asked, so its waiting faults and noted
        // starts stay as they are. When it gives true, it has already answered on the link.
        if (mFailures == 0 && mUpdates.serve(link, path, query, head)) return;
        answer = mFailures > 0 ? Answer(500) : serve(path, body);
        // A count of 2 spoils two requests, and the third is served again.
        mFailures = std::max(mFailures - 1, 0);
    }
    link.send("HTTP/1.1 " + std::to_string(answer.status) + (answer.status == 200 ? " OK" : " Error") +
              "\r\nContent-Type: " + answer.type + "\r\nContent-Length: " +
              std::to_string(answer.body.size()) + "\r\nConnection: close\r\n\r\n" + answer.body);
    link.closeWhenSent();
}

WebService::Answer WebService::serve(const std::string& path, const std::string& body) {
    constexpr std::string_view kAccounts = "/userver/game/";
    const std::string html = "text/html; charset=utf-8";
    if (path == "/userver/game/notice") return {200, kNotice, html};
    if (path == "/mopa_android_client.index.php") return {200, kCustomerService, html};
    if (path.starts_with("/news/get.game.")) return {200, R"({"result":1})"};
    if (path == "/userver/game/getSvrList") return {200, json::write(success(serverList()))};
    if (path == "/store/paid") return {200, json::write(bookPayment(body))};
    // Comes after the notice and the server list, which share the prefix but need no body. The 5
    // skips "data=".
    if (path.starts_with(kAccounts) && body.starts_with("data=")) {
        Json::Value request;
        if (!json::parse(std::string_view(body).substr(5), request))
            return {200, json::write(refusal("请求格式错误"))};
        return {200, json::write(account(path.substr(kAccounts.size()), request))};
    }
    return 404;
}

Json::Value WebService::bookPayment(const std::string& body) {
    Json::Value request, payment;
    json::parse(body, request);
    // The server and the role arrive as text, and go on to the worlds as numbers.
    for (auto [key, from] : {std::pair{"server", "serverId"}, {"roleId", "roleId"}})
        payment[key] = leadingInt(json::getString(request, from));
    payment["orderID"] = json::getString(request, "orderID");
    payment["price"] = json::getInt(request, "price");
    if (!mGamePorts.contains(payment["server"].asInt())) return refusal("服务器不存在");
    Json::Value reply = mGame.worlds.control("paid", payment).value();
    // Runs the timers and sends the pushes now, so the player needn't wait for the next tick to
    // hear of his purchase.
    mGame.passTime();
    return reply;
}

Json::Value WebService::serverList() const {
    Json::Value list(Json::arrayValue);
    for (const ServerEntry& server : kServers) {
        Json::Value entry;
        entry["id"] = server.id;
        entry["name"] = server.name;
        entry["ip"] = "127.0.0.1";
        // at() throws for a missing key, so mGamePorts must have an entry for every server in
        // kServers.
        entry["port"] = mGamePorts.at(server.id);
        entry["status"] = server.status;
        list.append(entry);
    }
    return list;
}

Json::Value WebService::account(const std::string& action, const Json::Value& request) {
    std::string name = json::getString(request, "username");
    std::string password = json::getString(request, "password");
    int userId = json::getInt(request, "userID");
    auto known = mAccounts.find(name);
    if (action == "regUser" || action == "activeUser") {
        if (known != mAccounts.end()) return refusal("帐号已存在");
        // An id that the client brings is kept; otherwise the next number is given out.
        if (userId <= 0) userId = ++mLastUser;
        mAccounts[name] = {password, userId};
    } else if (action == "changePwd") {
        if (known == mAccounts.end() || known->second.first != password) return refusal("帐号或密码错误");
        known->second.first = json::getString(request, "newPassword");
        userId = known->second.second;
    } else if (action == "regTasteUser") {
        // Such a user gets a number but no entry in mAccounts. A later regUser that brings this
        // userID can put a name and password to it.
        userId = ++mLastUser;
    } else if (action != "login" || userId <= 0) {
        return refusal("帐号或密码错误");
    }
    Json::Value data;
    data["userID"] = userId;
    data["token"] = "token-" + std::to_string(userId);
    return success(data);
}

WebService::Answer WebService::control(const std::string& action, const Query& query,
                                       const std::string& body) {
    // Orders for the update service don't concern the worlds, so they return without passTime.
    if (auto answer = mUpdates.control(action, query, body)) return {200, *answer};
    auto number = [&query](const char* name) {
        auto value = query.find(name);
        return value == query.end() ? 0 : leadingInt(value->second);
    };
    // Built anew for each order, because the functions refer to this call's query and body. None
    // of them runs before the lookup below has found it.
    const std::map<std::string, std::function<void()>> actions = {
        {"reset",
         [&] {
             // Accounts are forgotten, but mLastUser goes on counting, so new users don't get
             // numbers given out earlier. Listeners closed by "refuse" come back with "accept",
             // not here.
             mGame.reset();
             mAccounts.clear();
             mUpdates = {};
             mRequests = Json::arrayValue;
             mFailures = 0;
             mNetwork.pieceSize = 0;
             mNetwork.stalled = false;
         }},
        {"split", [&] { mNetwork.pieceSize = std::max(number("size"), 0); }},
        {"join", [&] { mGame.joined = std::max(number("count"), 1); }},
        {"stall", [&] { mNetwork.stalled = true; }},
        {"resume", [&] { mNetwork.stalled = false; }},
        {"long-words", [&] { mGame.longWords = true; }},
        {"silence", [&] { mGame.silent.insert(number("command")); }},
        {"drop",
         [&] {
             // Links to the web side, numbered -1, are spared: one of them is waiting for the
             // answer to this very order.
             for (auto& link : mNetwork.links())
                 if (link->server() >= 0) link->drop();
         }},
        {"refuse",
         [&] {
             // Only the listeners are closed; players already connected stay until "drop".
             for (auto& [server, port] : mGamePorts)
                 mNetwork.refuse(server);
         }},
        {"accept",
         [&] {
             // Port 0 is left out, since listening on it would open some free port that nobody was
             // told of.
             for (auto& [server, port] : mGamePorts)
                 if (port) mNetwork.listen(port, server);
         }},
        {"fail", [&] { mFailures = number("count"); }},
        {"clock", [&] { engine::Clock::shiftWall(number("shift")); }},
        {"timers", [&] { mGame.passTime(); }},
        {"reply", [&] { mGame.replies[number("command")] = body; }},
        {"push", [&] { mGame.push(number("command"), body); }},
        {"bytes",
         [&] {
             // Goes straight to the links as raw bytes, past the frames that GameService makes.
             for (auto& link : mNetwork.links())
                 if (link->server() >= 0) link->send(body);
         }},
    };
    // Kept out of the table because it can fail: an unknown way gives 400 and leaves the present
    // fault in place.
    if (action == "fault") {
        auto way = Fault::wayCalled(query.contains("way") ? query.at("way") : "");
        if (way) mGame.fault = {number("command"), *way};
        return way ? 200 : 400;
    }
    // These four only look, and return before passTime, so asking doesn't move the worlds on.
    if (action == "fault-met") return {200, mGame.fault.met ? "true" : "false"};
    if (action == "time") return {200, std::to_string(engine::Clock::wallSeconds())};
    if (action == "received") return {200, json::write(mGame.received)};
    if (action == "requests") return {200, json::write(mRequests)};
    auto known = actions.find(action);
    if (known == actions.end()) return controlWorld(action, query, body);
    known->second();
    mGame.passTime();
    return {200, "{}"};
}

WebService::Answer WebService::controlWorld(const std::string& action, const Query& query,
                                            const std::string& body) {
    if (action == "commands") return {200, json::write(Module::all().listCommands())};
    // Reading the list also empties it, so each call tells only what came since the last one.
    if (action == "unknown") return {200, json::write(std::exchange(mGame.unknown, Json::arrayValue))};
    Json::Value arguments(Json::objectValue);
    if (!body.empty() && !json::parse(body, arguments)) return 400;
    // Applied after the body, so a query argument replaces a body member of the same name.
    for (const auto& [name, text] : query) {
        int number = leadingInt(text);
        // Only text that survives the way to a number and back becomes one: "12" does, while "012"
        // and "12ab" stay text.
        arguments[name] = std::to_string(number) == text ? Json::Value(number) : Json::Value(text);
    }
    std::optional<Json::Value> reply = mGame.worlds.control(action, arguments);
    if (!reply) return 404;
    mGame.passTime();
    // The caller gets the bare data of a success. A refusal becomes 400, and its reason goes to
    // stderr only.
    if ((*reply)["result"] == 1) return {200, json::write((*reply)["data"])};
    std::fprintf(stderr, "demo_server: %s: %s\n", action.c_str(), (*reply)["msg"].asCString());
    return 400;
}
