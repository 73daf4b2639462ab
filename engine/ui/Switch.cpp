/*
 * Keeps a state, on or off, and apart from it the thumb's place between 0 and 1, which may lag
 * behind or follow a finger. watchTouch moves the place during a push; onTouch decides the state
 * at the end and lets setOn slide the thumb to its goal. Only onTouch calls the listener. Drawing
 * uses the place, not the state, so both pictures follow the thumb.
 */
#include "engine/ui/Switch.h"

#include "engine/draw/Renderer.h"

namespace engine {
namespace {

const std::string kSlide = "Switch::slide";
constexpr float kSlideSeconds = 0.15f;
constexpr float kPush = 8;  // a finger that moved less has tapped

}  // namespace

Switch* Switch::create(const std::string& mask, const std::string& on, const std::string& off,
                       const std::string& thumb) {
    Switch* widget = create();
    widget->loadTextures(mask, on, off, thumb);
    return widget;
}

void Switch::loadTextures(const std::string& mask, const std::string& on, const std::string& off,
                          const std::string& thumb) {
    setTextures(TextureCache::load(mask), TextureCache::load(on), TextureCache::load(off),
                TextureCache::load(thumb));
}

void Switch::setTextures(Texture* mask, Texture* on, Texture* off, Texture* thumb) {
    mLook.mask.setTexture(mask);
    mLook.on.setTexture(on);
    mLook.off.setTexture(off);
    mLook.thumb.setTexture(thumb);
    // Needs the textures set above, as the size is read from them.
    setNaturalSize(mLook.mask.getTexture() ? mLook.mask.getSize() : mLook.on.getSize());
}

void Switch::setOn(bool on, bool slides) {
    mOn = on;
    float goal = on ? 1 : 0;
    if (!slides) {
        // Without sliding, a slide still under way has to end, or it would go on moving the thumb
        // towards its old goal.
        mPlace = goal;
        unschedule(kSlide);
        return;
    }
    schedule(kSlide,
             [this, goal](float seconds) {
                 float step = seconds / kSlideSeconds;
                 // Clamping the goal to one step around the place moves the thumb either way and
                 // never past the goal, so the comparison below becomes exactly true. A frame of
                 // 0.03 seconds moves it by 0.2 of the way.
                 mPlace = std::clamp(goal, mPlace - step, mPlace + step);
                 if (mPlace == goal) unschedule(kSlide);
             },
             {.realTime = true});
}

float Switch::thumbWay() const {
    // watchTouch divides by this, so it stays at least 1 even when the thumb is as wide as the
    // switch.
    return std::max(1.0f, getContentSize().width - mLook.thumb.getSize().width);
}

bool Switch::watchTouch(TouchEventType type, const Touch& touch) {
    if (type == TouchEventType::Began) {
        mPushed = false;
        // A push counts from where the thumb is now, which may be halfway through a slide.
        mPushedFrom = mPlace;
    } else if (type == TouchEventType::Moved) {
        float way = convertToNodeSpace(touch.position).x - convertToNodeSpace(touch.start).x;
        // Once past the limit it stays a push, even if the finger comes back to where it started;
        // otherwise letting go there would count as a tap.
        mPushed = mPushed || std::abs(way) > kPush;
        if (mPushed) mPlace = std::clamp(mPushedFrom + way / thumbWay(), 0.0f, 1.0f);
    }
    return mPushed;
}

void Switch::onTouch(TouchEventType type) {
    if (type != TouchEventType::Ended && type != TouchEventType::Cancelled) return;
    // A push is decided by the nearer end, with exactly 0.5 counting as off. Without a push, a
    // finished touch flips the state and a cancelled one leaves it.
    bool on = mPushed ? mPlace > 0.5f : type == TouchEventType::Ended ? !mOn : mOn;
    mPushed = false;
    bool changed = on != mOn;
    // Needed even when the state is unchanged: a thumb pushed to 0.3 and let go must slide back to
    // 0. It also comes before the handler, so that isOn already gives the new state there.
    setOn(on, true);
    auto handler = mHandler;
    if (changed && handler) handler(this, on);
}

void Switch::draw(Renderer& renderer, const Transform& world, Tint tint) {
    auto [width, height] = getContentSize();
    bool grey = isGrey() || !isBright();
    Size thumb = mLook.thumb.getSize();
    float x = mPlace * thumbWay();
    // The pictures meet under the middle of the thumb. With a width of 100, a thumb of 40 and a
    // place of 0.5, x is 30 and the border 50. Without a thumb the border crosses the whole width.
    float border = thumb.width > 0 ? x + thumb.width / 2 : mPlace * width;
    bool masked = mLook.mask.getTexture() != nullptr;
    if (masked) {
        // What is drawn up to endClipShape forms the shape; the pictures after it are confined to
        // that until endClip.
        renderer.beginClip(false, 0.1f);
        mLook.mask.draw(renderer, world, {0, 0, width, height}, {});
        renderer.endClipShape();
    }
    // The "on" picture is seen left of the thumb, the "off" picture right of it.
    mLook.off.drawPart(renderer, world, {0, 0, width, height}, border / width, 1, tint, grey);
    mLook.on.drawPart(renderer, world, {0, 0, width, height}, 0, border / width, tint, grey);
    mLook.thumb.draw(renderer, world, {x, (height - thumb.height) / 2, thumb.width, thumb.height}, tint,
                     grey);
    if (masked) renderer.endClip();
}

void Switch::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    auto& from = static_cast<const Switch&>(other);
    mLook = from.mLook;
    mHandler = from.mHandler;
    // Sets state and place together without a slide, so the copy is drawn at its end position at
    // once.
    setOn(from.mOn);
}

}  // namespace engine
