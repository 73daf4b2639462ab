#include "engine/input/TextInput.h"

#include <SDL.h>

#include "engine/draw/View.h"
#include "engine/scene/Director.h"

namespace engine {
namespace {

TextInput::Receiver* gReceiver = nullptr;

bool hasSystemKeyboard() {
    return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

}  // namespace

void TextInput::open(Receiver* receiver, Rect place) {
    if (gReceiver && gReceiver != receiver) putAway();
    gReceiver = receiver;
    View* view = Director::getInstance().getView();
    if (!hasSystemKeyboard() || !view) return;
    Vec2 upper = view->toPixel({place.x, place.top()}), lower = view->toPixel({place.right(), place.y});
    SDL_Rect pixels{static_cast<int>(upper.x), static_cast<int>(upper.y), static_cast<int>(lower.x - upper.x),
                    static_cast<int>(lower.y - upper.y)};
    SDL_SetTextInputRect(&pixels);
    SDL_StartTextInput();
}

void TextInput::close(Receiver* receiver) {
    if (gReceiver != receiver) return;
    gReceiver = nullptr;
    if (hasSystemKeyboard()) SDL_StopTextInput();
}

bool TextInput::isOpen() {
    return gReceiver != nullptr;
}

void TextInput::type(const std::string& utf8) {
    if (gReceiver) gReceiver->insertText(utf8);
}

void TextInput::press(Key key) {
    if (gReceiver) gReceiver->pressKey(key);
}

void TextInput::putAway() {
    if (gReceiver) gReceiver->keyboardLeaves(nullptr);
}

void TextInput::fingerDown(Vec2 stagePoint) {
    if (gReceiver) gReceiver->keyboardLeaves(&stagePoint);
}

bool TextInput::handle(const SDL_Event& event) {
    if (!gReceiver) return false;
    if (event.type == SDL_TEXTINPUT) {
        type(event.text.text);
        return true;
    }
    if (event.type != SDL_KEYDOWN) return false;
    switch (event.key.keysym.sym) {
        case SDLK_BACKSPACE:
            press(Key::Backspace);
            return true;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            press(Key::Return);
            return true;
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            putAway();
            return true;
        case SDLK_v:
            if (!(event.key.keysym.mod & KMOD_CTRL)) return true;
            if (char* text = SDL_GetClipboardText()) {
                type(text);
                SDL_free(text);
            }
            return true;
        default:
            return true;
    }
}

}  // namespace engine
