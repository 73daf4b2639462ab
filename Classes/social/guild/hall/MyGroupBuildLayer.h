/// The popup of one of the guild's buildings: how far it has grown, and the three ways to donate to it.
#pragma once

#include "core/Observer.h"
#include "social/guild/GuildRecords.h"
#include "ui/kit/PopupLayer.h"

class MyGroupBuildLayer : public PopupLayer, public Observer {
public:
    /// Null when the model holds no such building.
    static MyGroupBuildLayer* create(BuildType kind) { return engine::create<MyGroupBuildLayer>(kind); }
    bool init(BuildType kind);
    void updateSelf(void* param) override;
    BuildType getBuilding() const { return mBuildType; }

private:
    using PopupLayer::init;

    void iniJuanXian(DonateType kind, const std::string& panel);
    void refreshBuildUIinfo();
    void donate(DonateType kind);
    void close();

    BuildType mBuildType = kBuildNone;
    bool mNotDonated = true;
};
