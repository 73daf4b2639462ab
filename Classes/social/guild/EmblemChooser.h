/// The popup of all emblems that a guild can bear.
#pragma once

#include <functional>

#include "ui/kit/PopupLayer.h"

class EmblemChooser : public PopupLayer {
public:
    /// Gives true when the chooser is to close at once.
    using OnChosen = std::function<bool(int emblemId)>;

    /// The picture `frame` lies behind the current emblem.
    bool init(int current, const std::string& frame, OnChosen onChosen);

private:
    using PopupLayer::init;

    OnChosen mOnChosen;
};
