/// The mark of a buff on a fighter: played once when the buff lands, or for as long as it lasts.
#pragma once

#include "engine/scene/Node.h"

class UIBuff : public engine::Node {
public:
    /// Null for a negative id, type or resource.
    static UIBuff* create(int id, int type, int resId, bool once, bool mirror);
    /// Loads the marks of a row of "BUFF_INFO.d" now, not when the buff lands.
    static void preload(int buffId);

    int getBuffId() const { return mBuffId; }
    int getBuffType() const { return mBuffType; }

private:
    int mBuffId = -1;
    int mBuffType = -1;
};
