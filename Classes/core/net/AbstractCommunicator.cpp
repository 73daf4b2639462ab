/*
 * Spreads each message to the listeners while its text and parsed root stand in handedOut, where
 * read finds them for whoever asks with the same pointer. Failures built by constructErrorMessage
 * take the same way.
 */
#include "core/net/AbstractCommunicator.h"

#include <json/value.h>

#include "core/JsonRead.h"

namespace {

struct Parsed {
    const char* text = nullptr;
    std::shared_ptr<const Json::Value> root;
};
Parsed handedOut;

}  // namespace

void AbstractCommunicator::addListener(ICommListener* listener) {
    mListeners.add(listener);
}

void AbstractCommunicator::removeListener(ICommListener* listener) {
    mListeners.remove(listener);
}

std::shared_ptr<const Json::Value> AbstractCommunicator::read(const char* json) {
    if (!json) return nullptr;
    // Compares addresses, not contents: a copy of the same text is parsed anew.
    if (json == handedOut.text) return handedOut.root;
    auto root = std::make_shared<Json::Value>();
    return json::parse(json, *root) ? root : nullptr;
}

void AbstractCommunicator::recvMessage(int command, const char* json) {
    const auto root = read(json);
    if (!root) return;
    const Parsed outer = std::exchange(handedOut, {json, root});  // a listener may cause another message
    mListeners.forEachAndNewcomers([&](ICommListener& listener) { listener.onRecvMessage(command, json); });
    // Listeners still waiting for the outer message find its root again. After the outermost one
    // this is empty, so a later text at the same address isn't mistaken for the old one.
    handedOut = outer;
}

void AbstractCommunicator::sendMessage(int, const char*) {}

void AbstractCommunicator::constructErrorMessage(int command, const char* text) {
    Json::Value root;
    root["result"] = 0;
    root["msg"] = text;
    recvMessage(command, json::write(root).c_str());
}
