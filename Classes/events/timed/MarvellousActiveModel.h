/// The ways to play that are bound to a time, with the seconds until each opens or closes.
#pragma once

#include <vector>

#include "core/JsonRead.h"
#include "core/Observer.h"
#include "core/Singleton.h"

enum MA_EVENT_TYPE { MA_EVENT_INFO = 1 };

struct MA_INFO {
    int id = 0;    ///< its row of "BEST_ACT.d"
    int time = 0;  ///< when it was told; 0 or less: no countdown
    int flg = 0;   ///< 0: closed, the time runs to its opening; else to its end
};

class MarvellousActiveModel : public Singleton<MarvellousActiveModel>, public Observable {
public:
    virtual ~MarvellousActiveModel() = default;

    /// Entries without a row are dropped, the others put in the table's order.
    void parseMaInfoData(const Json::Value& data);
    const std::vector<MA_INFO>& getList() const { return mList; }

private:
    friend class Singleton<MarvellousActiveModel>;
    MarvellousActiveModel() = default;

    std::vector<MA_INFO> mList;
};
