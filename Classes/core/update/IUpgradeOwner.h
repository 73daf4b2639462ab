/// The screen that waits for the end of the update check.
#pragma once

#include <string>

class IUpgradeOwner {
public:
    virtual void onUpgradeDone(std::string) = 0;

protected:
    ~IUpgradeOwner() = default;
};
