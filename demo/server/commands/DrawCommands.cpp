/*
 * Answers command 10010 with fixed prices and counters for the coin draw and the gold draw; the
 * role is not looked at, and nothing is drawn or paid.
 */
#include "world/Module.h"

namespace {

Json::Value freshDraw(int oneCost, int tenCost) {
    Json::Value draw;
    draw["onecost"] = oneCost;
    draw["tencost"] = tenCost;
    draw["tenflag"] = 1;
    draw["seconds"] = draw["times"] = 0;
    return draw;
}

Json::Value cardDraws(Request&) {
    Json::Value data;
    data["coindraw"] = freshDraw(10000, 90000);
    data["coindraw"]["freecount"] = 5;
    data["coindraw"]["firstflag"] = 1;
    data["golddraw"] = freshDraw(288, 2590);
    return success(data);
}

const Module kDraws([](Module& module) { module.command(10010, cardDraws); });

}  // namespace
