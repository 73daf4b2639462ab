/// The popup in which the guild's two notices are written: the one for its members, and the one for all others.
#pragma once

#include <array>

#include "engine/ui/TextBox.h"
#include "ui/kit/PopupLayer.h"
#include "ui/kit/TabRow.h"

class NoticeEditor : public PopupLayer {
public:
    bool init() override;

private:
    enum NoticeTabs { kInside, kOutside };

    void bindNotice(NoticeTabs notice, const std::string& box, const std::string& label);

    TabRow mTabs;
    std::array<std::string, 2> mDrafts;
};
