#include "modes/arena/PvpModel.h"

#include "core/JsonRead.h"

void PvpModel::parsepvpSetMentAccountsData(const Json::Value& data) {
    pvporder = json::getInt(data, "curOrderNum");
    bestorder = json::getInt(data, "histOrderNum");
    curOrderInc = json::getInt(data, "curOrderInc");
    bestOrderInc = json::getInt(data, "bestOrderInc");
    rewardGold = json::getInt(data, "rewardGold");
    pvpdaycount = json::getInt(data, "pvpdaycount");
    rewardflag.clear();
    for (auto& state : json::getArray(data, "rewardflag"))
        rewardflag.push_back(json::toInt(state));
}
