/// For tests of what the player owns: tables of the test's own, replies by hand, and nothing left behind.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "core/Observer.h"
#include "core/login/DataCollection.h"
#include "core/net/ICommListener.h"
#include "core/net/SocketCommunicator.h"
#include "core/tables/DataManager.h"
#include "engine/base/Ref.h"
#include "support/readJson.h"

class Possessions : public testing::Test, public Observer {
protected:
    Possessions() { DataCollection::clearData(); }
    ~Possessions() override {
        SocketCommunicator::getInstance()->clear();
        DataCollection::clearData();
        engine::releaseLeftovers();
    }

    static void load(const char* table, const char* csv) {
        DataManager::getInstance()->getTable(table)->loadText(csv);
    }

    /// A reply that grants what was asked.
    static void answer(ICommListener* controller, int command, const std::string& data) {
        controller->onRecvMessage(command, ("{\"result\":1,\"data\":" + data + "}").c_str());
    }

    /// The ids of all events since the last call.
    std::vector<int> takeEvents() { return std::exchange(mEvents, {}); }
    void updateSelf(void* param) override { mEvents.push_back(static_cast<ObserverParam*>(param)->id); }

private:
    std::vector<int> mEvents;
};
