/*
 * Fills the role's record from the login's reply, merges later changes into it, and counts stamina
 * and energy up between replies. Tables that pair a JSON key with a member drive the reading, the
 * merging and the listings. Refill::update() derives two countdowns from an amount and its
 * maximum; LocalTimer then calls timeTick(), which runs them down and adds the points. initData()
 * has to come first, as it alone sets the intervals and the two login times.
 */
#include "core/MainModel.h"

#include <algorithm>
#include <utility>

#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "engine/base/Clock.h"

namespace {

constexpr int kPowerIntervalRow = 10077;
constexpr int kEnergyIntervalRow = 10078;

struct Field {
    const char* key;
    int tagMainParam::*member;
};

const Field kRoleFields[] = {
    {"id", &tagMainParam::id},
    {"gold", &tagMainParam::gold},
    {"maxVipexp", &tagMainParam::maxVipexp},
    {"maxEnergy", &tagMainParam::maxEnergy},
    {"maxPower", &tagMainParam::maxPower},
    {"power", &tagMainParam::power},
    {"energy", &tagMainParam::energy},
    {"vipexp", &tagMainParam::vipexp},
    {"vipLevel", &tagMainParam::vipLevel},
    {"coin", &tagMainParam::coin},
    {"hunTiandan", &tagMainParam::hunTiandan},
    {"jiuZhuandan", &tagMainParam::jiuZhuandan},
    {"powerTime", &tagMainParam::powerTime},
    {"energyTime", &tagMainParam::energyTime},
    {"sex", &tagMainParam::sex},
    {"totalPay", &tagMainParam::totalPay},
    {"bangpaiId", &tagMainParam::bangpaiId},
    {"credit", &tagMainParam::credit},
    {"quenching", &tagMainParam::quenching},
    {"score", &tagMainParam::score},
    {"trials", &tagMainParam::trials},
};

struct TradingField {
    const char* key;
    int tagTradingStatus::*member;
};

// The order of the rows is also that of listTrading(), so a row put in between shifts what its
// callers get.
const TradingField kTradingFields[] = {
    {"powerNum", &tagTradingStatus::powerNum},
    {"energyNum", &tagTradingStatus::energyNum},
    {"actionNum", &tagTradingStatus::actionNum},
    {"coinNum", &tagTradingStatus::coinNum},
    {"activityNum", &tagTradingStatus::activityNum},
    {"towerNum", &tagTradingStatus::towerNum},
    {"arenashopNum", &tagTradingStatus::arenashopNum},
    {"trailshopNum", &tagTradingStatus::trailshopNum},
    {"factionshopNum", &tagTradingStatus::factionshopNum},
    {"hunTiandanNum", &tagTradingStatus::hunTiandanNum},
    {"jiuZhuandanNum", &tagTradingStatus::jiuZhuandanNum},
    {"goldshopNum", &tagTradingStatus::goldshopNum},
};

/// What replies change, in the order in which it is told.
struct Currency {
    const char* key;
    int item;  // 0: no currency, but something that refills or a level
    int tagMainParam::*member;
};
// listCurrencies() returns its amounts in this order, without the rows whose item is 0.
const Currency kCurrencies[] = {
    {"gold", kGoldId, &tagMainParam::gold},
    {"coin", kCoinId, &tagMainParam::coin},
    {"energy", 0, &tagMainParam::energy},
    {"power", 0, &tagMainParam::power},
    {"credit", kGuildCreditId, &tagMainParam::credit},
    {"hunTiandan", kHunTiandanId, &tagMainParam::hunTiandan},
    {"jiuZhuandan", kJiuZhuandanId, &tagMainParam::jiuZhuandan},
    {"quenching", kTemperShardsId, &tagMainParam::quenching},
    {"vipexp", kVipExperienceId, &tagMainParam::vipexp},
    {"viplevel", 0, &tagMainParam::vipLevel},
    {"score", kArenaScoreId, &tagMainParam::score},
    {"trials", kTrialPointsId, &tagMainParam::trials},
};

/// The server sends milliseconds; a part of a second still has to pass.
int secondsToNext(int milliseconds) {
    // 400 gives 1, and 2700 gives 2. A 0 would make Refill::update() begin a whole interval.
    return milliseconds > 0 && milliseconds < 1000 ? 1 : milliseconds / 1000;
}

}  // namespace

