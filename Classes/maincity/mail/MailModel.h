/// The player's mail box. It is fetched once a login, and follows the replies from then on.
#pragma once

#include <json/forwards.h>

#include <deque>
#include <string>

#include "Utils/ItemCount.h"
#include "core/LoadedFlag.h"
#include "core/Observer.h"
#include "core/Singleton.h"

using MAIL_INFO_Accessory = ItemCount;

struct MAIL_INFO {
    enum Stat { kUnread = 0, kRead = 1, kTaken = 2 };

    bool hasSomethingToTake() const { return !accessories.empty() && stat < kTaken; }

    int id = 0;
    int type = 0;
    int stat = kUnread;
    std::string sender;
    std::string title;
    std::string date;  ///< begins with YYYY-MM-DD
    std::string content;
    std::vector<MAIL_INFO_Accessory> accessories;
};

enum MAIL_TYPE : int {
    MAIL_LOADED = 1,
    MAIL_TAKEN = 2,    ///< data: the mail's id, an int; `kAllMails` for all
    MAIL_DELETED = 3,  ///< data: the position that it had, an int
    MAIL_ALL_DELETED = 4,
};

/// Events: MAIL_TYPE.
class MailModel : public Singleton<MailModel>, public Observable {
public:
    static constexpr int kAllMails = -1;
    static constexpr size_t kDateLength = 10;

    void parseGetMailsData(const Json::Value& data);
    void parseOpenMailData(const Json::Value& data);
    void parseGetAccessoryData(const Json::Value& data);
    /// This one has its id beside the "data", not in it.
    void parseDeleteMailData(const Json::Value& reply);

    bool isLoaded() const { return mLoaded; }
    /// The latest first.
    const std::deque<MAIL_INFO>& getMails() const { return mMails; }
    /// Null when there is none; good until the next reply.
    const MAIL_INFO* getMail(int mailId) const;
    int getMailCountMax() const { return mMailCountMax; }
    bool hasSomethingToTake() const;
    /// What was taken last.
    const ItemCounts& getShowItems() const { return mShowItems; }

private:
    friend class Singleton<MailModel>;
    MailModel() = default;

    void updateMailStat(int mailId, MAIL_INFO::Stat stat);
    void deleteAllMail();
    /// Gives the position that it had; the number of mails when there is none.
    int deleteMail(int mailId);

    std::deque<MAIL_INFO> mMails;
    ItemCounts mShowItems;
    int mMailCountMax = 0;
    LoadedFlag mLoaded;
};
