/// The popup of one guild of the list: its leader, size, rank and notice.
#pragma once

#include "ui/kit/PopupLayer.h"

struct GROUP_INFO;

class GuildDetails : public PopupLayer {
public:
    bool init(const GROUP_INFO& guild);

private:
    using PopupLayer::init;
};
