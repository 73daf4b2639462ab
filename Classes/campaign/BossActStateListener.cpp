/*
 * Listens on the socket for as long as the instance exists and waits for the push that says
 * whether the boss is open. The flag goes into MainModel, whose observers are then told. Other
 * commands are ignored.
 */
#include "campaign/BossActStateListener.h"

#include <utility>

#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/SocketCommunicator.h"

namespace {

constexpr int kBossOpensOrCloses = 99004;

}  // namespace

BossActStateListener* BossActStateListener::mInstance = nullptr;

BossActStateListener* BossActStateListener::getInstance() {
    if (!mInstance) mInstance = new BossActStateListener;
    return mInstance;
}

void BossActStateListener::destroyInstance() {
    delete std::exchange(mInstance, nullptr);
}

BossActStateListener::BossActStateListener() {
    SocketCommunicator::getInstance()->addListener(this);
}

BossActStateListener::~BossActStateListener() {
    SocketCommunicator::getInstance()->removeListener(this);
}

void BossActStateListener::onRecvMessage(int command, const char* json) {
    if (command == kBossOpensOrCloses) parseBossActStatePushMsg(json);
}

void BossActStateListener::parseBossActStatePushMsg(const char* json) {
    Json::Value root;
    // An unreadable message or one that reports an error leaves the old flag and notifies nobody.
    if (!json::parse(json, root) || throwException(root)) return;
    MainModel* player = MainModel::getInstance();
    // Stored before the notification, so observers already read the new state.
    player->bossOpenFlag = json::getInt(json::get(root, "data"), "openFlag") != 0;
    ObserverParam event{player, nullptr, kBossOpensOrCloses};
    player->notifyObservers(&event);
}
