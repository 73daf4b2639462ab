/*
 * Fights an opponent in the arena, then collects rewards and buys more attempts. Both tours come
 * in through enterArena() and rely on the seeded rank of 13 and 8 attempts of 10.
 */
#include "player/ArenaSteps.h"

using namespace duels;

TOUR(arena, challenge) {
    start();
    enterArena(*this);
    expectText("Panel_juese/Label_rank_1", "13");
    expectText("Label_energy_1", "8/10");
    expectText("Label_honor", "400");
    picture("opponents");
    tap("Panel_hero#3");
    expect("Label_faction_1");
    picture("line-up");
    tap("Button_close");

    tap("Button_fight@十步一剑");
    fight(*this);
    // One place up from 13.
    expectText("Panel_fight/Label_rank_1", "12");
    expectText("Label_silver", "5");
    picture("rise", 1.6f);
    tap("Panel_fight");
    // The fight used one of the eight attempts.
    expectText("Label_energy_1", "7/10");
    backToCity();
}

TOUR(arena, rewards) {
    start();
    enterArena(*this);
    tap("Button_details");
    expect("4~10");
    picture("rank-rewards");
    tap("Button_close");

    // The mark shows that a reward is waiting; after the claim it must be gone.
    expect("REWARD_GET_TIPS");
    tap("Button_reward");
    expectText("Label_Win_1", "胜场 2/10");
    picture("win-rewards");
    tap("Button_get_1#1");
    expect("初级经验丹");
    picture("claimed", 1.5f);
    tapEmptySpace();
    tap("Button_close");
    expectNo("REWARD_GET_TIPS");

    tap("Button_rank");
    expect("Panel_RankingList/九天玄音");
    picture("ranking");
    tap("Button_close");

    tap("Button_zengjia");
    // Raises the amount from one to two before paying, which fills the 8 attempts up to 10.
    tap("Button_jiayi");
    expectText("Label_jinbi", "60");
    picture("buy");
    tap("Button_queren");
    expectText("Label_energy_1", "10/10");
    tap("Button_instructions");
    expect("挑战规则");
    backToCity();
}
