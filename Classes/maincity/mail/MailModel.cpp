/*
 * Turns the server's replies into the list of mails and tells observers what changed. The parsers
 * finish their changes before they notify, so an observer can read the new state at once. Reading
 * a mail is the exception: it changes stat without an event.
 */
#include "maincity/mail/MailModel.h"

#include <algorithm>

#include "core/JsonRead.h"
#include "item/Changes.h"

// The first reply after a reset empties the box; later ones are merged in, so a mail missing from
// a later reply stays. A known id is replaced where it stands and a new one goes to the front:
// entries 1, 2, 3 end up as 3, 2, 1.
void MailModel::parseGetMailsData(const Json::Value& data) {
    if (!mLoaded) mMails.clear();
    mLoaded = true;
    mMailCountMax = std::max(mMailCountMax, json::getInt(data, "mailCountMax"));
    for (const Json::Value& entry : json::getArray(data, "mailList")) {
        MAIL_INFO mail{.id = json::getInt(entry, "id"),
                       .type = json::getInt(entry, "type"),
                       .stat = json::getInt(entry, "stat"),
                       .sender = json::getString(entry, "sender"),
                       .title = json::getString(entry, "title"),
                       .date = json::getString(entry, "date"),
                       .content = json::getString(entry, "content"),
                       .accessories = readItemCounts(json::get(entry, "itemList"), "id", "amount")};
        if (mail.date.size() < kDateLength) continue;
        // The list may come twice: the city asks until it has one.
        if (auto held = std::ranges::find(mMails, mail.id, &MAIL_INFO::id); held != mMails.end())
            *held = std::move(mail);
        else
            mMails.push_front(std::move(mail));
    }
    notify(MAIL_LOADED);
}

void MailModel::parseOpenMailData(const Json::Value& data) {
    updateMailStat(json::getInt(data, "mailId"), MAIL_INFO::kRead);
}

void MailModel::parseGetAccessoryData(const Json::Value& data) {
    mergeChanges(data, {Change::Player, Change::Heroes, Change::Items});
    int mailId = json::getInt(data, "mailId");
    updateMailStat(mailId, MAIL_INFO::kTaken);
    mShowItems = readItemCounts(json::get(data, "showItem"), "id", "amount");
    // The event carries the address of a local, so an observer that needs the id later must copy
    // it.
    notify(MAIL_TAKEN, &mailId);
}

void MailModel::parseDeleteMailData(const Json::Value& reply) {
    const int mailId = json::getInt(reply, "mailId");
    // An id of -1 or below stands for all mails.
    if (mailId <= kAllMails) {
        deleteAllMail();
        return notify(MAIL_ALL_DELETED);
    }
    int position = deleteMail(mailId);
    notify(MAIL_DELETED, &position);
}

const MAIL_INFO* MailModel::getMail(int mailId) const {
    const auto mail = std::ranges::find(mMails, mailId, &MAIL_INFO::id);
    return mail != mMails.end() ? &*mail : nullptr;
}

bool MailModel::hasSomethingToTake() const {
    return std::ranges::any_of(mMails, &MAIL_INFO::hasSomethingToTake);
}

// Stat only climbs: for a taken mail, max(2, 1) keeps 2. With kAllMails, letters without
// attachments rise to the new stat too, so after taking everything deleteAllMail removes them as
// well.
void MailModel::updateMailStat(int mailId, MAIL_INFO::Stat stat) {
    // Never back: a late word that a mail was read doesn't fill it again.
    for (MAIL_INFO& mail : mMails)
        if (mailId == kAllMails || mail.id == mailId) mail.stat = std::max<int>(mail.stat, stat);
}

void MailModel::deleteAllMail() {
    std::erase_if(mMails, [](const MAIL_INFO& mail) { return mail.stat >= MAIL_INFO::kTaken; });
}

int MailModel::deleteMail(int mailId) {
    const auto mail = std::ranges::find(mMails, mailId, &MAIL_INFO::id);
    // Worked out before the erase, which would make the iterator useless.
    const auto position = static_cast<int>(mail - mMails.begin());
    if (mail != mMails.end()) mMails.erase(mail);
    return position;
}
