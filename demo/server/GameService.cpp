/*
 * Takes the bytes that arrive on a link, cuts them into frames, has the worlds answer them and
 * sends the replies back compressed and encrypted. onData feeds onFrame, which records the request
 * and then either answers it or lets the set fault spoil it; pushes that the worlds have gathered
 * follow. Tests steer it through shared settings such as replies, silent, joined and fault, which
 * reset puts back. One cipher object serves both directions, so its buffer must be copied before
 * it is used again.
 */
#include "GameService.h"

#include <zlib.h>

#include "LongWords.h"
#include "core/GameSettings.h"
#include "core/JsonRead.h"
#include "core/net/Message.h"
#include "world/Module.h"

namespace {

constexpr int kHeartbeat = 1;
constexpr int kLogin = 11000;
constexpr int kLoginElsewhere = 905;
constexpr int kPaid = 99003;
// Counts the whole frame, header included.
constexpr size_t kLargestFrame = 65536;

std::string deflated(const std::string& text) {
    // compressBound gives the worst case to reserve; compress then writes the real size, to which
    // the string is cut.
    uLongf size = compressBound(text.size());
    std::string bytes(size, '\0');
    compress(reinterpret_cast<Bytef*>(bytes.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
             text.size());
    bytes.resize(size);
    return bytes;
}

}  // namespace

// The worlds get a function that tells whether a user is connected to a server. It looks through
// the links at each call and holds the network by reference, so the network must outlive this
// service.
GameService::GameService(Network& network)
    : worlds([&network](int server, int userId) {
          return std::ranges::any_of(network.links(), [&](const auto& link) {
              return link->server() == server && link->userId == userId;
          });
      }),
      mNetwork(network) {
    mCrypt.setKey(GameSettings::getInstance().cipherKey.data());
}

void GameService::reset() {
    worlds.clear();
    received = Json::arrayValue;
    silent.clear();
    replies.clear();
    // One reply at a time, so nothing is held back.
    joined = 1;
    longWords = false;
    fault = {};
    mHeld.clear();
    mHeldCount = 0;
}

// A call may bring part of a frame or several at once, so the loop takes complete ones from the
// front and leaves the rest in link.in for the next call.
void GameService::onData(Link& link) {
    while (link.in.size() >= Message::kHeaderSize) {
        size_t length = TEACrypt::charToUint32(&link.in[Message::kLengthOffset]);
        // The length field doesn't count the whole frame; kLengthBase makes up the difference.
        size_t size = length + Message::kLengthBase;
        // With a length out of range the start of the next frame can't be found either, so the
        // connection is given up.
        if (size <= Message::kHeaderSize || size > kLargestFrame) return link.drop();
        if (link.in.size() < size) return;
        auto message = Message::createReceived(link.in.data(), size);
        link.in.erase(0, size);
        mCrypt.decrypt(message->getBuffer().data(), message->getBuffer().size());
        // The body is copied into a string here, because encrypting the reply uses the same cipher
        // buffer.
        onFrame(link, message->getCommand(), {mCrypt.getBuffer(), mCrypt.getBufferSize()});
        sendPushes();
    }
}

void GameService::onFrame(Link& link, int command, const std::string& body) {
    Json::Value entry;
    entry["command"] = command;
    entry["body"] = body;
    received.append(entry);

    // Comes before answer, so that a fault can keep the request from being carried out at all.
    if (fault.strikes(command)) return answerWrongly(link, command, body);
    std::string reply = answer(link, command, body);
    // The command has been carried out by now; its reply is neither sent nor counted among the
    // held ones.
    if (silent.count(command)) return;
    // A dictated reply is taken out of the map as it is used, and the next request of that kind
    // gets the real one.
    if (auto other = replies.extract(command)) reply = other.mapped();
    mHeld += frame(command, reply);
    // With joined at 3, two replies wait and the third sends them together in a single piece.
    if (++mHeldCount < joined) return;
    link.send(mHeld);
    mHeld.clear();
    mHeldCount = 0;
}

void GameService::answerWrongly(Link& link, int command, const std::string& body) {
    using enum Fault::Way;
    // From now on strikes lets the command through, unless the fault is the barred one.
    fault.met = true;
    if (fault.way == Lost) return;
    if (fault.way == Refused || fault.way == Barred)
        return link.send(frame(command, json::write(refusal("服务器繁忙，请稍后再试"))));
    if (fault.way == Kicked) {
        link.userId = 0;
        link.send(frame(kLoginElsewhere, json::write(success())));
        // Unlike drop, this lets the notice go out first.
        return link.closeWhenSent();
    }
    // Only the ways that get this far reach the worlds; for those handled above nothing has been
    // changed.
    const std::string reply = frame(command, fault.spoil(answer(link, command, body)));
    if (fault.way == Dropped) return link.drop();
    if (fault.way != Silent) link.send(fault.way == Twice ? reply + reply : reply);
}

std::string GameService::answer(Link& link, int command, const std::string& body) {
    // Needs neither a login nor a world.
    if (command == kHeartbeat) return "{}";
    // An empty body passes as an object without members; only text that can't be parsed is
    // refused.
    Json::Value parsed(Json::objectValue);
    if (!body.empty() && !json::parse(body, parsed)) return json::write(refusal("请求格式错误"));
    std::optional<Json::Value> reply = worlds.answer(link.server(), link.userId, command, parsed);
    if (!reply) {
        // A test that dictates the answer needs no command.
        if (!replies.count(command) && !silent.count(command)) {
            std::fprintf(stderr, "demo_server: unknown command %d\n", command);
            unknown.append(command);
        }
        return json::write(refusal("未知的请求 " + std::to_string(command)));
    }
    // Asked after the worlds have answered, when the user's id shows whether the login was
    // accepted.
    if (command == kLogin && link.userId) kickOthers(link);
    if (longWords) lengthenWords(*reply);
    return json::write(*reply);
}

// Each world's list is emptied as it is read, so a push goes out once; if its user has no link at
// that moment, it is lost.
void GameService::sendPushes() {
    for (auto& [server, world] : worlds.all())
        for (const World::Push& push : std::exchange(world.pushes, {}))
            for (const auto& link : mNetwork.links())
                if (link->server() == server && link->userId == push.userId)
                    link->send(frame(push.command, json::write(push.reply)));
}

void GameService::passTime() {
    // While the network stalls, the worlds stand still too, and nothing is saved.
    if (mNetwork.stalled) return;
    worlds.passTime();
    sendPushes();
    worlds.save();
}

void GameService::kickOthers(const Link& link) {
    for (const auto& other : mNetwork.links()) {
        // The link that has just logged in carries the same user and server, so it must be left
        // out by its address.
        if (other.get() == &link || other->server() != link.server() || other->userId != link.userId)
            continue;
        other->send(frame(kLoginElsewhere, json::write(success())));
        // The old link stays connected but belongs to nobody, so pushes for the user no longer
        // reach it.
        other->userId = 0;
    }
}

// Goes to links that have a server. With an empty text the content is made for each link
// separately, and that can change the role behind it.
void GameService::push(int command, const std::string& json) {
    for (const auto& link : mNetwork.links())
        if (link->server() >= 0) link->send(frame(command, json.empty() ? properPush(command, *link) : json));
}

// For a payment this really credits the role before the reply is built, so the numbers sent are
// the new ones. Other commands, and links without a role, get a bare success.
std::string GameService::properPush(int command, const Link& link) {
    constexpr int kBoughtGold = 60;
    Role* role = link.userId ? worlds.world(link.server()).findByUser(link.userId) : nullptr;
    if (command != kPaid || !role) return json::write(success());
    Ledger(*role).gain({{kGold, kBoughtGold}, {kVipExperience, kBoughtGold}});
    role->add("totalPay", kBoughtGold);
    // Moves from 0 to 1 only; any other value is kept at later payments.
    if (role->number("payReward") == 0) role->record["payReward"] = 1;
    Json::Value data;
    for (const char* key : {"gold", "vipLevel", "vipexp", "payReward", "totalPay"})
        data[key] = role->record[key];
    data["presentGold"] = 0;
    data["buyItemId"] = 0;  // no product: a real payment comes through the web service
    data["monthcard"] = 0;
    return json::write(success(data));
}

// Compression has to come before encryption, since encrypted bytes hardly shrink. Requests take a
// simpler way: onData decrypts them and inflates nothing.
std::string GameService::frame(int command, const std::string& json) {
    std::string body = deflated(json);
    mCrypt.encrypt(body.data(), static_cast<unsigned>(body.size()));
    return Message::createMessage(mCrypt.getBuffer(), mCrypt.getBufferSize(), command)->getBuffer();
}
