/*
 * Tears down the program's shared models, controllers and helpers in one go, by calling the
 * `destroyInstance` of each class in a fixed order. The sequence begins with `DataManager` and
 * closes with `ShopController`. Models mostly go before controllers, but the two are not strictly
 * separated: `LevelUpController` goes early, and `TakeCardController` stands among the models. The
 * table is therefore the one place that decides which of these objects can still be reached while
 * another one goes.
 */
#include "core/DataCollection.h"

#include "Utils/ResourceLoader.h"
#include "affection/LoveModel.h"
#include "battle/FightController.h"
#include "battle/FightModel.h"
#include "campaign/ActivityController.h"
#include "campaign/ActivityModel.h"
#include "campaign/BarrierModel.h"
#include "campaign/BossActStateListener.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "core/DataManager.h"
#include "core/LocalTimer.h"
#include "core/LoginModel.h"
#include "core/MainModel.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "item/SmithyModel.h"
#include "item/ToolModel.h"
#include "lineup/TalentModel.h"
#include "maincity/LevelUpController.h"
#include "maincity/MainTaskController.h"
#include "maincity/MainTaskModel.h"
#include "maincity/PlayerInfoModel.h"
#include "modes/PvpModel.h"
#include "modes/RobController.h"
#include "modes/RobModel.h"
#include "modes/TowerModel.h"
#include "shop/FirstRechargeModel.h"
#include "shop/ShopController.h"
#include "shop/TakeCardController.h"
#include "shop/TakeCardModel.h"
#include "shop/VipModel.h"
#include "ui/CommonBuyModel.h"

// A new entry belongs before everything that its own teardown still calls, and after everything
// whose teardown calls it. Sorting the list by name or by kind would break this. Code that can run
// during or after the teardown should ask whether an instance still exists before fetching it, as
// the destructor of `LayerFrame` does with `ChapterController`.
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
    // Strictly one after the other, from the top down; each function is called whether or not its
    // instance was ever used.
    for (auto destroy : kInOrder)
        destroy();
}
