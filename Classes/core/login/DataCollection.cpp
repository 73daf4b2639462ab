#include "core/login/DataCollection.h"

#include "Utils/ResourceLoader.h"
#include "affection/LoveController.h"
#include "affection/LoveModel.h"
#include "battle/FightController.h"
#include "battle/rules/FightModel.h"
#include "campaign/BarrierModel.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "campaign/boss/BossActStateListener.h"
#include "campaign/boss/BossController.h"
#include "campaign/boss/BossModel.h"
#include "campaign/dungeon/ActivityController.h"
#include "campaign/dungeon/ActivityModel.h"
#include "core/LocalTimer.h"
#include "core/MainModel.h"
#include "core/login/LoginModel.h"
#include "core/tables/DataManager.h"
#include "engine/system/Settings.h"
#include "events/carnival/NewAreaActivityController.h"
#include "events/carnival/NewAreaActivityModel.h"
#include "events/timed/MarvellousActiveController.h"
#include "events/timed/MarvellousActiveModel.h"
#include "events/welfare/OperateActController.h"
#include "events/welfare/OperateActModel.h"
#include "guide/GuideManager.h"
#include "hero/HeroController.h"
#include "hero/HeroModel.h"
#include "hero/fate/FateModel.h"
#include "hero/fate/HeroFateController.h"
#include "hero/gallery/HeroRecruitController.h"
#include "item/artifact/ArtifactController.h"
#include "item/artifact/ArtifactModel.h"
#include "item/backpack/ToolController.h"
#include "item/backpack/ToolModel.h"
#include "item/refinery/RefineryController.h"
#include "item/refinery/RefineryModel.h"
#include "item/smithy/SmithyController.h"
#include "item/smithy/SmithyModel.h"
#include "lineup/camp/StarsCampController.h"
#include "lineup/camp/StarsCampModel.h"
#include "lineup/starsign/StarsSuController.h"
#include "lineup/starsign/StarsSuModel.h"
#include "lineup/tactics/ModelTactics.h"
#include "lineup/tactics/TacticsController.h"
#include "lineup/talent/TalentController.h"
#include "lineup/talent/TalentModel.h"
#include "maincity/LevelUpController.h"
#include "maincity/levelup/LevelUpModel.h"
#include "maincity/mail/MailController.h"
#include "maincity/mail/MailModel.h"
#include "maincity/profile/PlayerInfoController.h"
#include "maincity/profile/PlayerInfoModel.h"
#include "maincity/ranking/RankTopModel.h"
#include "maincity/sign/LayerSignController.h"
#include "maincity/sign/LayerSignModel.h"
#include "maincity/tasks/MainTaskController.h"
#include "maincity/tasks/MainTaskModel.h"
#include "modes/arena/PvpController.h"
#include "modes/arena/PvpModel.h"
#include "modes/maze/MazeController.h"
#include "modes/maze/MazeLimitController.h"
#include "modes/maze/MazeModel.h"
#include "modes/plunder/RobController.h"
#include "modes/plunder/RobModel.h"
#include "modes/tower/TowerController.h"
#include "modes/tower/TowerModel.h"
#include "shop/draw/TakeCardController.h"
#include "shop/draw/TakeCardModel.h"
#include "shop/exchange/ClosedShop.h"
#include "shop/exchange/ShopexcModel.h"
#include "shop/limited/LimitTimeHeroController.h"
#include "shop/limited/LimitTimeHeroModel.h"
#include "shop/market/ShopController.h"
#include "shop/vip/FirstRechargeController.h"
#include "shop/vip/FirstRechargeModel.h"
#include "shop/vip/Payment.h"
#include "shop/vip/VipController.h"
#include "shop/vip/VipModel.h"
#include "social/chat/ChatController.h"
#include "social/friends/FriendController.h"
#include "social/friends/FriendModel.h"
#include "social/guild/MyGroupController.h"
#include "social/guild/MyGroupModel.h"
#include "social/guild/list/JoinGroupController.h"
#include "social/guild/list/JoinGroupModel.h"
#include "ui/popups/CommonBuyController.h"

