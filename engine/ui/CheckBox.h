/// A box with a mark that a tap sets and clears. Set by code it raises nothing.
#pragma once

#include "engine/ui/Artwork.h"
#include "engine/ui/Widget.h"

namespace engine {

class CheckBox : public Widget {
public:
    using Handler = std::function<void(CheckBox* sender, bool selected)>;

    CheckBox() { setTouchEnabled(true); }
    static CheckBox* create() { return engine::create<CheckBox>(); }
    static CheckBox* create(const std::string& box, const std::string& mark);

    void loadTextureBox(const std::string& path);
    void loadTextureBoxPressed(const std::string& path) { mLook.pressed.load(path); }
    /// Lies over the box while it is selected.
    void loadTextureMark(const std::string& path) { mLook.mark.load(path); }

    void setSelected(bool selected) { mSelected = selected; }
    bool isSelected() const { return mSelected; }
    void addEventListener(Handler handler) { mHandler = std::move(handler); }

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "check"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;
    void onTouch(TouchEventType type) override;

private:
    struct Look {
        Artwork box, pressed, mark;
    };
    Look mLook;
    Handler mHandler;
    bool mSelected = false;
};

}  // namespace engine
