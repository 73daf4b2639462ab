/*
 * Chooses the pictures for ranks and VIP levels by number, and keeps one named red dot per button.
 */
#include "ui/icons/Badges.h"

#include "Utils/Format.h"
#include "engine/ui/Picture.h"
#include "ui/kit/Layouts.h"

namespace {

constexpr int kMedals = 3;
constexpr int kRedDotZ = 9;

}  // namespace

bool hasMedal(int place) {
    return place >= 1 && place <= kMedals;
}

std::string getMedalPath(int place) {
    // Place 2 gives img_2ming.png; 0 and 7 both give img_4ming.png.
    return format("Image/Icon/global/img_%dming.png", hasMedal(place) ? place : kMedals + 1);
}

void showRank(engine::Widget* root, const std::string& medal, const std::string& label, int place) {
    setPicture(root, medal, getMedalPath(place));
    setText(root, label, place);
    setShown(root, label, !hasMedal(place));
}

std::string getVipBadgePath(int level) {
    return format("Image/UIVip/VipLv/img_vip_%d.png", level);
}

void showRedDot(engine::Widget* button, const std::string& name, bool shown, float inset) {
    // Found by name, so later calls only switch the same dot on or off, and `inset` counts just
    // when it is made.
    engine::Node* dot = button->getChildByName(name);
    if (!dot && shown) {
        const engine::Size size = button->getContentSize();
        dot = engine::Picture::create("Image/Icon/global/img_dian.png");
        // With a button 100 wide, a dot 20 wide and no inset, x is 90.
        dot->setPosition(engine::Vec2{size.width - inset, size.height - inset} -
                         dot->getContentSize().middle());
        button->addChild(dot, kRedDotZ, name);
    }
    if (dot) dot->setVisible(shown);
}
