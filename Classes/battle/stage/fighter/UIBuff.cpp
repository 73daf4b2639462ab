/*
 * Builds buff marks from armatures and can load their art before it is needed. preload and create
 * share loadMark, so both name the same file: resource 12 is Image/AniBuff/12/12.ExportJson.
 */
#include "battle/stage/fighter/UIBuff.h"

#include "core/tables/DataManager.h"
#include "engine/anim/Armature.h"

using namespace engine;

namespace {

Armature* loadMark(int resId) {
    const std::string name = std::to_string(resId);
    return Armature::load("Image/AniBuff/" + name + "/" + name + ".ExportJson");
}

}  // namespace

void UIBuff::preload(int buffId) {
    const RowData* buff = DataManager::getInstance()->searchBuffById(buffId);
    // A missing row, or a column at 0 or below, loads nothing.
    for (const char* column : {"onceBuff", "serialBuff"})
        if (buff && buff->getIntData(column) > 0) loadMark(buff->getIntData(column));
}

UIBuff* UIBuff::create(int id, int type, int resId, bool once, bool mirror) {
    if (id < 0 || type < 0 || resId < 0) return nullptr;
    auto* mark = engine::create<UIBuff>();
    mark->mBuffId = id;
    mark->mBuffType = type;
    if (resId == 0) return mark;

    Armature* armature = loadMark(resId);
    mark->addChild(armature);
    if (mirror) mark->setScaleX(-1);
    // A lasting mark gets no such callback and stays until its owner removes it.
    if (once) armature->onMovement = [mark](MovementEvent, const std::string&) { mark->removeFromParent(); };
    armature->play(once ? "once" : "circle");
    return mark;
}
