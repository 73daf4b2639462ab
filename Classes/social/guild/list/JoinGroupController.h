/// Finds, founds and applies to guilds.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "social/guild/list/JoinGroupModel.h"

class JoinGroupController : public Singleton<JoinGroupController>, public GameServerListener {
public:
    JoinGroupController();

    /// The first page of all guilds, the price, and the player's applications.
    void getGroupInfo();
    void groupFind(SEARCH_TYPE flag, int bpId, int pageNum);
    void createGroup(const std::string& name, int resId);
    void applyJoinGroup(int id);
    void cancleApplyGroup(int id);
};
