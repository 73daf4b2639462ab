/// The artifact window's link to the server. Artifacts are named as the server calls them.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class ArtifactController : public Singleton<ArtifactController>, public GameServerListener {
public:
    enum RefType { kForCoin = 1, kForGold = 2 };

    ArtifactController();

    void sendGetArtifactMainMsg();
    void sendActiveArtifactMsg(int artId);
    void sendRefineArtifactMsg(int artId, int times, RefType refType);
    void sendSaveRefineMsg(int artId);

private:
    void parseArtifactMainMsg(const Json::Value& data);
    void parseActiveMsg(const Json::Value& data);
    void parseRefineMsg(const Json::Value& data);
    void parseSaveRefineMsg(const Json::Value& data);
};
