#include "core/login/DataCollection.h"

#include <algorithm>
#include <vector>

#include "Utils/ResourceLoader.h"
#include "affection/LoveModel.h"
#include "battle/FightController.h"
#include "battle/rules/FightModel.h"
#include "campaign/BarrierModel.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "campaign/boss/BossActStateListener.h"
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
#include "events/timed/MarvellousActiveModel.h"
#include "events/welfare/OperateActController.h"
#include "events/welfare/OperateActModel.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "hero/fate/FateModel.h"
#include "item/artifact/ArtifactModel.h"
#include "item/backpack/ToolModel.h"
#include "item/refinery/RefineryModel.h"
#include "item/smithy/SmithyModel.h"
#include "lineup/camp/StarsCampController.h"
#include "lineup/camp/StarsCampModel.h"
#include "lineup/starsign/StarsSuModel.h"
#include "lineup/tactics/ModelTactics.h"
#include "lineup/tactics/TacticsController.h"
#include "lineup/talent/TalentModel.h"
#include "maincity/LevelUpController.h"
#include "maincity/levelup/LevelUpModel.h"
#include "maincity/mail/MailController.h"
#include "maincity/mail/MailModel.h"
#include "maincity/profile/PlayerInfoModel.h"
#include "maincity/ranking/RankTopModel.h"
#include "maincity/sign/LayerSignController.h"
#include "maincity/sign/LayerSignModel.h"
#include "maincity/tasks/MainTaskController.h"
#include "maincity/tasks/MainTaskModel.h"
#include "modes/arena/PvpController.h"
#include "modes/arena/PvpModel.h"
#include "modes/maze/MazeController.h"
#include "modes/maze/MazeModel.h"
#include "modes/plunder/RobController.h"
#include "modes/plunder/RobModel.h"
#include "modes/tower/TowerController.h"
#include "modes/tower/TowerModel.h"
#include "shop/draw/TakeCardController.h"
#include "shop/draw/TakeCardModel.h"
#include "shop/exchange/ShopexcModel.h"
#include "shop/limited/LimitTimeHeroModel.h"
#include "shop/market/ShopController.h"
#include "shop/vip/FirstRechargeModel.h"
#include "shop/vip/VipController.h"
#include "shop/vip/VipModel.h"
#include "social/chat/ChatController.h"
#include "social/friends/FriendController.h"
#include "social/friends/FriendModel.h"
#include "social/guild/MyGroupController.h"
#include "social/guild/MyGroupModel.h"
#include "social/guild/list/JoinGroupModel.h"
#include "ui/popups/CommonBuyModel.h"

void DataCollection::clearData() {
    struct Entry {
        int place;
        void (*destroy)();
    };
    constexpr int LAST = 100;  // for those whose place doesn't matter
    // The places count, not the lines: later ones may be used by earlier ones while these go. A module adds one
    // line and its include; lines added at the same time are merged without a conflict (.gitattributes).
    // clang-format off
    std::vector<Entry> entries = {
        {1, DataManager::destroyInstance},
        {2, GuideManager::destroyInstance},
        {3, LevelUpController::destroyInstance},
        {4, ResourceLoader::destroyInstance},
        {5, LocalTimer::destroyInstance},
        {6, BossModel::destroyInstance},
        {7, BarrierModel::destroyInstance},
        {8, ChapterModel::destroyInstance},
        {9, CommonBuyModel::destroyInstance},
        {10, FightModel::destroyInstance},
        {11, HeroModel::destroyInstance},
        {12, FateModel::destroyInstance},
        {13, LoginModel::destroyInstance},
        {14, LoveModel::destroyInstance},
        {15, MailModel::destroyInstance},
        {16, MainModel::destroyInstance},
        {17, MainTaskModel::destroyInstance},
        {19, MazeModel::destroyInstance},
        {21, PlayerInfoModel::destroyInstance},
        {22, PvpModel::destroyInstance},
        {24, RefineryModel::destroyInstance},
        {23, PvpController::destroyInstance},
        {25, RobModel::destroyInstance},
        {27, LayerSignModel::destroyInstance},
        {26, ShopexcModel::destroyInstance},
        {28, SmithyModel::destroyInstance},
        {29, StarsCampModel::destroyInstance},
        {31, ModelTactics::destroyInstance},
        {30, StarsSuModel::destroyInstance},
        {32, TakeCardModel::destroyInstance},
        {33, TakeCardController::destroyInstance},
        {34, ToolModel::destroyInstance},
        {35, TowerModel::destroyInstance},
        {36, VipModel::destroyInstance},
        {37, RankTopModel::destroyInstance},
        {38, OperateActModel::destroyInstance},
        {18, MarvellousActiveModel::destroyInstance},
        {20, NewAreaActivityModel::destroyInstance},
        {61, NewAreaActivityController::destroyInstance},
        {62, OperateActController::destroyInstance},
        {39, FirstRechargeModel::destroyInstance},
        {40, TalentModel::destroyInstance},
        {41, ActivityModel::destroyInstance},
        {42, FriendModel::destroyInstance},
        {43, MyGroupModel::destroyInstance},
        {44, JoinGroupModel::destroyInstance},
        {45, ArtifactModel::destroyInstance},
        {46, LimitTimeHeroModel::destroyInstance},
        {47, MailController::destroyInstance},
        {48, MainTaskController::destroyInstance},
        {49, LayerSignController::destroyInstance},
        {50, ChapterController::destroyInstance},
        {52, TowerController::destroyInstance},
        {51, MazeController::destroyInstance},
        {53, FightController::destroyInstance},
        {54, RobController::destroyInstance},
        {56, TacticsController::destroyInstance},
        {55, VipController::destroyInstance},
        {57, BossActStateListener::destroyInstance},
        {58, MyGroupController::destroyInstance},
        {59, ChatController::destroyInstance},
        {60, FriendController::destroyInstance},
        {63, ActivityController::destroyInstance},
        {LAST, LevelUpModel::destroyInstance},
        {LAST, StarsCampController::destroyInstance},
        {LAST, ShopController::destroyInstance},
    };
    // clang-format on
    std::ranges::stable_sort(entries, {}, &Entry::place);
    for (const Entry& entry : entries)
        entry.destroy();
    // The device keeps this mark of a newly opened star camp, but it is the role's.
    engine::Settings::setInt("isopencamp", 0);
}
