/// The mail box's requests; their replies go to `MailModel`.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class MailController : public Singleton<MailController>, public GameServerListener {
public:
    void onGetMails();
    void onOpenMail(int mailId);
    // These two also take `MailModel::kAllMails`.
    void onGetAccessory(int mailId);
    void onDeleteMail(int mailId);

private:
    friend class Singleton<MailController>;
    MailController();

    void processDeleteMailData(const Json::Value& reply);
};
