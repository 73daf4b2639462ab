/// A row of the list of an item's sources: the place's picture, and for a barrier its chapter and name.
#pragma once

#include "engine/ui/Button.h"

namespace engine {
class Picture;
}

class UIEquipSrcItem : public engine::Button {
public:
    /// The state images lie over `image`: the first at rest, the second under a finger.
    static UIEquipSrcItem* create(const std::string& image, const std::string& normalStateImage,
                                  const std::string& pressedStateImage);

    void setBarrierName(const std::string& name);
    void setChapterId(int chapterId);
    /// Empty for an id below 1.
    static std::string getChapterImgName(int chapterId);
    void setBarrierOpenFlag(bool open);
    bool isBarrierOpen() const { return mBarrierOpen; }

protected:
    void onPressStateChangedToNormal() override;
    void onPressStateChangedToPressed() override;

private:
    void setStateImg(const std::string& normal, const std::string& pressed);
    void showState(bool pressed);
    /// Made when it is first asked for.
    engine::Picture* needPicture(const std::string& name, const std::string& path, int zOrder);

    bool mBarrierOpen = true;
};
