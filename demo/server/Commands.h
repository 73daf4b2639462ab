/// What the game server does for each command. A module of the game has its commands in a file of its own.
#pragma once

#include <json/value.h>

#include <functional>
#include <map>
#include <string>

#include "World.h"

/// One request on its way to its answer.
struct Request {
    World& world;
    int server;      ///< the id of the server that the player has chosen
    int& userId;     ///< who speaks; 0 until his login was accepted
    Player* player;  ///< his role, or null while he has none
    const Json::Value& body;
};

/// Gives the whole reply.
using Command = std::function<Json::Value(Request&)>;
using Commands = std::map<int, Command>;

Json::Value success(const Json::Value& data = Json::objectValue);
/// The text is shown to the player.
Json::Value refusal(const std::string& message);

/// For commands that need a role.
Command asPlayer(Json::Value (*command)(Player& player, const Json::Value& body));

void addLoginCommands(Commands& commands);
void addCityCommands(Commands& commands);
void addCampaignCommands(Commands& commands);

/// The servers that the player can choose from. A full one takes no new roles.
struct ServerEntry {
    enum Status { Maintenance = 0, Full = 1, New = 2, Open = 3 };
    int id;
    const char* name;
    Status status;
};
inline constexpr ServerEntry kServers[] = {
    {1, "云起青峰", ServerEntry::Full},  {2, "月照长河", ServerEntry::Full},
    {3, "松涛古道", ServerEntry::Open},  {4, "沧海听潮", ServerEntry::Open},
    {5, "雪落天山", ServerEntry::Open},  {6, "桃花渡口", ServerEntry::Maintenance},
    {7, "烽火边城", ServerEntry::Open},  {8, "星垂平野", ServerEntry::Open},
    {9, "龙吟九渊", ServerEntry::Open},  {10, "凤舞梧桐", ServerEntry::Open},
    {11, "剑指苍穹", ServerEntry::Open}, {12, "初入江湖", ServerEntry::New},
};