void DataCollection::clearData() {
    // The order counts: later ones may be used by earlier ones while these go. A new module adds its lines at
    // the end.
    constexpr void (*kInOrder[])() = {
        DataManager::destroyInstance,
        GuideManager::destroyInstance,
        LevelUpController::destroyInstance,
        ResourceLoader::destroyInstance,
        LocalTimer::destroyInstance,
        BossModel::destroyInstance,
        BarrierModel::destroyInstance,
        ChapterModel::destroyInstance,
        CommonBuyModel::destroyInstance,
        FightModel::destroyInstance,
        HeroModel::destroyInstance,
        FateModel::destroyInstance,
        LoginModel::destroyInstance,
        LoveModel::destroyInstance,
        MailModel::destroyInstance,
        MainModel::destroyInstance,
        MainTaskModel::destroyInstance,
        MarvellousActiveModel::destroyInstance,
        MazeModel::destroyInstance,
        NewAreaActivityModel::destroyInstance,
        PlayerInfoModel::destroyInstance,
        PvpModel::destroyInstance,
        PvpController::destroyInstance,
        RefineryModel::destroyInstance,
        RobModel::destroyInstance,
        ShopexcModel::destroyInstance,
        LayerSignModel::destroyInstance,
        SmithyModel::destroyInstance,
        StarsCampModel::destroyInstance,
        StarsSuModel::destroyInstance,
        ModelTactics::destroyInstance,
        TakeCardModel::destroyInstance,
        TakeCardController::destroyInstance,
        ToolModel::destroyInstance,
        TowerModel::destroyInstance,
        VipModel::destroyInstance,
        RankTopModel::destroyInstance,
        OperateActModel::destroyInstance,
        FirstRechargeModel::destroyInstance,
        TalentModel::destroyInstance,
        ActivityModel::destroyInstance,
        FriendModel::destroyInstance,
        MyGroupModel::destroyInstance,
        JoinGroupModel::destroyInstance,
        ArtifactModel::destroyInstance,
        LimitTimeHeroModel::destroyInstance,
        MailController::destroyInstance,
        MainTaskController::destroyInstance,
        LayerSignController::destroyInstance,
        ChapterController::destroyInstance,
        MazeController::destroyInstance,
        TowerController::destroyInstance,
        FightController::destroyInstance,
        RobController::destroyInstance,
        VipController::destroyInstance,
        TacticsController::destroyInstance,
        BossActStateListener::destroyInstance,
        MyGroupController::destroyInstance,
        ChatController::destroyInstance,
        FriendController::destroyInstance,
        NewAreaActivityController::destroyInstance,
        OperateActController::destroyInstance,
        ActivityController::destroyInstance,
        LevelUpModel::destroyInstance,
        StarsCampController::destroyInstance,
        ShopController::destroyInstance,
        Payment::destroyInstance,
        CommonBuyController::destroyInstance,
        HeroController::destroyInstance,
        HeroFateController::destroyInstance,
        HeroRecruitController::destroyInstance,
        StarsSuController::destroyInstance,
        TalentController::destroyInstance,
        SmithyController::destroyInstance,
        ToolController::destroyInstance,
        ArtifactController::destroyInstance,
        RefineryController::destroyInstance,
        LimitTimeHeroController::destroyInstance,
        FirstRechargeController::destroyInstance,
        ClosedShop::destroyInstance,
        JoinGroupController::destroyInstance,
        PlayerInfoController::destroyInstance,
        MarvellousActiveController::destroyInstance,
        LoveController::destroyInstance,
        BossController::destroyInstance,
        MazeLimitController::destroyInstance,
    };
    for (auto destroy : kInOrder)
        destroy();
    // The device keeps this mark of a newly opened star camp, but it is the role's.
    engine::Settings::setInt("isopencamp", 0);
}
