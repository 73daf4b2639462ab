#include "shop/vip/VipModel.h"

#include <utility>

#include "core/CLocalData.h"
#include "core/MainModel.h"
#include "core/sdk/ReyunController.h"

namespace {

constexpr int kPayResult = 99003;

}  // namespace

VipModel::VipModel() {
    readLevel();
}

void VipModel::readLevel() {
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    mVipLevel = role.vipLevel;
    mVipExp = role.vipexp;
    mVipMaxExp = role.maxVipexp;
}

void VipModel::onPaySuc(std::string text) {
    const CLocalData* local = CLocalData::getInstance();
    local->setIntegerForKeyValue(CLocalData::TotalPaid,
                                 local->getIntegerForKeyValue(CLocalData::TotalPaid) + mCurPayRmb);
    ReyunController::ReYunPaySuccessful(std::move(text), PAY_TYPE_CHANNEL, MONEY_TYPE_YUAN,
                                        static_cast<float>(mCurPayRmb));
}

void VipModel::payResultPush(const Json::Value&) {
    readLevel();
    notify(kPayResult);
}
