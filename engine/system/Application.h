/// The game as the system starts it: one object that hears of the launch, the background and the return.
#pragma once

namespace engine {

class Application {
public:
    Application();
    virtual ~Application();
    /// The youngest that lives.
    static Application* getInstance();

    /// Called once, when there is something to draw on. False ends the program.
    virtual bool applicationDidFinishLaunching() = 0;
    virtual void applicationDidEnterBackground() = 0;
    virtual void applicationWillEnterForeground() = 0;

    /// Launches, then runs frames and hands over input until the window is closed. Gives the exit code.
    int run();
    void quit() { mQuits = true; }
    bool isQuitting() const { return mQuits; }

private:
    struct Loop;

    Application* mOlder;
    bool mQuits = false;
};

}  // namespace engine
