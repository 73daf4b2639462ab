/// The card of one buff that the trial offers for seals.
#pragma once

#include <functional>

#include "engine/ui/Widget.h"
#include "modes/tower/TowerRecords.h"

class BuffNode : public engine::Widget {
public:
    static BuffNode* create(const tagUI_BUFF_PARAM& buff, std::function<void()> onTap) {
        return engine::create<BuffNode>(buff, std::move(onTap));
    }
    bool init(const tagUI_BUFF_PARAM& buff, std::function<void()> onTap);

    /// One that isn't available is stamped as bought, and deaf.
    void updateState(bool available);

private:
    using Widget::init;
};
