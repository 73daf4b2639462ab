/*
 * Renames the player, opens customer service and exchanges a gift code from the profile.
 */
#include "player/Tour.h"

TOUR(windows, profile) {
    start({"set?gold=150&power=100"});
    tap("btn_playerInfo");
    expect("Lab_PowerTime");
    expect("Lab_EnergyFull");
    picture("card");
    tap("Btn_Change");
    tap("Btn_Dice");
    picture("rename");
    type("TF_Name_Edit", "独孤求败");
    tap("Btn_Sure");
    expectText("Lab_Name", "独孤求败");
    // The new name must reach the city's display as well as the card.
    expectText("lab_nicheng", "独孤求败");
    expectText("lab_jinbi2", "50");

    tap("Btn_GM");
    picture("customer-service", 2.2f);
    tap("Button_guanbi");
    tap("Btn_Set");
    picture("settings");
    type("TF_Input_Edit", "Jianghu");
    tap("Btn_Exchange");
    // The renaming left 150 - 100 = 50, and the gift adds 88.
    expectText("lab_jinbi2", "138");
    picture("gift", 2);
    backToCity();
}
