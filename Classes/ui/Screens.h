/// The one way into other modules' screens, so that modules don't include each other's layers.
///
/// Each module defines its own, in the file `…Screens.cpp` of its folder. None of them checks a function's gate.
///     enter…     replaces the running scene; its back button leads to the city
///     push…      lies over the running scene; its back button pops it
///     show…      a popup, added to `parent`
///     returnTo…  replaces a battle's scene by the screen that it began on, entered or pushed as that was
#pragma once

#include <string>

namespace engine {
class Node;
}

enum class VipPanel { Privileges = 0, Recharge = 1 };

enum COMMON_BUY_TYPE : int;  // ui/popups/CommonBuyModel.h
enum EQUIP_ITEM_TYPE : int;  // item/backpack/tagTOOL_INFO.h
enum FIGHT_TYPE : int;       // battle/rules/FightTypes.h
enum Formation_Mode : int;   // lineup/formation/FormationTypes.h
enum SHOP_TYPE : int;        // shop/market/SHOP_TYPE.h
enum ShopType : int;         // shop/exchange/ShopType.h

class Screens {
public:
    // The city.
    static void enterCity();
    static void enterCityLoading();  ///< fetches first what the city lacks
    /// From wherever he is: all pushed scenes go, and he reads the notice on his way.
    static void retreatToCity(const std::string& notice);
    static void showTasks(engine::Node* parent);
    static void showMail(engine::Node* parent);
    static void showSign(engine::Node* parent);
    static void showPlayerInfo(engine::Node* parent);
    static void showSettings(engine::Node* parent);
    static void enterRankTop();
    static void pushRankTop(int rankType);  ///< 2: battle power, 4: guilds

    // The battle.
    static void enterFight(FIGHT_TYPE type,
                           int id);  ///< its loading scene; the caller sends the request next
    static void pushFight(FIGHT_TYPE type, int id);

    // Heroes.
    static void enterAllHero();
    static void pushHero(int heroId);  ///< 0: the first one
    static void showHeroInfo(engine::Node* parent, int templateId);
    static void showHeroStarsUp(engine::Node* parent, int heroId);  ///< the result of a star gained
    static void pushHeroFate();

    // The line-up and what strengthens it.
    static void enterFormation();  ///< in the city's mode
    static void pushFormation(Formation_Mode mode);
    static void pushTalent();
    static void enterTactics();
    static void pushTactics();
    static void enterStarSign();
    static void pushStarSign();
    static void enterStarCamp();

    // The campaign.
    static void enterCampaign();
    static void pushCampaign();
    static void pushBarrier(int chapterId, int barrierId);  ///< with that stage selected
    static void returnToCampaign(int barrierId);
    static void enterActivity();  ///< the activity dungeons
    static void pushActivity();
    static void returnToActivity();
    static void enterBoss();

    // Items.
    static void enterBackpack();
    static void showItemSource(engine::Node* parent, int templateId, int zOrder = 0);  ///< where to get it
    static void pushSmithy(int heroId, int itemId, EQUIP_ITEM_TYPE part);
    static void enterArtifact();
    static void enterRefinery();
    static void pushRefinery();

    // Shops.
    static void enterShop();  ///< on the box draw
    static void pushShop(SHOP_TYPE kind);
    static void enterTakeCard();
    static void pushTakeCard();
    static void pushVip(VipPanel panel, int page = -1);  ///< page −1 is the player's own VIP level
    static void showFirstRecharge(engine::Node* parent);
    static void enterLimitTimeHero();
    static void showExchangeShop(engine::Node* parent, ShopType kind);

    // Other players.
    static void showFriends(engine::Node* parent);
    static void enterFriends();
    static void showChat(engine::Node* parent);
    static void showChatWith(int roleId, const std::string& name);  ///< over the running scene
    static engine::Node* createNoticeTicker();  ///< for the city to place; null when there is none
    static void enterJoinGroup();               ///< the guilds, for a player in none
    static void enterMyGroup();

    // Ways to fight.
    static void enterPvp();
    static void returnToPvp(bool won);
    static void enterRob();
    static void pushRob();
    static void enterTower();  ///< the choice of tower and trial
    static void pushTower();
    static void returnToTower();
    static void returnToTrail();
    static void enterMaze();
    static void pushMaze();
    static void tellMazeOfFight(bool won);  ///< the battle's scene has been popped
    static void returnToMaze();             ///< forgets the event that led to the battle

    // Events.
    static void enterOperateAct();        ///< the welfare hall
    static void enterNewAreaActivity();   ///< the new server's carnival
    static void enterMarvellousActive();  ///< the list of timed activities

    // Affection.
    static void enterLove();
    static void pushLove();

    /// The offer to buy more of something, over the running scene.
    static void buyMore(COMMON_BUY_TYPE type);
};