void MainModel::initData(const Json::Value& role) {
    // A key that the reply lacks sets its member to 0. Members without a row, such as mazeId, keep
    // their value.
    for (auto& field : kRoleFields)
        mParam.*field.member = json::getInt(role, field.key);
    for (auto& field : kTradingFields)
        mTrading.*field.member = json::getInt(role, field.key);
    mParam.name = json::getString(role, "name");
    mParam.bangpaiName = json::getString(role, "bangpaiName");
    mPowerRefill.interval = DataManager::getInstance()->getSystemNumber(kPowerIntervalRow);
    mEnergyRefill.interval = DataManager::getInstance()->getSystemNumber(kEnergyIntervalRow);
    bossOpenFlag = json::getInt(role, "bossOpenFlag") != 0;
    mMonthCardIsOpen = json::getInt(role, "showMonthCard") != 0;
    mActCodeIsOpen = json::getInt(role, "showActiveCode") != 0;
    notifyObservers(nullptr);

    mServerTimeAtLogin = json::getUInt(role, "timestamp");
    // Taken together with the server's timestamp: setTimerState() gets the present server time
    // from the difference of the two.
    mDeviceTimeAtLogin = engine::Clock::wallSeconds();
    mPowerRefill.untilNext = secondsToNext(mParam.powerTime);
    mEnergyRefill.untilNext = secondsToNext(mParam.energyTime);
    openTimer();
}

bool MainModel::isOfToday() {
    // LocalTimer::getInstance() would create a timer whose clock stands at 0, hence the question
    // beforehand.
    if (!exists() || !LocalTimer::exists()) return true;  // nobody is logged in
    const int64_t login = getInstance()->mServerTimeAtLogin;
    return login == 0 || LocalTimer::getInstance()->isToday(login);
}

void MainModel::updateData(const Json::Value& changes, std::vector<CHABGE_PRIZE_ITEM>* gained) {
    for (auto& currency : kCurrencies) {
        // A missing key means unchanged; read as a number it would be 0 and wipe the amount.
        if (!json::has(changes, currency.key)) continue;
        int& amount = mParam.*currency.member;
        int now = json::getInt(changes, currency.key);
        // A rise from 100 to 130 is listed as 30; a fall isn't listed. The subtraction is done in
        // 64 bits, as the difference of two ints may not fit in one.
        if (gained && currency.item && now > amount)
            gained->push_back({currency.item, clampToInt(int64_t{now} - amount)});
        // setGold() writes the very member that `amount` refers to, so it must come after the
        // comparison above.
        if (currency.member == &tagMainParam::gold) setGold(now, false);
        amount = now;
        if (currency.member == &tagMainParam::energy || currency.member == &tagMainParam::power)
            setTimerState();
    }
    // One notice for the whole merge, when all the amounts are in place.
    notifyObservers(nullptr);
}

std::vector<int> MainModel::listCurrencies() const {
    std::vector<int> amounts;
    for (auto& currency : kCurrencies)
        if (currency.item) amounts.push_back(mParam.*currency.member);
    return amounts;
}

std::vector<int> MainModel::listTrading() const {
    std::vector<int> counts;
    for (auto& field : kTradingFields)
        counts.push_back(mTrading.*field.member);
    return counts;
}

std::optional<int> MainModel::getCurrency(int itemId) const {
    auto currency = std::ranges::find(kCurrencies, itemId, &Currency::item);
    // Several rows have item 0, so a search for 0 would find the energy.
    if (itemId == 0 || currency == std::end(kCurrencies)) return std::nullopt;
    return mParam.*currency->member;
}

// Stores the amount without telling the observers; that is left to the caller.
void MainModel::setGold(int gold, bool quiet) {
    int64_t rise = int64_t{gold} - mParam.gold;
    mParam.gold = gold;
    if (rise >= 1 && !quiet) TalkingData::onReward(static_cast<double>(rise), "");
}

void MainModel::setPower(int power) {
    mParam.power = power;
    setTimerState();
}

void MainModel::setEnergy(int energy) {
    mParam.energy = energy;
    setTimerState();
}

void MainModel::setGroupInfo(int guildId, std::string guildName) {
    mParam.bangpaiId = guildId;
    mParam.bangpaiName = std::move(guildName);
}

// --- what comes back by itself

Observable& MainModel::getRefillEvents() {
    // Stands outside the instance, so those who observe it needn't subscribe again when the model
    // is replaced.
    static Observable events;
    return events;
}

