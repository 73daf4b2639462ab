/// The one object through which the platform starts the game and tells it of the background and the return.
#pragma once

#include "engine/system/Application.h"

class AppDelegate : public engine::Application {
public:
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
