/// A button: a picture for each of its states and a title. Without a picture for the pressed state it is
/// dimmed while pressed, without one for the disabled state it is shown in grey.
#pragma once

#include "engine/draw/TextBlock.h"
#include "engine/ui/Artwork.h"
#include "engine/ui/Widget.h"

namespace engine {

class Button : public Widget {
public:
    Button();
    static Button* create() { return engine::create<Button>(); }
    static Button* create(const std::string& normal, const std::string& pressed = "",
                          const std::string& disabled = "");

    void loadTextures(const std::string& normal, const std::string& pressed, const std::string& disabled);
    void loadTextureNormal(const std::string& path);
    void loadTexturePressed(const std::string& path) { mLook.pressed.load(path); }
    void loadTextureDisabled(const std::string& path) { mLook.disabled.load(path); }
    void setNineSlice(bool nineSlice, Caps caps = {});

    void setTitleText(const std::string& text);
    const std::string& getTitleText() const { return mLook.title; }
    void setTitleFontName(const std::string& font);
    void setTitleFontSize(float size);
    void setTitleColor(Rgb color) { mLook.titleColor = color; }

    void visit(Renderer& renderer, const Transform& parent, Tint tint) override;
    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "button"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;
    // Override these to change more than the picture, and call them.
    void onPressStateChangedToNormal() override { mShown = &mLook.normal; }
    void onPressStateChangedToPressed() override { mShown = &mLook.pressed; }
    void onPressStateChangedToDisabled() override { mShown = &mLook.disabled; }

private:
    struct Look {
        Artwork normal, pressed, disabled;
        std::string title;
        TextStyle titleStyle;
        Rgb titleColor;
    };
    Look mLook;
    Artwork* mShown = &mLook.normal;
    TextBlock mTitle;
};

}  // namespace engine