void MainModel::Refill::update(int amount, int maximum) {
    // At the maximum the running countdown is dropped, so the first point spent afterwards starts
    // a whole interval.
    if (amount >= maximum || interval < 1) {
        untilNext = untilFull = 0;
        return;
    }
    // A countdown already running goes on, so a changed amount doesn't delay the next point.
    if (untilNext < 1) untilNext = interval;
    // With an interval of 300, 120 seconds to the next point and 7 of 10 points, it is 120 + 300 *
    // 2 = 720.
    untilFull = clampToInt(untilNext + int64_t{interval} * (int64_t{maximum} - amount - 1));
}

void MainModel::openTimer() {
    mPowerRefill.update(mParam.power, mParam.maxPower);
    mEnergyRefill.update(mParam.energy, mParam.maxEnergy);
    // Takes the login's timestamp as now, which holds only right after initData() has read it;
    // later changes go through setTimerState().
    listenUntilFull(mServerTimeAtLogin);
}

void MainModel::setTimerState() {
    mPowerRefill.update(mParam.power, mParam.maxPower);
    mEnergyRefill.update(mParam.energy, mParam.maxEnergy);
    // With a login at server time 1000 and device time 940, a device time of 1000 gives 1060.
    listenUntilFull(engine::Clock::wallSeconds() + mServerTimeAtLogin - mDeviceTimeAtLogin);
}

void MainModel::listenUntilFull(int64_t serverNow) {
    // One listener serves both refills, so it has to stay until the slower one is full.
    int untilFull = std::max(mPowerRefill.untilFull, mEnergyRefill.untilFull);
    // An endTime of 0 lies in the past for LocalTimer, which then drops the model without a tick.
    endTime = untilFull > 0 ? clampToInt(serverNow + untilFull) : 0;
    // If it is already listed, adding changes nothing and only the new endTime counts.
    if (untilFull > 0) LocalTimer::getInstance()->addLocalTimerListener(this);
}

void MainModel::timeTick(int seconds) {
    // A refill that is full or has no interval stands at 0 and is left out while the other still
    // runs.
    if (mPowerRefill.untilFull > 0) doPowerTimerEvent(seconds);
    if (mEnergyRefill.untilFull > 0) doEnergyTimerEvent(seconds);
}

void MainModel::doPowerTimerEvent(int seconds) {
    // The two numbers follow the order of RefillEvents: 101 for the passing time, 103 for a point
    // gained.
    refill(mPowerRefill, mParam.power, mParam.maxPower, seconds, {101, 103});
}

void MainModel::doEnergyTimerEvent(int seconds) {
    refill(mEnergyRefill, mParam.energy, mParam.maxEnergy, seconds, {102, 104});
}

void MainModel::refill(Refill& refill, int& amount, int maximum, int seconds, RefillEvents events) {
    if (refill.interval < 1) return;
    // One second is the normal tick. More have passed when the game comes back from the background.
    if (seconds < 2 || seconds < refill.untilNext) {
        // A longer step that doesn't reach the next point ends up here too: 50 seconds off 120
        // leave 70.
        refill.untilNext -= seconds;
        refill.untilFull -= seconds;
        if (refill.untilNext == 0) {
            ++amount;
            getRefillEvents().notify(events.gained);
            notifyObservers(nullptr);
            refill.untilNext = amount < maximum ? refill.interval : 0;
            // Zero keeps timeTick() from coming here again until an update() finds points missing.
            if (amount >= maximum) refill.untilFull = 0;
        }
        getRefillEvents().notify(events.ticked);
        return;
    }
    // What is left of the step after the first point. With an interval of 300, 120 to the next
    // point, 3 of 10 points and a step of 800, it is 680: 1 + 680 / 300 = 3 points come back,
    // which makes 6.
    int late = seconds - refill.untilNext;
    amount = clampToInt(std::min<int64_t>(maximum, int64_t{amount} + 1 + late / refill.interval));
    // In that example 80 seconds of the new interval have already passed, so 220 remain; untilFull
    // falls from 1920 to 1120, which is 220 + 300 * 3.
    refill.untilNext = amount < maximum ? refill.interval - late % refill.interval : 0;
    refill.untilFull = amount < maximum ? refill.untilFull - seconds : 0;
    // However many points came back, they are told as one gain, and no `ticked` event follows.
    getRefillEvents().notify(events.gained);
    notifyObservers(nullptr);
}
