#include "core/net/AbstractCommunicator.h"

#include <json/value.h>

#include <algorithm>

#include "core/JsonRead.h"
#include "core/net/ICommListener.h"

void AbstractCommunicator::addListener(ICommListener* listener) {
    if (listener && std::find(mListeners.begin(), mListeners.end(), listener) == mListeners.end())
        mListeners.push_back(listener);
}

void AbstractCommunicator::removeListener(ICommListener* listener) {
    std::erase(mListeners, listener);
}

void AbstractCommunicator::recvMessage(int command, const char* json) {
    Json::Value root;
    if (!json || !*json || !json::parse(json, root)) return;
    // By position: listeners come and go while they are called.
    for (size_t i = 0; i < mListeners.size(); ++i)
        mListeners[i]->onRecvMessage(command, json);
}

void AbstractCommunicator::sendMessage(int, const char*) {}

void AbstractCommunicator::constructErrorMessage(int command, const char* text) {
    Json::Value root;
    root["result"] = 0;
    root["msg"] = text;
    recvMessage(command, json::write(root).c_str());
}
