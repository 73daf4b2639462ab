/// The one door to other modules' screens, so that modules don't include each other's layers. A screen that
/// isn't there yet shows a toast and leaves everything as it is.
#pragma once

enum class VipPanel { Privileges = 0, Recharge = 1 };

enum COMMON_BUY_TYPE : int;

class Screens {
public:
    // The modules behind the city's buildings. They replace the running scene; their back buttons lead to the
    // city again.
    static void enterActivity();  ///< the activity dungeons
    static void enterBoss();
    static void enterCampaign();
    static void enterJoinGroup();  ///< the guilds, for a player in none
    static void enterLove();
    static void enterMaze();
    static void enterMyGroup();
    static void enterPvp();
    static void enterRefinery();
    static void enterShop();
    static void enterTakeCard();
    static void enterTower();

    /// The VIP screen over the running scene. Page −1 is the player's own VIP level.
    static void pushVip(VipPanel panel, int page = -1);
    /// The offer to buy more of something, over the running scene.
    static void buyMore(COMMON_BUY_TYPE type);
};
