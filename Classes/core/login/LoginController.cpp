#include "core/login/LoginController.h"

#include "Utils/SystemUtils.h"
#include "core/CLocalData.h"
#include "core/JsonRead.h"
#include "core/LocalTimer.h"
#include "core/MainModel.h"
#include "core/TextNumbers.h"
#include "core/login/DataCollection.h"
#include "core/login/ILoginView.h"
#include "core/login/LoginModel.h"
#include "core/login/platform/HttpPublisher.h"
#include "core/login/platform/SDKComponent.h"
#include "core/login/screens/SceneLogout.h"
#include "core/net/HttpCommunicator.h"
#include "core/net/LoginCommand.h"
#include "core/net/SocketCommunicator.h"
#include "core/sdk/TalkingData.h"
#include "engine/base/Clock.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "lineup/formation/FormationModel.h"
#include "maincity/MainCityLoadingScene.h"
#include "shop/vip/FirstRechargeModel.h"
#include "shop/vip/Payment.h"
#include "shop/vip/VipModel.h"
#include "social/chat/ChatController.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

constexpr double kAnswerLost = 15;  // seconds: the time-out box comes a little later
constexpr int kChannelOfCreationReports = 1002;
/// The role login, as the tutorial knows it.
constexpr int kRoleLoginScreen = 10028;

constexpr char kLoginExpired[] = "登录失效，点击确定返回登录";

/// What the game server knows the player's account by.
Json::Value accountBody() {
    const LoginModel& model = *LoginModel::getInstance();
    Json::Value body;
    body["userId"] = leadingInt(model.getChannelUserId());
    body["token"] = model.getToken();
    return body;
}

void append(std::vector<std::string>& names, const Json::Value& list) {
    for (auto& name : json::toArray(list))
        names.push_back(json::toString(name));
}

/// To the city, unless the tutorial has something to tell first.
void leaveLoginScreen() {
    auto& director = engine::Director::getInstance();
    const auto toCity = [&director](float) { director.replaceScene(MainCityLoadingScene::create()); };
    GuideManager* guide = GuideManager::getInstance();
    if (!guide->isGuideExecutable(kRoleLoginScreen)) return toCity(0);

    // Its steps may lead to a scene of their own. That has come after this frame, and has ended the timer.
    guide->setCallBack(nullptr, [&director, toCity, login = engine::Weak(director.getRunningScene())](auto*) {
        director.getScheduler().post([toCity, login] {
            if (login) login->scheduleOnce("LoginController::leaveLoginScreen", toCity);
        });
    });
    guide->startGuide(kRoleLoginScreen);
}

}  // namespace

LoginController* LoginController::getInstance() {
    static auto* controller = new LoginController;
    return controller;
}

LoginController::LoginController() {
    HttpCommunicator::getInstance()->addListener(this);
    route(kLoginElsewhere, &LoginController::processLoginElsewhere);
    route(kLogout, &LoginController::processLogoutRet);
    routeUnchecked(kLoginAgain, &LoginController::processReconnectRet);
    route(kHeroList, &LoginController::proccessHeroListData);
    route(kRandomNames, &LoginController::processRandomNamesData);
    route(kItemList, &LoginController::processToolsData);
    route(kPaymentCame, &LoginController::processPayResult);
    route(kServerZones, &LoginController::processServerZoneList);
    for (int login : {kOldLogin, kLogin})
        routeUnchecked(login, [this](const Json::Value& root) { processLoginRoleData(root, false); });
    for (int creation : {kOldCreateRole, kCreateRole})
        routeUnchecked(creation, [this](const Json::Value& root) { processLoginRoleData(root, true); });
    for (int account : {kAccountLogin, kRegister, kChangePassword, kGuestLogin, kNewGuest, kNameGuest})
        routeUnchecked(account,
                       [this, account](const Json::Value& root) { processAccountData(account, root); });
}

LoginController::~LoginController() {
    engine::Director::getInstance().getScheduler().unscheduleAll(this);
    SDKComponent::releaseInstance();
}

void LoginController::onRemoveView(ILoginView* view) {
    if (mView == view) mView = nullptr;
}

// --- requests

void LoginController::loginAcount(const char*, const char*) {
    SDKComponent::getInstance()->login();
}

void LoginController::getServerZoneList() {
    Json::Value body;
    body["mac"] = getIdentify();
    body["channelId"] = SystemUtils::getChannelId();
    HttpCommunicator::getInstance()->sendGetZoneListMsg(kServerZones, json::write(body).c_str());
}

void LoginController::loginRole() {
    // The news of a payment may have been lost with the line.
    const bool isStale = SocketCommunicator::getInstance()->isRenewalDue() || awaitsPayment() ||
                         Payment::getInstance()->isInStore();
    sendRequest(mRoleLoggedIn && !isStale ? kLoginAgain : kLogin, accountBody());
}

