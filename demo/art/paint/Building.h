/// What the city's buildings are put together from. A foot is the middle of a part's lower edge; `half` is
/// half its width.
#pragma once

#include <string>

#include "Picture.h"

namespace paint {

/// A tiled roof with its lower edge at the foot; its corners bend towards the sky.
struct Roof {
    float half, ridge, high;  ///< half the width at the eaves and at the ridge
    Color tiles = rgb(0x3f6f86);
};
void roof(Picture& on, Vec2 foot, const Roof& roof);

/// One floor between two roofs: pillars, lattices with light behind them, a painted beam.
struct Storey {
    float half, high;
    int bays = 3;
    bool door = false;  ///< in the middle bay
    Color wood = rgb(0xb23a26);
};
void storey(Picture& on, Vec2 foot, const Storey& storey);

/// A base of hewn stone, with steps in its middle.
void plinth(Picture& on, Vec2 foot, float half, float high, float steps);
void bricks(Picture& on, const std::vector<Vec2>& corners, Color stone, float size);
/// A rock or a hill, brighter where the sun falls.
void rock(Picture& on, const std::vector<Vec2>& outline, Color stone, float size);

/// A cloth that hangs from a pole or a beam.
void banner(Picture& on, Vec2 top, float width, float high, Color cloth, const std::string& sign);
void lanterns(Picture& on, Vec2 from, Vec2 to, int count, float size);
void blossomTree(Picture& on, Vec2 foot, float high, Color light, Color dark, uint32_t seed);
void pineTree(Picture& on, Vec2 foot, float high, uint32_t seed);
void bush(Picture& on, Vec2 foot, float half, Color light, Color dark, uint32_t seed);
void fire(Picture& on, Vec2 foot, float size);

/// The evening sun from the right: warm on its side, violet on the other, a bright rim against the sky, and
/// more mist the farther away things are (0 to 1).
void eveningLight(Picture& on, float mist);

}  // namespace paint
