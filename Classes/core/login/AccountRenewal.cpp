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
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "lineup/formation/FormationModel.h"
#include "shop/vip/FirstRechargeModel.h"
#include "shop/vip/Payment.h"

namespace {

constexpr int kClockTolerance = 2;  // seconds
constexpr int kParts[] = {ChapterController::kFightRecord, kHeroList, kItemList};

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
    for (int part : kParts)
        routeUnchecked(part, [this, part](const Json::Value& root) {
            if (!mMissing.contains(part)) return;
            // Without it nobody knows what the player owns.
            if (json::getInt(root, "result") != 1) return SocketCommunicator::getInstance()->dropRequests();
            mMissing.erase(part);
            if (mMissing.empty()) finish();
        });
}

void AccountRenewal::begin(const Json::Value& role) {
    if (!isRunning()) {
        mSameDay = MainModel::isOfToday();
        mBefore = takeStock(mSameDay);
    }
    mMissing = {std::begin(kParts), std::end(kParts)};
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
    const bool untouched = mBefore.empty() || takeStock(mSameDay) == mBefore;
    FormationModel::getInstance()->onAccountRenewed(std::move(mLineUp));
    LoadedFlag::clearAll();
    // Once all have read the last part.
    engine::Director::getInstance().getScheduler().post(
        [untouched] { SocketCommunicator::getInstance()->onAccountLoaded(untouched); });
}
