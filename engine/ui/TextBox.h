/// A box that the player types into: tapped, it gets the keyboard; a tap elsewhere or the return key ends it.
#pragma once

#include "engine/draw/TextBlock.h"
#include "engine/input/TextInput.h"
#include "engine/ui/Artwork.h"
#include "engine/ui/Widget.h"

namespace engine {

enum class TextBoxEvent { Began, Changed, Ended, Return };
enum class ReturnKey { Default, Done, Send, Search, Go };

// The Receiver base is private, so outside code can't turn a box into a keyboard receiver; only
// the box itself can hand out that pointer.
class TextBox : public Widget, private TextInput::Receiver {
public:
    using Handler = std::function<void(TextBox* sender, TextBoxEvent event)>;

    TextBox();
    // The call is qualified because inside the class the plain name means these static members,
    // which hide the engine's template.
    static TextBox* create() { return engine::create<TextBox>(); }
    static TextBox* create(Size size, const std::string& background = "");

    void setString(const std::string& text);  ///< raises nothing; cut to the maximum length
    // Gives the stored text itself, with the password setting on or off. The reference shows later
    // changes and ends with the box.
    const std::string& getString() const { return mLook.text; }
    void setPlaceHolder(const std::string& text);
    const std::string& getPlaceHolder() const { return mLook.placeHolder; }
    void setMaxLength(int characters);  ///< 0: no end
    int getMaxLength() const { return mLook.maxLength; }
    void setPasswordEnabled(bool password);
    bool isPasswordEnabled() const { return mLook.password; }
    void setReturnKey(ReturnKey key) { mLook.returnKey = key; }
    ReturnKey getReturnKey() const { return mLook.returnKey; }

    void setFontName(const std::string& font);
    const std::string& getFontName() const { return mLook.style.font; }
    void setFontSize(float size);
    float getFontSize() const { return mLook.style.size; }
    void setTextColor(Rgb color) { mLook.color = color; }
    Rgb getTextColor() const { return mLook.color; }
    void setPlaceHolderColor(Rgb color) { mLook.placeHolderColor = color; }
    void setAlign(Align align) { mLook.align = align; }
    void setBackgroundImage(const std::string& path) { mLook.back.load(path); }
    void setBackgroundNineSlice(bool nineSlice, Caps caps = {}) { mLook.back.setNineSlice(nineSlice, caps); }

    // Takes the place of the handler set before, so there is one listener at a time.
    void addEventListener(Handler handler) { mHandler = std::move(handler); }
    void openKeyboard();
    void closeKeyboard();
    bool isTyping() const { return mTyping; }

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "input"; }

protected:
    // Protected, so that outside code can neither delete a box nor put one on the stack.
    ~TextBox() override;
    void stageChanged() override;
    // Widget::clone() calls this and then copyFrom(), so a copy starts as a default box; what it
    // shares with the original has to be carried over there.
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;
    // Widget calls it after the touch handler has run, with Ended only for a finger that is lifted
    // inside.
    void onTouch(TouchEventType type) override;

private:
    // Keeps the text and settings apart from what belongs to the running box: its handler, its
    // text block and whether it is typing.
    struct Look {
        std::string text, placeHolder;
        TextStyle style;
        Artwork back;
        Rgb color, placeHolderColor{150, 150, 150};
        Align align = Align::Left;
        ReturnKey returnKey = ReturnKey::Default;
        int maxLength = 0;
        bool password = false;
    };

    // Private here, yet these three can be called through a Receiver pointer, since access is
    // checked against the base's declaration.
    void insertText(const std::string& utf8) override;
    void pressKey(TextInput::Key key) override;
    void keyboardLeaves(const Vec2* finger) override;
    void tell(TextBoxEvent event);
    void write();

    Look mLook;
    Handler mHandler;
    TextBlock mBlock;
    bool mTyping = false;
};

}  // namespace engine
