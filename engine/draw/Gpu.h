/// The graphics chip: the program's one drawing context, with a window or without, and what is drawn with it.
#pragma once

#include <string>

#include "engine/draw/Batcher.h"
#include "engine/draw/Pixels.h"

struct SDL_Window;

namespace engine {

/// A picture in the chip's memory that can be drawn on.
class Surface : public PixelTexture {
public:
    /// Null when nothing can be drawn on this machine.
    static Surface* create(int width, int height);

    int getAlphaAt(int x, int y) const override;
    Pixels read(int x, int y, int width, int height) const;
    bool save(const std::string& fullPath) const;
    void clear(Rgb color, int opacity);
    unsigned getFramebuffer() const { return mFramebuffer; }

private:
    Surface(int width, int height);
    ~Surface() override;

    unsigned mFramebuffer = 0;
    unsigned mStencil = 0;
};

class Gpu {
public:
    /// Opens the one window. False when there is no display, or it can't be drawn on.
    static bool openWindow(const std::string& title, Size size);
    static SDL_Window* getWindow();
    static Size getWindowPixels();
    static void closeWindow();

    /// Makes a context without a window when there is none yet. False, with one line in the log, when that
    /// can't be.
    static bool start();
    static bool isAlive();

    /// Draws what was gathered on the surface, or in the window.
    static void draw(const Batcher& batcher, const Surface* surface);
    static void clearWindow();
    static void showWindow();
};

}  // namespace engine
