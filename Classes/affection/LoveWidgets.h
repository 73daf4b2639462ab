/// What the affection window, the treasure map and their popups show alike.
#pragma once

#include <deque>
#include <functional>
#include <string>

#include "affection/LoveTypes.h"

namespace engine {
class Node;
class Widget;
}  // namespace engine

namespace love {

/// The plate that names a relation.
std::string getRelationPath(int loveType);
std::string getMapStampPath(bool found);

/// The hero's whole card, held by its own anchor.
void showPortrait(engine::Widget* root, const std::string& name, int petId);
/// "Lab_ATK" and the four values "Lab_…Add".
void showBonuses(engine::Widget* root, const LOVE_HERO_INFO& hero);

/// "Lab_Name" and "Img_Item" of a map's treasure.
void showTreasure(engine::Widget* root, int mapId);
std::string getTreasureIconPath(int mapId);
int getMapDifficulty(int mapId);
/// The scroll that tells of a map, in place of the holder's child of this name.
engine::Widget* putMapInfo(engine::Widget* holder, const std::string& name, int mapId);

enum class Gain { Goodwill, Steps };
/// Takes the first gain out of the queue and lets it float up. `done` follows, at once when there is none.
void floatGain(engine::Node* parent, int zOrder, std::deque<int>& queue, Gain kind,
               std::function<void()> done = nullptr);

/// Opens the level-up popup if the hero's level has risen since it was last shown.
bool showLevelUp(engine::Node* parent, int zOrder, int petId);
void showRules();

}  // namespace love
