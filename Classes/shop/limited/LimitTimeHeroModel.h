/// The limited-time hero events that the server has announced.
#pragma once

#include <vector>

#include "core/Observer.h"
#include "core/Singleton.h"

/// One event.
struct ActData {
    enum State { NOT_YET_OPEN = 0, OPEN = 1, OVER = 2, GONE = 3 };  ///< one that is over is still shown

    int id = 0;
    int state = NOT_YET_OPEN;
};

class LimitTimeHeroModel : public Singleton<LimitTimeHeroModel>, public Observable {
public:
    virtual ~LimitTimeHeroModel() = default;

    bool isGettedTableData() const { return mTableDataGot; }
    /// The current event; null when there is none.
    const ActData* getActData() const { return mActList.empty() ? nullptr : &mActList.front(); }

private:
    friend class Singleton<LimitTimeHeroModel>;
    LimitTimeHeroModel() = default;

    bool mTableDataGot = false;
    std::vector<ActData> mActList;
};
