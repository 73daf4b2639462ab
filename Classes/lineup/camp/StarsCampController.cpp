#include "lineup/camp/StarsCampController.h"

#include "core/tables/DataManager.h"
#include "engine/system/Settings.h"
#include "hero/HeroModel.h"
#include "lineup/camp/StarsCampModel.h"

bool StarsCampController::isShowNewCampRedFlag() {
    int position = 0;
    for (const auto& [id, row] : DataManager::getInstance()->getTableStarCampLinup()->getTableData()) {
        if (row.getIntData("level") == HeroModel::getInstance()->getMainHeroLevel()) {
            StarsCampModel::getInstance()->setNewCampId(position);
            engine::Settings::setInt("isopencamp", position + 1);
            return true;
        }
        ++position;
    }
    return false;
}
