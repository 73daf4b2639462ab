/// The one door to other modules' screens, so that modules don't include each other's layers. A screen that
/// isn't there yet shows a toast and leaves everything as it is.
#pragma once

enum class VipPanel { Privileges = 0, Recharge = 1 };

class Screens {
public:
    /// The VIP screen over the running scene. Page −1 is the player's own VIP level.
    static void pushVip(VipPanel panel, int page = -1);
};
