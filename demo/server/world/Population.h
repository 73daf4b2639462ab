/// The roles that the demo furnishes by itself. Modules add their own share through the hooks of Module.h.
#pragma once

class Role;
class World;

/// Whether newcomers are created with the tutorial behind them, as tests of anything else want them.
void setTutorialSkipped(bool skipped);
/// Companions and items, so that a newcomer has something to try everything with.
void giveStartingGifts(Role& role);
/// The user's role, which is created when he has none.
Role& roleOf(World& world, int userId);
/// A high level with room to grow, the tutorial done, grown heroes, some of every item, a full purse.
void season(Role& role);
/// A seasoned role with 200 heroes, and 500 stacks and 200 pieces of equipment more, among a hundred other players;
/// his purse holds as much as a number can.
void crowd(Role& role);
/// Four dozen, of rising strength, most of them in guilds.
void settleResidents(World& world);
