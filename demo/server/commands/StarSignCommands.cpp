// Where the player stands on the chain of stars.
#include "world/Module.h"

namespace {

// Counted afresh from the campaign's records at each request, so there is no second total to keep
// in step. A chapter without "gkrecord" adds nothing.
int countCampaignStars(const Role& role) {
    int stars = 0;
    for (const Json::Value& chapter : role.state("campaign")["chapters"])
        for (const Json::Value& stage : chapter["gkrecord"])
            stars += stage["star"].asInt();
    return stars;
}

Json::Value info(Request& request) {
    const Json::Value& state = request.role.state("starSign");
    Json::Value data = request.ledger.changes();
    // A role without a record yet stands at sign 1 with 0 points.
    data["sId"] = state.get("sId", 1);
    data["curPoint"] = state.get("curPoint", 0);
    data["starNum"] = countCampaignStars(request.role);
    return success(data);
}

const Module kStarSign([](Module& module) { module.command(10012, info); });

}  // namespace
