// Stands in for texts and pictures until their drawing is there: everything here is weak and gives way to it.
#include "engine/draw/TextBlock.h"
#include "engine/draw/Texture.h"

namespace engine {

// Being weak, this gives way at link time to an ordinary definition of the same function.
[[gnu::weak]] Texture* TextureCache::load(const std::string&) {
    return nullptr;
}

}  // namespace engine

namespace {

// Is built in the memory of a TextBlock, whose members set() then assigns. So it must fit in
// there, with text, style and size where the class has its own.
struct Plain {
    std::string text;
    engine::TextStyle style;
    void* glyphs[3] = {};
    engine::Size size;
    engine::Vec2 end;
};

}  // namespace

extern "C" {

// In the Itanium C++ ABI, C1 and C2 name the constructors of a complete object and of a base part,
// D1 and D2 the matching destructors.
[[gnu::weak]] void pendingMake1(Plain* self) asm("_ZN6engine9TextBlockC1Ev");
[[gnu::weak]] void pendingMake2(Plain* self) asm("_ZN6engine9TextBlockC2Ev");
[[gnu::weak]] void pendingEnd1(Plain* self) asm("_ZN6engine9TextBlockD1Ev");
[[gnu::weak]] void pendingEnd2(Plain* self) asm("_ZN6engine9TextBlockD2Ev");

void pendingMake1(Plain* self) {
    new (self) Plain;
}
void pendingMake2(Plain* self) {
    new (self) Plain;
}
void pendingEnd1(Plain* self) {
    self->~Plain();
}
void pendingEnd2(Plain* self) {
    self->~Plain();
}
}

namespace engine {

[[gnu::weak]] void TextBlock::set(const std::string& text, const TextStyle& style) {
    mText = text;
    mStyle = style;
    float wide = 0;
    // An ASCII byte counts half the font size, any other byte a third, so a character of three
    // bytes is as wide as the font size. At size 20, "ab" measures 20 by 24.
    for (char c : text)
        wide += (c & 0x80) == 0 ? 0.5f : 1 / 3.0f;
    mSize = {style.box.width > 0 ? style.box.width : wide * style.size,
             style.box.height > 0 ? style.box.height : style.size * 1.2f};
}

[[gnu::weak]] void TextBlock::draw(Renderer&, const Transform&, Tint, bool) {}

}  // namespace engine