bool LoginController::awaitsPayment() const {
    return mRoleLoggedIn && Payment::isAwaited();
}

void LoginController::createRole(const std::string& name, int heroId) {
    if (!mCreationAsked) mCreationAsked = engine::Clock::seconds();
    Json::Value body = accountBody();
    body["petId"] = heroId;
    body["nickName"] = name;
    body["channelId"] = SystemUtils::getChannelId();
    sendRequest(kCreateRole, body);
}

void LoginController::sendGetRandomNameMsg(bool male) {
    sendRequest(kRandomNames, {{"sex", male ? 0 : 1}});
}

void LoginController::sendGetHeroDataMsg() {
    sendRequest(kHeroList);
}

void LoginController::sendGetToolsMsg() {
    sendRequest(kItemList);
}

void LoginController::sendLogoutMsg() {
    sendRequest(kLogout);
}

void LoginController::submitExtraData(int kind) {
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    const tagServerParam& server = LoginModel::getInstance()->getServerParam();
    SDKComponent::getInstance()->submitExtraData({
        .dataType = kind,
        .roleID = std::to_string(role.id),
        .roleName = role.name,
        .roleLevel = HeroModel::getInstance()->getMainHeroLevel(),
        .serverID = leadingInt(server.id),
        .serverName = server.name,
        .moneyNum = role.gold,
        .roleVip = role.vipLevel,
        .roleGroup = role.bangpaiName,
    });
}

std::string LoginController::getIdentify() {
    return SystemUtils::getMAC();
}

// --- replies and pushes

void LoginController::onRecvMessage(int command, const char* text) {
    if (command != HttpCommunicator::kFailed) return GameServerListener::onRecvMessage(command, text);
    if (mView) mView->onRecvLoginData(command, "");
}

void LoginController::onSdkLoginAccountResult(const SdkLoginResult& result) {
    CLocalData::getInstance()->setStringForKeyValue(CLocalData::AccountName, result.username);
    LoginModel& model = *LoginModel::getInstance();
    model.setToken(result.token);
    model.setChannelUserId(result.userID);
    model.setChannelUserName(result.username);
    model.setSdkUserId(result.sdkUserID);
    model.setSdkUserName(result.sdkUsername);
    if (mView) mView->onRecvLoginData(1, "");
}

void LoginController::processServerZoneList(const Json::Value& data) {
    LayerWaiting::hideWaiting();
    std::vector<tagServerParam> servers;
    for (auto& entry : json::toArray(data)) {
        servers.push_back({
            .index = static_cast<int>(servers.size()) + 1,
            .id = std::to_string(json::getInt(entry, "id")),
            .name = json::getString(entry, "name"),
            .ip = json::getString(entry, "ip"),
            .port = std::to_string(json::getInt(entry, "port")),
            .status = json::getInt(entry, "status"),
        });
    }
    LoginModel::getInstance()->updateServerZoneList(&servers);
}

void LoginController::processLoginRoleData(const Json::Value& root, bool created) {
    const std::optional<double> asked = std::exchange(mCreationAsked, {});
    if (mRoleLoggedIn) {
        if (created) return;  // the answer to a try that was sent again
        if (!json::getBool(root, "result") || !json::getBool(root, "hasRole"))
            return endSession(kLoginExpired);
        return mRenewal.begin(json::get(root, "data"));
    }
    if (throwException(root)) {
        // A try whose answer was lost may have made the role, and the screen has no other way out.
        if (created && asked && engine::Clock::seconds() - *asked > kAnswerLost) loginRole();
        return;
    }
    const Json::Value& data = json::get(root, "data");
    if (json::getBool(root, "hasRole")) {
        enterRole(data, created);
        return;
    }
    mNames = {};
    append(mNames.first, json::get(data, "boyNames"));
    append(mNames.second, json::get(data, "grilNames"));
    if (mView) mView->onRecvCreateRoleData();
}

