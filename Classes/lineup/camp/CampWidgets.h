/// What the star camp's screens show alike.
#pragma once

#include <string>

#include "engine/ui/Widget.h"
#include "lineup/camp/StarsCampModel.h"

/// The colour of what is missing or not earned.
inline constexpr engine::Rgb kCampGrey{171, 171, 171};

/// Only when the list isn't the account's: what comes before these screens has asked for it.
void askForCamps(engine::Node* screen);

/// The disc of the camp at this position with its five heroes, standing on its middle. Nothing in it is bound.
/// Heroes are grey when the player lacks them, and all of them unless `isOpen`.
engine::Widget* createCampEmblem(int position, bool isOpen);
/// The holder of the hero at a place from 0.
engine::Widget* getHeroPanel(engine::Widget* emblem, int place);
/// Makes the camp's name the only child of the holder.
engine::Node* putCampTitle(engine::Widget* holder, int type, engine::Vec2 place);

/// The name of the hero's inlaid stone, or these words in grey.
void showStoneName(engine::Widget* root, const std::string& label, const One_Hero_Attribute& hero,
                   const std::string& without);
/// Fills the labels called `prefix` and 1 to 4: attack, hit points, physical and magic defence.
void showStoneNumbers(engine::Widget* root, const std::string& prefix, StoneNumbers numbers);
/// The same for a whole camp, where the magic defence comes before the physical.
void showCampNumbers(engine::Widget* root, const std::string& prefix, StoneNumbers numbers,
                     const std::string& before = "+", const std::string& after = "");
/// Empty for a template without a row.
std::string getTemplateName(int templateId);
