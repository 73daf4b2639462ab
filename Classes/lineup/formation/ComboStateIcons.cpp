/*
 * Maps the states of rush skills to picture files and shows a pair of them with an arrow between.
 * addTo must come first, because show and hide use the pictures that it creates; after that the
 * two may alternate freely.
 */
#include "lineup/formation/ComboStateIcons.h"

#include "ui/Kit.h"

std::string getFormationIconPath(const std::string& file) {
    return "Image/UIFormation/Icon/" + file;
}

std::string getComboStateIconPath(int state) {
    switch (state) {
        case 1:
            return getFormationIconPath("img_jineng_lei_2.png");
        case 2:
            return getFormationIconPath("img_jineng_huo_2.png");
        case 3:
            return getFormationIconPath("img_jineng_feng_2.png");
        // Also reached by 0 and −1, so callers can pass a state without checking it.
        default:
            return kNoPicture;
    }
}

// With a middle at x = 100 and a spacing of 30, the states stand at 70 and 130.
void ComboStateIcons::addTo(engine::Node* parent, engine::Vec2 middle, float spacing) {
    mPre = addPicture(parent, "", {middle.x - spacing, middle.y});
    mArrow = addPicture(parent, getFormationIconPath("img_jineng_jiantou_2.png"), middle);
    mPost = addPicture(parent, "", {middle.x + spacing, middle.y});
}

void ComboStateIcons::show(int preState, int postState) {
    mPre->loadTexture(getComboStateIconPath(preState));
    mPost->loadTexture(getComboStateIconPath(postState));
    // A former hide may have turned these off, and loading a texture is not relied on to show
    // them.
    mPre->setVisible(true);
    mPost->setVisible(true);
    mArrow->setVisible(postState != 0);
}

void ComboStateIcons::hide() {
    for (engine::Picture* picture : {mPre, mArrow, mPost})
        picture->setVisible(false);
}
