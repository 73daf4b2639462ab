/// The guilds of a world, for the guild's own commands and for all who rank them or talk within them.
///
/// A guild is kept as {"id", "name", "resId", "needLvl", "checkFlag", "remark1", "remark2", "hall" and "store":
/// {"level", "exp"}, "donatedToday", "members": [{"id", "position", "giftTotal"}], "applicants": [{"id",
/// "since"}], "events"}. A member who has no role in this world carries what is known of him in "card".
#pragma once

#include <json/value.h>

#include <string>
#include <vector>

#include "social/guild/GuildRules.h"

class Role;
class RowData;
class World;

namespace guilds {

/// The rows of "Description".
enum Event { kFounded = 1, kJoined, kLeft, kExpelled, kPromoted, kDemoted, kHandedOver, kDonated, kBuilt };

/// The list of them, the oldest first.
Json::Value& all(World& world);
/// Null when there is none.
Json::Value* find(World& world, int guildId);
/// Refuses when he is in none.
Json::Value& of(Role& role);
/// By `battlePower`, the strongest first.
std::vector<Json::Value*> ranked(World& world);
int battlePower(World& world, const Json::Value& guild);
/// A guild as the list shows it.
Json::Value describe(World& world, const Json::Value& guild);

/// Null for somebody who is no member.
Json::Value* findMember(Json::Value& guild, int roleId);
postPower postOf(Json::Value& guild, int roleId);
/// A member or an applicant as the guild's window shows him, without post and contribution.
Json::Value card(World& world, const Json::Value& entry);
/// The hall for the main building; the store for the two others, which grow together.
const char* buildingKey(int kind);
const RowData& buildingRow(const Json::Value& guild, int kind);
bool isFull(const Json::Value& guild);

/// Without members. An id of 0 is the next free one.
Json::Value& create(World& world, const std::string& name, int emblem, int guildId = 0);
/// His applications end, everywhere.
void enrol(Json::Value& guild, Role& role, postPower post);
/// The same as a deed of his and an event of the guild, which a leader has just founded.
void welcome(Json::Value& guild, Role& role, postPower post = kPostMember);
/// A player who is there hears of it when the flag, a GuildPush, isn't 0.
void dismiss(World& world, Json::Value& guild, int roleId, int flag = 0);
void disband(Role& leader);
/// Pushes his guild, as it is now, with that flag.
void tell(Role& role, int flag);
void record(Json::Value& guild, Event event, const std::string& arguments, int secondsAgo = 0);

bool hasApplied(const Json::Value& guild, int roleId);
void addApplication(Json::Value& guild, int roleId);
void removeApplication(Json::Value& guild, int roleId);

}  // namespace guilds
