#include "core/login/AccountRenewal.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <set>
#include <utility>

#include "campaign/ChapterController.h"
#include "core/LoadedFlag.h"
#include "core/LocalTimer.h"
#include "core/MainModel.h"
#include "core/login/LoginController.h"
#include "core/net/LoginCommand.h"
#include "core/net/SocketCommunicator.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "lineup/formation/FormationModel.h"
#include "shop/vip/FirstRechargeModel.h"
#include "shop/vip/Payment.h"

namespace {

constexpr int kClockTolerance = 2;  // seconds

/// What a deed can change. Stamina and energy are left out: they come back by themselves.
std::vector<int> takeStock(bool withDailyCounts) {
    if (!HeroModel::getInstance()->isLoaded() || !ToolModel::getInstance()->isInit()) return {};
    std::vector<int> stock = MainModel::getInstance()->listCurrencies();
    if (withDailyCounts)
        std::ranges::copy(MainModel::getInstance()->listTrading(), std::back_inserter(stock));
    for (const auto& [id, item] : ToolModel::getInstance()->getToolList())
        stock.insert(stock.end(), {id, item.stack, item.level, item.exp, item.advLvl, item.warePetId});
    std::set<std::vector<int>> heroes;  // in one order, whatever the screens have put them in
    for (const auto& hero : HeroModel::getInstance()->getHeroList())
        heroes.insert({hero->id, hero->level, hero->exp, hero->stars, hero->advLvl});
    for (const std::vector<int>& hero : heroes)
        stock.insert(stock.end(), hero.begin(), hero.end());
    return stock;
}

}  // namespace

AccountRenewal::AccountRenewal() {
    // The last of what is asked for. By then the login controller has read it.
    routeUnchecked(kItemList, [this](const Json::Value& root) {
        if (isRunning() && json::getBool(root, "result")) finish();
    });
}

void AccountRenewal::begin(const Json::Value& role) {
    if (!std::exchange(mRunning, true)) {
        mSameDay = MainModel::isOfToday();
        mBefore = takeStock(mSameDay);
    }
    FirstRechargeModel::getInstance()->state = json::getInt(role, "payReward");
    MainModel::getInstance()->initData(role);
    Payment::getInstance()->onRoleLogin(json::getInt(role, "totalPay"), false);
    // Only a clock that was changed on the device is set anew: whoever counts seconds would miss some.
    const int64_t now = json::getUInt(role, "timestamp");
    if (std::abs(now - LocalTimer::getInstance()->getCurServerTime()) > kClockTolerance)
        LocalTimer::getInstance()->startTimer(now);
    mLineUp.clear();
    for (auto& cell : json::getArray(role, "matrix"))
        mLineUp.push_back(json::toInt(cell));

    ChapterController::getInstance()->handleFightRecordData();
    LoginController::getInstance()->sendGetHeroDataMsg();
    LoginController::getInstance()->sendGetToolsMsg();
}

void AccountRenewal::finish() {
    mRunning = false;
    const bool untouched = mBefore.empty() || takeStock(mSameDay) == mBefore;
    FormationModel::getInstance()->onAccountRenewed(std::move(mLineUp));
    LoadedFlag::clearAll();
    SocketCommunicator::getInstance()->onAccountLoaded(untouched);
}
