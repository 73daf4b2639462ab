#include "core/DataCollection.h"

#include "Utils/ResourceLoader.h"
#include "battle/FightModel.h"
#include "core/DataManager.h"
#include "core/LocalTimer.h"
#include "core/LoginModel.h"
#include "core/MainModel.h"
#include "maincity/PlayerInfoModel.h"
#include "shop/FirstRechargeModel.h"
#include "shop/VipModel.h"

void DataCollection::clearData() {
    // The order counts: later ones may be used by earlier ones while these go.
    static void (*const kInOrder[])() = {
        DataManager::destroyInstance,        ResourceLoader::destroyInstance,
        LocalTimer::destroyInstance,         FightModel::destroyInstance,
        LoginModel::destroyInstance,         MainModel::destroyInstance,
        PlayerInfoModel::destroyInstance,    VipModel::destroyInstance,
        FirstRechargeModel::destroyInstance,
    };
    for (auto destroy : kInOrder)
        destroy();
}
