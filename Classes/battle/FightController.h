/// The battle's link to the game server: asks for a fight and puts the fighters of the reply into the battle
/// model.
#pragma once

#include <json/value.h>

class Fighter;

class FightController {
public:
    // The parts of the reply that bring the fighters. Each empties its list first.
    static void parseHeroList(const Json::Value& petsInfo);
    static void praseMonsterList(const Json::Value& monstersInfo);
    static void parseAssistList(const Json::Value& assitsInfo);
    static void parseFighter(const Json::Value& data, Fighter* fighter);
};
