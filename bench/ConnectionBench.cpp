// What the player's largest reply costs on its way from the server to the game.
#include <benchmark/benchmark.h>
#include <zlib.h>

#include "core/GameSettings.h"
#include "core/JsonRead.h"
#include "core/login/LoginController.h"
#include "core/login/LoginModel.h"
#include "core/net/ICommListener.h"
#include "core/net/Message.h"
#include "core/net/SocketCommunicator.h"
#include "core/net/TEACrypt.h"
#include "engine/scene/Director.h"
#include "support/LoopbackServer.h"

namespace {

constexpr int kLogin = 11000;
constexpr int kHeroList = 10005;

// The numbers vary from hero to hero, so the list packs less tightly than one hero repeated would.
Json::Value heroList(int count) {
    Json::Value root;
    root["result"] = 1;
    root["msg"] = "";
    for (int i = 0; i < count; ++i) {
        Json::Value hero;
        hero["name"] = "英雄" + std::to_string(i);
        const char* numbers[] = {"id",       "templateId", "battleflag", "level",   "stars",
                                 "exp",      "maxExp",     "type",       "atk",     "pdd",
                                 "mdd",      "hp",         "advLvl",     "atkID",   "a_sklID",
                                 "p1_sklID", "p2_sklID",   "p3_sklID",   "weapon",  "head",
                                 "body",     "earring",    "warhorse",   "warbook", "battlePower"};
        for (const char* key : numbers)
            hero[key] = static_cast<int>(lrand48() % 100000);
        // Fractions in steps of a thousandth, from 0 to 0.999.
        for (const char* key : {"criPrb", "criRes", "criCoe", "coeRes", "ctrPrb", "miss", "hit"})
            hero[key] = static_cast<int>(lrand48() % 1000) / 1000.0;
        root["data"].append(hero);
    }
    return root;
}

// Builds a reply as the server sends it: compressed, then encrypted with the game's key, then put
// behind a message header. The game undoes these steps in reverse, so their order must stay.
std::string frameOf(int command, const std::string& text) {
    uLongf size = compressBound(text.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
             text.size());
    TEACrypt crypt;
    crypt.setKey(GameSettings::getInstance().cipherKey.data());
    // compress has lowered size from the upper bound to the bytes really written; packed itself is
    // still longer, and its tail must not be sent.
    crypt.encrypt(packed.data(), static_cast<unsigned>(size));
    return Message::createMessage(crypt.getBuffer(), crypt.getBufferSize(), command)->getBuffer();
}

/// The last to hear the reply: the game's own listeners have read it by then.
struct LastListener : ICommListener {
    void onRecvMessage(int, const char*) override { ++replies; }
    int replies = 0;
};

void BM_HeroListFromSocketToListeners(benchmark::State& state) {
    const std::string reply = frameOf(kHeroList, json::write(heroList(200)));
    // Answers one request at a time, and the first answer differs: the loop starts with the
    // login's and switches to the hero list after each round.
    LoopbackServer server([&](LoopbackServer::Peer& peer) {
        // After the role login, whatever is asked, the answer is the hero list.
        for (std::string answer = frameOf(kLogin, R"({"result":1})");; answer = reply) {
            // Fewer bytes than a header mean that the connection has ended, and with it this
            // peer's work.
            std::string head = peer.read(Message::kHeaderSize);
            if (head.size() < Message::kHeaderSize) return;
            // Length field plus kLengthBase is the whole message; less the header already read,
            // the body remains. It is read and dropped so that the next read begins at a header.
            peer.read(TEACrypt::charToUint32(&head[Message::kLengthOffset]) + Message::kLengthBase -
                      head.size());
            peer.write(answer);
        }
    });
    // A reference into the login model, filled in before startSocket() so that the game connects
    // to the local server.
    tagServerParam& chosen = LoginModel::getInstance()->getServerParam();
    chosen.ip = "127.0.0.1";
    chosen.port = std::to_string(server.port());

    LastListener listener;
    auto& communicator = *SocketCommunicator::getInstance();
    // Called only so that the controller exists before the listener below is added, which is meant
    // to be the last.
    LoginController::getInstance();
    communicator.addListener(&listener);
    communicator.startSocket();
    // Runs frames until one more reply has been counted; without a reply it would not return.
    auto hearNext = [&] {
        for (int before = listener.replies; listener.replies == before;)
            engine::Director::getInstance().frame(false);
    };
    // Left out, the first timed round would end with the login's answer instead of its own.
    hearNext();  // the answer to the role login
    for (auto _ : state) {
        communicator.sendMessage(kHeroList, "");
        hearNext();
    }
    // The size on the wire, compressed and with its header, not that of the JSON text.
    state.counters["bytes"] = static_cast<double>(reply.size());
    // The listener lives on this function's stack, so it has to be taken off before the function
    // returns.
    communicator.removeListener(&listener);
    communicator.clear();
}
// Real time, because part of each round is spent waiting for the server, which the main thread's
// CPU time would miss.
BENCHMARK(BM_HeroListFromSocketToListeners)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
