/// The dots on the head-up display's buttons that tell of something waiting, and the buttons of timed offers.
#pragma once

#include <string>

#include "core/Observer.h"

namespace engine {
class Widget;
}

class RedDots {
public:
    /// Shows what the models know and asks for what they don't. `observer` hears of them from now on, and has to
    /// pass that on to `update`.
    void init(engine::Widget* display, Observer* observer);
    void update(const ObserverParam& event);

    void setHeroAdvFlag();
    void setVipFlag();
    // Opening their windows puts these out.
    void clearFriendFlag() { showMadeDot("btn_haoyou", "mail_flg", false); }
    void clearChatFlag() { showMadeDot("btn_liaotian", "chat_flg", false); }

private:
    void setSignFlag();
    void setMailFlag();
    void setFriendFlag(bool fromList);
    void setChatFlag();
    void setTaskFlag();
    void setOperateFlag();
    void setActivityFlag();
    void setNewStartCampFlage();
    void showFirstRecharge();
    void showCampDots(bool shown);

    /// A dot that the layout lacks: made when it is first needed, so far inside the button's upper right corner.
    void showMadeDot(const std::string& button, const std::string& name, bool shown, float inset = 0);

    engine::Widget* mDisplay = nullptr;
    bool mHeardOfFriends = false;
};
