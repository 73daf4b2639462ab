/// An item's icon with the marks of the plunder. Each mark is made when it is first asked for.
#pragma once

#include <array>
#include <string>

#include "engine/ui/Button.h"

namespace engine {
class Picture;
class Text;
}  // namespace engine

class UIToolRob : public engine::Button {
public:
    /// Not touchable.
    static UIToolRob* create(const std::string& iconPath = "");

    void setMainIcon(const std::string& path);
    void setGray(bool gray);
    /// One of the plunder's labels, counted from 0.
    void setLableIcon(int number);
    void setLableIcon(const std::string& path);
    void setTitle(const std::string& text);

    /// Written on the lower rim.
    void setNum(int count);
    /// On a plate in the corner, which a count below 1 only hides.
    void setNumEx(int count);
    int getNum() const { return mNum; }

    // Values below 1, and more than five stars, change nothing.
    void setStarsNum(int count, bool above);
    void setLvl(int level);
    void setAdvLvl(int level);

private:
    /// A number on a picture of its own.
    struct Badge {
        engine::Picture* plate = nullptr;
        engine::Text* label = nullptr;
    };
    void showBadge(Badge& badge, const char* path, engine::Vec2 place, float fontSize, engine::Rgb color,
                   int number);

    engine::Text* mTitle = nullptr;
    engine::Text* mCount = nullptr;
    engine::Text* mAdvance = nullptr;
    engine::Picture* mLabel = nullptr;
    Badge mCountBadge;
    Badge mLevelBadge;
    std::array<engine::Picture*, 5> mStars{};
    int mNum = 0;
};