void LoginController::enterRole(const Json::Value& role, bool created) {
    ChatController::getInstance();  // hears what is said from now on, on every screen
    mRoleLoggedIn = true;
    FirstRechargeModel::getInstance()->state = json::getInt(role, "payReward");
    MainModel::getInstance()->initData(role);

    const CLocalData* local = CLocalData::getInstance();
    const int channel = SystemUtils::getChannelId();
    const tagServerParam& server = LoginModel::getInstance()->getServerParam();
    const tagMainParam& param = MainModel::getInstance()->getMainParam();
    const std::string identity = std::to_string(channel) + server.id + std::to_string(param.id);
    const bool anotherRole = created || local->getStringForKeyValue(CLocalData::RoleIdentity) != identity;
    Payment::getInstance()->onRoleLogin(json::getInt(role, "totalPay"), anotherRole);
    if (anotherRole) {
        // Another role on this device: it starts with its own battle settings.
        local->setStringForKeyValue(CLocalData::RoleIdentity, identity);
        local->setIntegerForKeyValue(CLocalData::BattleSpeed, 1);
        local->setBoolForKeyValue(CLocalData::BattleAuto, false);
    }

    GuideManager::getInstance()->initGuideProcess(json::get(role, "guideMap"));
    leaveLoginScreen();

    std::vector<int> lineup;
    for (auto& cell : json::getArray(role, "matrix"))
        lineup.push_back(json::toInt(cell));
    FormationModel::getInstance()->setFormation(std::move(lineup));
    LocalTimer::getInstance()->startTimer(json::getUInt(role, "timestamp"));
    HttpPublisher::getInstance()->sendLoginGameMsg();
    TalkingData::loginTalkingData(identity, server.id, param.name);
    if (!created) return;
    HttpPublisher::getInstance()->sendCreateRoleMsg();
    if (channel == kChannelOfCreationReports) submitExtraData(2);
}

void LoginController::processRandomNamesData(const Json::Value& data) {
    RandomNames names;
    append(json::getInt(data, "sex") != 0 ? names.second : names.first, json::get(data, "nameList"));
    MainModel::getInstance()->notify(kRandomNames, &names);
}

void LoginController::proccessHeroListData(const Json::Value& data) {
    const bool entering = !HeroModel::getInstance()->isLoaded();
    HeroModel::getInstance()->initData(data);
    if (entering) submitExtraData(3);
}

void LoginController::processToolsData(const Json::Value& data) {
    ToolModel* tools = ToolModel::getInstance();
    tools->updateBackpackUsedCount(json::getInt(data, "pkgUsesize"), json::getInt(data, "pkgsize"));
    tools->processToolJsonData(json::get(data, "itemList"));
    tools->setIsInit(true);
}

void LoginController::processPayResult(const Json::Value& data) {
    MainModel& model = *MainModel::getInstance();
    model.setGold(json::getInt(data, "gold"), true);
    TalkingData::onReward(json::getDouble(data, "presentGold"), "");
    model.setVipLv(json::getInt(data, "vipLevel"));
    model.setVipExp(json::getInt(data, "vipexp"));
    if (FirstRechargeModel& offer = *FirstRechargeModel::getInstance();
        offer.state == FirstRechargeModel::kNothingPaid) {
        offer.state = json::getInt(data, "payReward");
        offer.notify(FirstRechargeModel::kPaymentCame);
    }
    model.notifyObservers(nullptr);
    VipModel::getInstance()->payResultPush(data);
    Payment::getInstance()->onBooked(json::getInt(data, "buyItemId"), json::getInt(data, "totalPay"));
}

void LoginController::processLoginElsewhere(const Json::Value&) {
    endSession("检测到您的帐号通过其他终端登录，请返回重新登录。");
}

void LoginController::endSession(const std::string& reason) {
    static constexpr char kWatch[] = "LoginController::endSession";
    SocketCommunicator::getInstance()->lockOut();
    auto& scheduler = engine::Director::getInstance().getScheduler();
    const engine::Weak box = CustomPop::create(
        reason,
        [this, &scheduler](CustomPop*, CustomRetType) {
            SceneLogout::enter();
            // Another scene that comes in the same frame takes its place.
            const auto insist = [this, &scheduler](float) {
                if (!SocketCommunicator::getInstance()->isLockedOut())
                    return scheduler.unschedule(this, kWatch);
                const auto* scene = engine::Director::getInstance().getRunningScene();
                if (!dynamic_cast<const SceneLogout*>(scene)) SceneLogout::enter();
            };
            scheduler.schedule(this, kWatch, insist, {.interval = 0.1f});
        },
        CUSTOM_POP_OK);
    if (!box) return;
    // The box goes with its scene, which may be about to give way to another.
    scheduler.schedule(this, kWatch, [this, box, reason](float) {
        if (box && box->isOnStage()) return;
        if (box) box->removeFromParent();
        engine::Director::getInstance().getScheduler().unschedule(this, kWatch);
        if (SocketCommunicator::getInstance()->isLockedOut()) endSession(reason);
    });
}

void LoginController::processLogoutRet(const Json::Value&) {
    SceneLogout::enter();
}

void LoginController::processReconnectRet(const Json::Value& root) {
    if (!json::getBool(root, "result")) endSession(kLoginExpired);
}

// --- the end

void LoginController::logoutAccount() {
    mRoleLoggedIn = false;
    mRenewal.forget();
    mLoggedOut = true;
    SocketCommunicator::getInstance()->clear();
    engine::TextureCache::removeUnused();
    DataCollection::clearData();
    SDKComponent::getInstance()->logout();
}
