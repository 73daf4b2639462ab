/// What the welfare hall knows of the player's month card and extreme card.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"

class OperateActModel : public Singleton<OperateActModel>, public Observable {
public:
    virtual ~OperateActModel() = default;

    // A payment for one was booked. Nobody is told: the hall looks when it is shown again.
    void setBuyMonthCard();
    void setBuyExtremeCard() { extremeCardBought = card2Status = true; }

    int remaday = -1;          ///< days left of the month card: 0 on its last, below 0 without one
    bool card2Status = false;  ///< he has the extreme card
    // Bought since the hall last showed the cards.
    bool monthCardBought = false;
    bool extremeCardBought = false;

private:
    friend class Singleton<OperateActModel>;
    OperateActModel() = default;
};
