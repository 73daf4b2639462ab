#include "ui/icons/Badges.h"

#include "Utils/Format.h"
#include "ui/kit/Layouts.h"

namespace {

constexpr int kMedals = 3;

}  // namespace

bool hasMedal(int place) {
    return place >= 1 && place <= kMedals;
}

std::string getMedalPath(int place) {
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
