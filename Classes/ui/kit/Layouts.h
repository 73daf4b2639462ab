/// Loading a screen's layout, and filling its widgets by name or path.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/ui/Panel.h"

namespace engine {
class Picture;
class Text;
}  // namespace engine

/// What lies behind most full screens.
inline constexpr char kHallBackdrop[] = "Image/Bg/img_bg_quanping.jpg";

/// Loads the layout, fits it to the visible area, puts the backdrop behind it and adds it to `parent`. Never
/// null: a missing file is logged and gives an empty panel.
engine::Panel* loadLayout(engine::Node* parent, const std::string& path, const std::string& backdrop = "");
void fitToScreen(engine::Widget* root);

/// Of a text, digits, an input box or a button's title.
void setText(engine::Widget* root, const std::string& name, const std::string& text);
void setText(engine::Widget* root, const std::string& name, int64_t number);
/// Of a picture, a button or a panel's background.
void setPicture(engine::Widget* root, const std::string& name, const std::string& path);
void setShown(engine::Widget* root, const std::string& name, bool shown);
/// Fills a bar by the share; it is empty when the whole is 0 or less.
void setBar(engine::Widget* root, const std::string& name, double part, double whole);

/// Makes `node` the only child of the holder, in its middle. Null, as for an unknown icon, just empties it.
void putInto(engine::Node* holder, engine::Node* node);
/// Moves the node so that its middle is at this point of its parent, whatever it stands on.
void placeMiddle(engine::Node* node, engine::Vec2 point);
/// For what no layout holds: a picture with its middle at this point of the parent.
engine::Picture* addPicture(engine::Node* parent, const std::string& path, engine::Vec2 point,
                            int zOrder = 0);
/// The same for a text in the game's font.
engine::Text* addText(engine::Node* parent, const std::string& text, float size, engine::Rgb color,
                      engine::Vec2 point, int zOrder = 0);

/// The node comes to its place from so far away, and slows down. Begun again on its way, it ends there too.
void slideIn(engine::Node* node, engine::Vec2 from, float seconds, std::function<void()> done = nullptr);
