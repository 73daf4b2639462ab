#include "core/login/DataCollection.h"

#include "Utils/ResourceLoader.h"
#include "affection/LoveModel.h"
#include "battle/FightController.h"
#include "battle/rules/FightModel.h"
#include "campaign/BarrierModel.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "campaign/boss/BossActStateListener.h"
#include "campaign/dungeon/ActivityController.h"
#include "campaign/dungeon/ActivityModel.h"
#include "core/LocalTimer.h"
#include "core/MainModel.h"
#include "core/login/LoginModel.h"
#include "core/tables/DataManager.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/SmithyModel.h"
#include "lineup/talent/TalentModel.h"
#include "maincity/LevelUpController.h"
#include "maincity/profile/PlayerInfoModel.h"
#include "maincity/tasks/MainTaskController.h"
#include "maincity/tasks/MainTaskModel.h"
#include "modes/arena/PvpModel.h"
#include "modes/plunder/RobController.h"
#include "modes/plunder/RobModel.h"
#include "modes/tower/TowerModel.h"
#include "shop/draw/TakeCardController.h"
#include "shop/draw/TakeCardModel.h"
#include "shop/market/ShopController.h"
#include "shop/vip/FirstRechargeModel.h"
#include "shop/vip/VipModel.h"
#include "ui/CommonBuyModel.h"

void DataCollection::clearData() {
    // The order counts: later ones may be used by earlier ones while these go.
    static void (*const kInOrder[])() = {
        DataManager::destroyInstance,         //
        GuideManager::destroyInstance,        //
        LevelUpController::destroyInstance,   //
        ResourceLoader::destroyInstance,      //
        LocalTimer::destroyInstance,          //
        BarrierModel::destroyInstance,        //
        ChapterModel::destroyInstance,        //
        CommonBuyModel::destroyInstance,      //
        FightModel::destroyInstance,          //
        HeroModel::destroyInstance,           //
        LoginModel::destroyInstance,          //
        LoveModel::destroyInstance,           //
        MainModel::destroyInstance,           //
        MainTaskModel::destroyInstance,       //
        PlayerInfoModel::destroyInstance,     //
        PvpModel::destroyInstance,            //
        RobModel::destroyInstance,            //
        SmithyModel::destroyInstance,         //
        TakeCardModel::destroyInstance,       //
        TakeCardController::destroyInstance,  //
        ToolModel::destroyInstance,           //
        TowerModel::destroyInstance,          //
        VipModel::destroyInstance,            //
        FirstRechargeModel::destroyInstance,  //
        TalentModel::destroyInstance,         //
        ActivityModel::destroyInstance,       //
        MainTaskController::destroyInstance,  //
        ChapterController::destroyInstance,   //
        FightController::destroyInstance,     //
        RobController::destroyInstance,       //
        BossActStateListener::destroyInstance,
        ActivityController::destroyInstance,  //
        ShopController::destroyInstance,
    };
    for (auto destroy : kInOrder)
        destroy();
}
