/// The welfare hall's requests; their replies go to `OperateActModel`.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class OperateActController : public Singleton<OperateActController>, public GameServerListener {
public:
    void getOprateSuppleMentTable();    ///< the server's own activities
    void getOprateActInfo();            ///< the progress in all
    void getOprateActtask(int taskId);  ///< claims its reward
    void BuyOprateFinancial();
    /// The price is only reported to the analytics.
    void BuyVipGift(int taskId, int price);

private:
    friend class Singleton<OperateActController>;
    OperateActController();

    int giftPrice = 0;
};
