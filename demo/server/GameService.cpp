#include "GameService.h"

#include <zlib.h>

#include "core/GameSettings.h"
#include "core/JsonRead.h"
#include "core/net/Message.h"

namespace {

constexpr int kHeartbeat = 1;
constexpr int kLogin = 11000;
constexpr int kLoginElsewhere = 905;
constexpr int kPaid = 99003;
constexpr size_t kLargestFrame = 65536;

std::string deflated(const std::string& text) {
    uLongf size = compressBound(text.size());
    std::string bytes(size, '\0');
    compress(reinterpret_cast<Bytef*>(bytes.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
             text.size());
    bytes.resize(size);
    return bytes;
}

}  // namespace

Json::Value success(const Json::Value& data) {
    Json::Value root;
    root["result"] = 1;
    root["msg"] = "";
    root["data"] = data;
    return root;
}

Json::Value refusal(const std::string& message) {
    Json::Value root;
    root["result"] = 0;
    root["msg"] = message;
    return root;
}

Command asPlayer(Json::Value (*command)(Player& player, const Json::Value& body)) {
    return [command](Request& request) {
        if (!request.player) return refusal("请先登录");
        request.player->passTime();
        return command(*request.player, request.body);
    };
}

GameService::GameService(Network& network) : mNetwork(network) {
    mCrypt.setKey(GameSettings::getInstance().cipherKey.data());
    addLoginCommands(mCommands);
    addCityCommands(mCommands);
    addCampaignCommands(mCommands);
}

void GameService::reset() {
    mWorld.clear();
    received = Json::arrayValue;
    silent.clear();
    replies.clear();
    joined = 1;
    mHeld.clear();
    mHeldCount = 0;
}

void GameService::onData(Link& link) {
    while (link.in.size() >= Message::kHeaderSize) {
        size_t length = TEACrypt::charToUint32(&link.in[Message::kLengthOffset]);
        size_t size = length + Message::kLengthBase;
        if (size <= Message::kHeaderSize || size > kLargestFrame) return link.drop();
        if (link.in.size() < size) return;
        auto message = Message::createReceived(link.in.data(), size);
        link.in.erase(0, size);
        mCrypt.decrypt(message->getBuffer().data(), message->getBuffer().size());
        onFrame(link, message->getCommand(), {mCrypt.getBuffer(), mCrypt.getBufferSize()});
    }
}

void GameService::onFrame(Link& link, int command, const std::string& body) {
    Json::Value entry;
    entry["command"] = command;
    entry["body"] = body;
    received.append(entry);

    std::string reply = answer(link, command, body);
    if (silent.count(command)) return;
    if (auto other = replies.extract(command)) reply = other.mapped();
    mHeld += frame(command, reply);
    if (++mHeldCount < joined) return;
    link.send(mHeld);
    mHeld.clear();
    mHeldCount = 0;
}

std::string GameService::answer(Link& link, int command, const std::string& body) {
    if (command == kHeartbeat) return "{}";
    Json::Value parsed(Json::objectValue);
    if (!body.empty() && !json::parse(body, parsed)) return json::write(refusal("请求格式错误"));
    Player* player = link.userId ? mWorld.find(link.door(), link.userId) : nullptr;
    Request request{mWorld, link.door(), link.userId, player, parsed};

    auto known = mCommands.find(command);
    if (known != mCommands.end()) {
        std::string reply = json::write(known->second(request));
        if (command == kLogin && link.userId) kickOthers(link);
        return reply;
    }
    if (!player) return json::write(refusal("请先登录"));
    // Whatever the player's client does with the reply, it finds his own numbers there.
    Json::Value data = player->resources();
    data["changeInfo"] = player->resources();
    return json::write(success(data));
}

void GameService::kickOthers(const Link& link) {
    for (const auto& other : mNetwork.links()) {
        if (other.get() == &link || other->door() != link.door() || other->userId != link.userId) continue;
        other->send(frame(kLoginElsewhere, json::write(success())));
        other->userId = 0;
    }
}

void GameService::push(int command, const std::string& json) {
    for (const auto& link : mNetwork.links())
        if (link->door() >= 0) link->send(frame(command, json.empty() ? properPush(command, *link) : json));
}

std::string GameService::properPush(int command, const Link& link) {
    constexpr int kBoughtGold = 60;
    Player* player = link.userId ? mWorld.find(link.door(), link.userId) : nullptr;
    if (command != kPaid || !player) return json::write(success());
    for (const char* sum : {"gold", "totalPay", "vipexp"})
        player->add(sum, kBoughtGold);
    if (player->number("payReward") == 0) player->role["payReward"] = 1;
    Json::Value data;
    for (const char* key : {"gold", "vipLevel", "vipexp", "payReward", "totalPay"})
        data[key] = player->role[key];
    data["presentGold"] = 0;
    data["buyItemId"] = 1;
    data["monthcard"] = 0;
    return json::write(success(data));
}

std::string GameService::frame(int command, const std::string& json) {
    std::string body = deflated(json);
    mCrypt.encrypt(body.data(), static_cast<unsigned>(body.size()));
    return Message::createMessage(mCrypt.getBuffer(), mCrypt.getBufferSize(), command)->getBuffer();
}
