/// The popup of one member: who he is, his line-up, and what the viewer's post allows to do with him.
#pragma once

#include "core/Observer.h"
#include "social/guild/GuildRecords.h"
#include "ui/kit/PopupLayer.h"

class MyGroupPlayerInfoLayer : public PopupLayer, public Observer {
public:
    /// Null when he is no member.
    static MyGroupPlayerInfoLayer* create(int uid) { return engine::create<MyGroupPlayerInfoLayer>(uid); }
    bool init(int uid);
    void updateSelf(void* param) override;

private:
    using PopupLayer::init;

    void initTextUI(const PlayerInfo& member);
    void initToolUI(const PlayerInfo& member);
    void intAutyUI(int uid);

    bool isUpToDate() const;

    int mId = 0;
    // When the popup opened.
    postPower mPost = kPostNone;  ///< his
    postPower mMyPost = kPostNone;
};
