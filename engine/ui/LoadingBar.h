/// A bar of which only a part is shown: health, experience, progress.
#pragma once

#include "engine/ui/Artwork.h"
#include "engine/ui/Widget.h"

namespace engine {

class LoadingBar : public Widget {
public:
    enum class Direction { FromLeft, FromRight };

    static LoadingBar* create() { return engine::create<LoadingBar>(); }
    static LoadingBar* create(const std::string& path, float percent = 100);

    void loadTexture(const std::string& path);
    void setNineSlice(bool nineSlice, Caps caps = {}) { mSkin.setNineSlice(nineSlice, caps); }
    // Values outside 0 to 100 are pulled to the nearer end, so 130 is kept as 100 and -5 as 0.
    // getPercent() gives back the kept value, not the one handed in.
    void setPercent(float percent) { mPercent = std::clamp(percent, 0.0f, 100.0f); }
    float getPercent() const { return mPercent; }
    void setDirection(Direction direction) { mDirection = direction; }

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "bar"; }

protected:
    // Takes the create() without a path, so a fresh bar starts from the field defaults: full and
    // shown from the left.
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;

private:
    Artwork mSkin;
    float mPercent = 100;
    Direction mDirection = Direction::FromLeft;
};

}  // namespace engine
