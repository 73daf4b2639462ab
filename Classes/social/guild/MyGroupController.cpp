/*
 * Ties guild commands to their handlers in the constructor and offers a send method for each
 * request about the player's own guild. Replies end in MyGroupModel, which notifies the screens
 * with the command number. Some replies serve only as a sign of success: the new values are then
 * those that the send method stored in the model's pending record. Leaving, whether by request, by
 * push or noticed from a later reply, always ends in updateExitGroup().
 */
#include "social/guild/MyGroupController.h"

#include "core/MainModel.h"
#include "core/net/LoginCommand.h"
#include "item/Changes.h"
#include "social/guild/MyGroupModel.h"
#include "social/guild/list/JoinGroupModel.h"

namespace {

using Data = const Json::Value&;

MyGroupModel& model() {
    return *MyGroupModel::getInstance();
}

void leaveGuild(int command) {
    // The guild id must be 0 before updateExitGroup() runs, because that drops the applicants only
    // when the role has no guild.
    MainModel::getInstance()->setGroupInfo(0, "暂无帮派");
    model().updateExitGroup(command);
}

// Both replies are stored under the same tempBuildType, so either request blocks the other.
// Otherwise a shop request sent while the main building's reply is on its way would put the main
// building's level into the shop.
bool isBuildingPending() {
    return isRequestPending(kGuildBuilding) || isRequestPending(kGuildDonate);
}

}  // namespace

MyGroupController::MyGroupController() {
    route(kGuildMain, [](Data data) {
        // One command has two kinds of answer, and only the list of guilds has "applyList".
        if (!json::has(data, "applyList")) return model().updateGroupInfoFromSvr(data);
        // A list of guilds: he is in none any more. If he hasn't heard of it, the push has been lost.
        if (MainModel::getInstance()->getMainParam().bangpaiId >= 1) leaveGuild(kGuildMain);
    });
    route(kGuildEvents, [](Data data) { model().updateGroupEvent(data); });
    route(kGuildChangeEmblem, [](Data) { model().updateHeadIcon(); });
    route(kGuildSetNotices, [](Data) { model().updateGroupDeclaration(); });
    // The reply brings no limit; the one stored by sendSetJoinLimitMsg() becomes valid now.
    route(kGuildSetJoinLimit, [](Data) { model().updateJoinLimit(model().getPending().tempJoinLimit); });
    route(kGuildApplicants, [](Data data) { model().updateProposerList(data); });
    route(kGuildAnswerApplicant, [](Data) { model().updateProposerInfo(); });
    // Here the player has expelled somebody else, so the model only passes the news on and keeps
    // its data.
    route(kGuildExpel, [](Data) { model().updateExitGroup(kGuildExpel); });
    // These change no post in the model: the screen asks for the guild again.
    for (int command : {kGuildAppoint, kGuildAbdicate})
        route(command, [command](Data) { model().notify(command); });
    for (int command : {kGuildLeave, kGuildDisband})
        route(command, [command](Data) { leaveGuild(command); });
    for (int command : {kGuildBuilding, kGuildDonate})
        route(command, [command](Data data) {
            model().updateBuildInfoByType(data, model().getTempBuildType(), command);
        });
    route(kGuildDraw, &MyGroupController::parseClickNineList);
    route(kGuildRefreshBoxes, [](Data data) { model().updateGroupActivityRefresh(data); });
    route(kGuildDrawHistory, [](Data data) { model().updateGroupActivityHistory(data); });
    route(kGuildStateChanged, &MyGroupController::parseExitGroupMsg);
    routeUnchecked(kAccountRenewed, [](Data) {
        // He may have left by an answer that never came.
        const bool isMember = MainModel::getInstance()->getMainParam().bangpaiId >= 1;
        // Members left in the model although the role has no guild show that the model is out of
        // date. Once leaveGuild() has emptied the list, the next renewal does nothing here.
        if (!isMember && !model().getAllPlayerInfo().empty()) leaveGuild(kGuildMain);
    });
    neverRepeat({kGuildAppoint, kGuildRefreshBoxes});
}

void MyGroupController::sendGetGroupMainMsg() {
    sendRequest(kGuildMain);
}

void MyGroupController::sendGetDynamicEventMsg() {
    sendRequest(kGuildEvents);
}

void MyGroupController::sendExitGroupMsg() {
    sendRequest(kGuildLeave);
}

