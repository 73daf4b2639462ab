/*
 * A field for one line of UTF-8 text, typed through TextInput. A finished touch opens the
 * keyboard; insertText and pressKey then change the text, and write lays out what is to be seen:
 * text, stars or placeholder. mTyping marks the time between Began and Ended and also decides on
 * the placeholder, the caret and which end of a long text shows. Text set by code raises no event.
 */
#include "engine/ui/TextBox.h"

#include "engine/base/Clock.h"
#include "engine/draw/Renderer.h"

namespace engine {
namespace {

constexpr float kRim = 10;  // between the box and its text

// In UTF-8 the bytes after a character's first have the form 10xxxxxx. Of "é", C3 A9, only C3
// counts.
bool startsCharacter(char byte) {
    return (byte & 0xC0) != 0x80;
}

int countCharacters(const std::string& text) {
    return static_cast<int>(std::count_if(text.begin(), text.end(), startsCharacter));
}

void cutTo(std::string& text, int characters) {
    size_t end = 0;
    // Stops at the first byte of the character after the last one kept, so none is split. "aéb"
    // cut to 2 stops at "b" and keeps three bytes; a shorter text runs to its end unchanged.
    for (; end < text.size(); ++end)
        if (startsCharacter(text[end]) && characters-- == 0) break;
    text.resize(end);
}

}  // namespace

TextBox::TextBox() {
    setTouchEnabled(true);
}

TextBox::~TextBox() {
    // Not closeKeyboard, which would raise Ended and have tell take hold of a box already being
    // destroyed.
    TextInput::close(this);
}

TextBox* TextBox::create(Size size, const std::string& background) {
    TextBox* box = create();
    box->setContentSize(size);
    box->setBackgroundImage(background);
    box->setBackgroundNineSlice(true);
    return box;
}

// --- the text and its look

void TextBox::setString(const std::string& text) {
    mLook.text = text;
    if (mLook.maxLength > 0) cutTo(mLook.text, mLook.maxLength);
    write();
}

void TextBox::setPlaceHolder(const std::string& text) {
    mLook.placeHolder = text;
    write();
}

void TextBox::setMaxLength(int characters) {
    mLook.maxLength = std::max(0, characters);
    // Goes through setString so that a text already there is cut too. A limit of 0 means none.
    setString(mLook.text);
}

void TextBox::setPasswordEnabled(bool password) {
    mLook.password = password;
    write();
}

void TextBox::setFontName(const std::string& font) {
    mLook.style.font = font;
    write();
}

void TextBox::setFontSize(float size) {
    mLook.style.size = size;
    write();
}

void TextBox::write() {
    if (mLook.text.empty())
        mBlock.set(mTyping ? "" : mLook.placeHolder, mLook.style);
    else if (mLook.password)
        mBlock.set(std::string(countCharacters(mLook.text), '*'), mLook.style);
    else
        mBlock.set(mLook.text, mLook.style);
}

void TextBox::draw(Renderer& renderer, const Transform& world, Tint tint) {
    auto [width, height] = getContentSize();
    mLook.back.draw(renderer, world, {0, 0, width, height}, tint, isGrey());

    Size text = mBlock.getSize();
    // With a width of 200 and a text of 100, space is 80, and an align value of 1 puts the text at
    // 10 + 40 = 50. A text of 250 gives −70: while typing it starts at −60 and so ends at 190,
    // just inside the right rim.
    float space = width - 2 * kRim - text.width;
    Transform place;
    place.ty = (height - text.height) / 2;
    // What is too long for the box shows its end while the player types, else its beginning.
    if (space < 0)
        place.tx = kRim + (mTyping ? space : 0);
    else
        place.tx = kRim + space * static_cast<float>(mLook.align) / 2;
    Tint ink = tint.times(mLook.text.empty() ? mLook.placeHolderColor : mLook.color, 255);
    // Leaves half the rim open on both sides, so that the caret behind a text that fills the box
    // isn't clipped.
    renderer.beginClipRect({kRim / 2, 0, width - kRim, height}, world);
    mBlock.draw(renderer, world * place, ink, isGrey());
    bool blinkIsOn = std::fmod(Clock::seconds(), 1.0) < 0.6;
    if (mTyping && blinkIsOn) {
        float size = mLook.style.size;
        // The block may hold the placeholder, whose width must not move the caret.
        float end = mLook.text.empty() ? 0 : text.width;
        renderer.drawPicture({}, {place.tx + end + 1, (height - size) / 2, 2, size}, world,
                             tint.times(mLook.color, 255));
    }
    renderer.endClipRect();
}

// --- typing

void TextBox::openKeyboard() {
    if (mTyping) return;
    // Both corners are converted, so the area given to TextInput also takes in any scaling of the
    // box.
    Vec2 lower = convertToWorldSpace({0, 0});
    Vec2 upper = convertToWorldSpace({getContentSize().width, getContentSize().height});
    TextInput::open(this, {lower.x, lower.y, upper.x - lower.x, upper.y - lower.y});
    // Must be set before write, which then takes the placeholder away. The event comes last, when
    // the box is ready for a handler that closes it again.
    mTyping = true;
    write();
    tell(TextBoxEvent::Began);
}

void TextBox::closeKeyboard() {
    // Several paths lead here, and this keeps Ended from being raised when no typing was begun.
    if (!mTyping) return;
    TextInput::close(this);
    mTyping = false;
    write();
    tell(TextBoxEvent::Ended);
}

void TextBox::stageChanged() {
    Widget::stageChanged();
    // A box taken off the stage must not go on receiving keys.
    if (!isOnStage()) closeKeyboard();
}

void TextBox::insertText(const std::string& utf8) {
    std::string before = mLook.text;
    std::string added = utf8;
    // Drops control characters, line breaks among them. The cast matters where char is signed: the
    // bytes of "é" would be negative there and be dropped as well.
    std::erase_if(added, [](char c) { return static_cast<unsigned char>(c) < ' ' || c == 127; });
    setString(mLook.text + added);
    // In a box already at its maximum length the addition is cut off again, and nothing is raised.
    if (mLook.text != before) tell(TextBoxEvent::Changed);
}

void TextBox::pressKey(TextInput::Key key) {
    if (key == TextInput::Key::Return) {
        // The handler of Ended may let go of the box, which is still needed to raise Return.
        Own<TextBox> keep(this);
        closeKeyboard();
        tell(TextBoxEvent::Return);
    } else if (!mLook.text.empty()) {
        cutTo(mLook.text, countCharacters(mLook.text) - 1);
        write();
        tell(TextBoxEvent::Changed);
    }
}

void TextBox::keyboardLeaves(const Vec2* finger) {
    // A finger inside the box keeps the keyboard open; one elsewhere, or none at all, closes it.
    if (!finger || !containsPoint(*finger)) closeKeyboard();
}

void TextBox::onTouch(TouchEventType type) {
    if (type == TouchEventType::Ended) openKeyboard();
}

void TextBox::tell(TextBoxEvent event) {
    // As the handler may release the box or replace the listener, both are held until it returns.
    Own<TextBox> keep(this);
    auto handler = mHandler;
    if (handler) handler(this, event);
}

void TextBox::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    auto& box = static_cast<const TextBox&>(other);
    mLook = box.mLook;
    mHandler = box.mHandler;
    // mTyping isn't copied, so a copy made during typing starts with its keyboard closed and, if
    // empty, shows its placeholder.
    write();
}

}  // namespace engine
