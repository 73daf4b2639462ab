// The list of timed activities, by their ids in "BEST_ACT".
#include "world/Module.h"

namespace {

enum Mode { kPlunder = 1, kDungeons, kMaze, kWorldBoss };
constexpr int kAlways = -1;

Json::Value list(Request& request) {
    Json::Value data;
    auto add = [&](Mode mode, int64_t seconds, bool open) {
        Json::Value& entry = data["actList"].append({});
        entry["id"] = mode;
        entry["time"] = Json::Int64{seconds};
        entry["flg"] = open ? 1 : 0;
    };
    add(kPlunder, kAlways, true);
    add(kDungeons, calendar::midnight() + calendar::kDay - calendar::now(), true);
    add(kMaze, kAlways, true);
    // The boss's own timer may be some seconds late in turning; until it has, the game is to ask again.
    const Json::Value& boss = request.world.state("boss");
    const int64_t left = std::max<int64_t>(boss["until"].asInt64() - calendar::now(), 1);
    add(kWorldBoss, boss.isNull() ? kAlways : left, boss["open"].asBool());
    return success(data);
}

const Module kTimedActivities([](Module& module) { module.command(11008, list); });

}  // namespace
