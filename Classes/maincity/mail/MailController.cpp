/*
 * Sends the mail box's four requests and hands each reply to the MailModel parser of the same
 * number. Nothing is returned to the caller: the outcome shows up later as a change in the model.
 */
#include "maincity/mail/MailController.h"

#include "maincity/mail/MailModel.h"

namespace {

constexpr int kList = 21001;
constexpr int kOpen = 21002;
constexpr int kTake = 21003;
constexpr int kDelete = 21004;

}  // namespace

MailController::MailController() {
    route(kList, [](const Json::Value& data) { MailModel::getInstance()->parseGetMailsData(data); });
    route(kOpen, [](const Json::Value& data) { MailModel::getInstance()->parseOpenMailData(data); });
    route(kTake, [](const Json::Value& data) { MailModel::getInstance()->parseGetAccessoryData(data); });
    // The delete reply keeps its id outside "data", so this route takes the whole reply, and
    // processDeleteMailData has to do the error check itself before the model sees it.
    routeUnchecked(kDelete, &MailController::processDeleteMailData);
}

void MailController::onGetMails() {
    sendRequest(kList);
}

void MailController::onOpenMail(int mailId) {
    sendRequest(kOpen, {{"mailId", mailId}});
}

void MailController::onGetAccessory(int mailId) {
    sendRequest(kTake, {{"mailId", mailId}});
}

void MailController::onDeleteMail(int mailId) {
    sendRequest(kDelete, {{"mailId", mailId}});
}

void MailController::processDeleteMailData(const Json::Value& reply) {
    if (!throwException(reply)) MailModel::getInstance()->parseDeleteMailData(reply);
}
