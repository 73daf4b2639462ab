#include "guide/GuideManager.h"

#include <string>
#include <utility>

#include "core/DataManager.h"
#include "hero/HeroModel.h"
#include "ui/CustomTips.h"

GuideManager* GuideManager::mInstance = nullptr;

GuideManager* GuideManager::getInstance() {
    if (!mInstance) mInstance = new GuideManager;
    return mInstance;
}

void GuideManager::destroyInstance() {
    delete std::exchange(mInstance, nullptr);
}

bool GuideManager::isFunctionOpen(int functionId, bool showTip) {
    RowData* row = DataManager::getInstance()->searchFunctionLevelById(functionId);
    if (!row) return false;
    const int level = row->getIntData("avlLv");
    if (HeroModel::getInstance()->getMainHeroLevel() >= level) return true;
    if (showTip) CustomTips::show("等级达到" + std::to_string(level) + "级开放");
    return false;
}
