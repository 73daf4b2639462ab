/// One row of the task window: what is to be done, how far the player is, and what it brings.
#pragma once

#include <string>

#include "engine/ui/Button.h"

class MainTaskParam;

class MainTaskNode : public engine::Button {
public:
    static MainTaskNode* create(const std::string& normal, const std::string& pressed) {
        return engine::create<MainTaskNode>(normal, pressed);
    }
    bool init(const std::string& normal, const std::string& pressed);

    /// Once for a row.
    void setTask(const MainTaskParam& task);

private:
    using Button::init;

    void addRewardInfo(const MainTaskParam& task);
};
