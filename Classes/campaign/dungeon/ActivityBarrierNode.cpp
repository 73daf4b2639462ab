/*
 * Builds the card of one dungeon difficulty from its layout, and locks or opens it by the main
 * hero's level. The state is worked out once, in init, so a later level-up does not change an
 * existing card.
 */
#include "campaign/dungeon/ActivityBarrierNode.h"

#include "hero/HeroModel.h"
#include "ui/Kit.h"

using namespace engine;

bool ActivityBarrierNode::init(const tagBarrierInfo& barrier, int index, Action onChallenge, Action onSweep) {
    Widget* root = LayoutReader::need("Image/UIActivity/UIDifficultyNode.ExportJson");
    addChild(root);
    setContentSize(root->getContentSize());
    setName(format("Difficulty_%d", index));
    setPicture(root, "Pnl_Bg", format("Image/UIActivity/Img/%d.png", barrier.resId));

    auto* frame = root->need<Button>("Btn_Frame");
    // Index 1 keeps the pictures of the layout; 2 takes one set and anything higher the other.
    if (index > 1) {
        const char* look = index == 2 ? "putong" : "kunnan";
        setPicture(root, "Img_Difficulty", format("Image/UINewtower/Icon/img_%s.png", look));
        frame->loadTextureNormal(format("Image/UINewtower/Icon/btn_%s_1.png", look));
        frame->loadTexturePressed(format("Image/UINewtower/Icon/btn_%s_2.png", look));
    }

    // A level equal to enterLv is enough. The fog and the frame's touch both follow this value.
    const bool open = HeroModel::getInstance()->getMainHeroLevel() >= barrier.enterLv;
    setText(root, "Lab_Level", format("%d级开放", barrier.enterLv));
    setShown(root, "Img_Dense_fog", !open);
    bindButton(frame, std::move(onChallenge));
    frame->setTouchEnabled(open);
    // Tested before onSweep is moved from below.
    setShown(root, "Btn_Sweep", onSweep != nullptr);
    if (onSweep) bindButton(root->need("Btn_Sweep"), std::move(onSweep));
    setDeliberate({root->need("Btn_Sweep")});
    return true;
}
