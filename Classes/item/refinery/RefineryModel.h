/// The furnace that the player chose last, and what a melt does to his possessions.
#pragma once

#include <json/value.h>

#include "core/Observer.h"
#include "core/Singleton.h"
#include "item/refinery/Furnace.h"

enum REFINERY_EVENT_TYPE : int { REFINERY_EVENT_MELTED = 0 };

class RefineryModel : public Singleton<RefineryModel>, public Observable {
public:
    FURNACE_TYPE getFurnaceType() const { return mFurnaceType; }
    void setFurnaceType(FURNACE_TYPE type) { mFurnaceType = type; }

    void parseRefineryData(const Json::Value& data);

private:
    friend class Singleton<RefineryModel>;
    RefineryModel() = default;

    FURNACE_TYPE mFurnaceType = FURNACE_BAGUA;
};
