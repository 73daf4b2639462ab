/*
 * Builds the mark of a buff around an armature that plays "once" or "circle"; negative numbers
 * give null, and resource 0 gives a bare mark that shows nothing.
 */
#include "battle/stage/UIBuff.h"

#include "engine/anim/Armature.h"

using namespace engine;

UIBuff* UIBuff::create(int id, int type, int resId, bool once, bool mirror) {
    if (id < 0 || type < 0 || resId < 0) return nullptr;
    auto* mark = engine::create<UIBuff>();
    mark->mBuffId = id;
    mark->mBuffType = type;
    if (resId == 0) return mark;

    const std::string name = std::to_string(resId);
    auto* armature = Armature::load("Image/AniBuff/" + name + "/" + name + ".ExportJson");
    mark->addChild(armature);
    if (mirror) mark->setScaleX(-1);
    // The whole mark goes, not just the armature.
    if (once) armature->onMovement = [mark](MovementEvent, const std::string&) { mark->removeFromParent(); };
    armature->play(once ? "once" : "circle");
    return mark;
}
