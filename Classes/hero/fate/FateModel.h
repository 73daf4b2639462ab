/// The protagonist's fate slots. Its observers hear when fate pills were spent.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"

class FateModel : public Singleton<FateModel>, public Observable {
public:
    virtual ~FateModel() = default;

private:
    friend class Singleton<FateModel>;
    FateModel() = default;
};
