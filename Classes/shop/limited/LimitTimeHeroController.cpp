#include "shop/limited/LimitTimeHeroController.h"

namespace {

constexpr int kTable = 10025;
constexpr int kMainInfo = 10026;
constexpr int kDraw = 10027;
constexpr int kScoreBox = 10028;

}  // namespace

LimitTimeHeroController::LimitTimeHeroController() {
    route(kTable, &LimitTimeHeroController::parseTableDataMsg);
    route(kMainInfo, &LimitTimeHeroController::parseMainInfoMsg);
    route(kDraw, &LimitTimeHeroController::parseTakeCardMsg);
    route(kScoreBox, &LimitTimeHeroController::parseScoreRewardMsg);
}

void LimitTimeHeroController::sendGetTableDataMsg() {
    sendRequest(kTable);
}

void LimitTimeHeroController::sendGetMainInfoMsg() {
    sendRequest(kMainInfo);
}

void LimitTimeHeroController::sendTakeCardMsg(ChouKaType kind) {
    sendRequest(kDraw, {{"times", kind == CHOU_KA_ONE ? 1 : 10}});
}

void LimitTimeHeroController::sendGetScoreRewardMsg(int index) {
    sendRequest(kScoreBox, {{"index", index}});
}

void LimitTimeHeroController::parseTableDataMsg(const Json::Value& data) {
    LimitTimeHeroModel::getInstance()->initActInfoFromSvr(data);
}

void LimitTimeHeroController::parseMainInfoMsg(const Json::Value& data) {
    LimitTimeHeroModel::getInstance()->initMainInfoFromSvr(data);
}

void LimitTimeHeroController::parseTakeCardMsg(const Json::Value& data) {
    LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    const ActData* act = model->getActData();
    // What was drawn is the player's also when the event has ended meanwhile.
    const bool boxes = act ? act->type == ACT_BOX_DRAW : json::has(data, "itemList");
    boxes ? model->setOpenBoxData(data) : model->setTakeCardData(data);
}

void LimitTimeHeroController::parseScoreRewardMsg(const Json::Value& data) {
    LimitTimeHeroModel::getInstance()->getGetScoreBox(data);
}
