/// Leads a new player through the game, and opens its features one by one.
#pragma once

class GuideManager {
public:
    static GuideManager* getInstance();
    static void destroyInstance();

    /// Whether the protagonist has the level that the feature of FUNCTION_LEVEL.d asks for. With a tip, a
    /// player who hasn't is told so.
    bool isFunctionOpen(int functionId, bool showTip);

private:
    GuideManager() = default;

    static GuideManager* mInstance;
};