void MyGroupController::sendModifyHeadIconMsg(int resId) {
    // The check has to precede the store. If emblem 3 were on its way and 5 overwrote flagTempID,
    // the reply for 3 would show 5.
    if (isRequestPending(kGuildChangeEmblem)) return;
    model().getPending().flagTempID = resId;
    sendRequest(kGuildChangeEmblem, {{"resId", resId}});
}

void MyGroupController::sendModifyDeclarationMsg(const std::string& remark1, const std::string& remark2) {
    if (isRequestPending(kGuildSetNotices)) return;
    model().getPending().tempInNotice = remark1;
    model().getPending().tempOutNotice = remark2;
    sendRequest(kGuildSetNotices, {{"remark1", remark1}, {"remark2", remark2}});
}

void MyGroupController::sendSetJoinLimitMsg(JoinLimit limit) {
    // A type outside the two known ones is dropped, since checkFlag could express it only as free
    // joining.
    if (limit.type != kJoinByApproval && limit.type != kJoinFreely) return;
    if (isRequestPending(kGuildSetJoinLimit)) return;
    model().getPending().tempJoinLimit = limit;
    sendRequest(kGuildSetJoinLimit,
                {{"checkFlag", limit.type == kJoinByApproval ? 1 : 0}, {"level", limit.level}});
}

void MyGroupController::sendGetApplicantMsg() {
    sendRequest(kGuildApplicants);
}

void MyGroupController::sendCheckJoinMsg(int id, bool allow) {
    constexpr int kAdmit = 1, kRefuse = 2;
    if (isRequestPending(kGuildAnswerApplicant)) return;
    model().getPending().applicantID = id;
    // The reply names neither the applicant nor the decision, so updateProposerInfo() needs both:
    // whom to take off the list, and whether to count a new member.
    model().getPending().tempIsAllow = allow;
    sendRequest(kGuildAnswerApplicant, {{"id", id}, {"status", allow ? kAdmit : kRefuse}});
}

void MyGroupController::sendAppointMsg(int id) {
    // A second one would take the first back.
    if (!isRequestPending(kGuildAppoint)) sendRequest(kGuildAppoint, {{"id", id}});
}

void MyGroupController::sendExpelMsg(int id) {
    sendRequest(kGuildExpel, {{"id", id}});
}

void MyGroupController::sendAbdicateMsg(int id) {
    sendRequest(kGuildAbdicate, {{"id", id}});
}

void MyGroupController::sendDisbandGroupMsg() {
    sendRequest(kGuildDisband);
}

void MyGroupController::sendGetBuildInfoMsg(BuildType kind) {
    if (isBuildingPending()) return;
    model().getPending().tempBuildType = kind;
    sendRequest(kGuildBuilding, {{"flag", kind}});
}

void MyGroupController::sendDonateBuildMsg(BuildType kind, DonateType donate) {
    if (isBuildingPending()) return;
    model().getPending().tempBuildType = kind;
    // Kept for the purchase report, which is made only when the donation has been answered.
    model().getPending().tempDonateType = donate;
    sendRequest(kGuildDonate, {{"flag", kind}, {"itemType", donate}});
}

void MyGroupController::sendClieckNineList(int flag) {
    sendRequest(kGuildDraw, {{"flag", flag}});
}

void MyGroupController::sendRefreshList() {
    sendRequest(kGuildRefreshBoxes);
}

void MyGroupController::sendXunlongHistory() {
    sendRequest(kGuildDrawHistory);
}

void MyGroupController::parseClickNineList(Data data) {
    // The winnings are merged before the model notifies kGuildDraw, so a screen that then reads
    // the player's items finds them up to date.
    if (json::has(data, "changeInfo"))
        mergeChanges(json::get(data, "changeInfo"), {Change::Items, Change::Player});
    model().updateGroupActivityClick(data);
}

void MyGroupController::parseExitGroupMsg(Data data) {
    const int guildId = json::getInt(data, "bangpaiId");
    const int flag = json::getInt(data, "flag");
    // The new guild id is stored first, because updateExitGroup() decides by it whether the
    // applicants stay. The flag also goes in before that call, whose notification lets observers
    // read it. A push with flag 1 and guild 7 thus empties the member list but keeps the
    // applicants.
    MainModel::getInstance()->setGroupInfo(guildId, json::getString(data, "bangpaiName"));
    model().setFlagPushMsg(flag);
    // The model of the guild list hears only of an acceptance that really brings a guild; the
    // player's own guild model hears of every push.
    if (flag == kPushAccepted && guildId >= 1) JoinGroupModel::getInstance()->notify(kGuildStateChanged);
    model().updateExitGroup(kGuildStateChanged);
}
