/// The star camps, each a group of five heroes that opens at a level of the protagonist.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"

class StarsCampModel : public Singleton<StarsCampModel>, public Observable {
public:
    /// The position in the list of the camp that opened last.
    int getNewCampId() const { return mNewCampId; }
    void setNewCampId(int position) { mNewCampId = position; }

private:
    friend class Singleton<StarsCampModel>;
    StarsCampModel() = default;

    int mNewCampId = -1;
};
