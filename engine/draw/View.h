/// What the game is drawn on: a window, a phone's screen or memory, and how the design area fits on it.
#pragma once

#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class Renderer;

enum class FitPolicy {
    ShowAll,   ///< the whole design area, with borders where the screen's shape differs
    NoBorder,  ///< the whole screen, with the design area cropped
};

class View : public Ref {
public:
    /// A window, or the device's screen; in memory when that was asked for or there is no display. Null, with
    /// one line in the log, when nothing can be drawn on this machine.
    static View* create(const std::string& name);
    /// Memory of a given size. Its drawing context is made at the first drawing: a test that looks at nothing
    /// needs none.
    static View* createInMemory(Size pixels);
    /// The size in pixels that the next `create` asks for, and whether it is to draw in memory.
    static void setWish(Size pixels, bool inMemory);

    Size getFrameSize() const;  ///< in pixels
    /// What was visible stays so, fitted into the new size with borders: scenes are built for it. A window's
    /// view follows its window by itself.
    void setFrameSize(Size pixels);
    /// Decides what is visible, by the screen's present shape. A screen whose width is more than `widest` times
    /// its height crops no further and gets borders at its sides.
    void setDesignResolution(Size size, FitPolicy policy, float widest = 100);
    Size getDesignSize() const;
    Rect getVisibleArea() const;     ///< the part of the design area that can be seen
    Vec2 toStage(Vec2 pixel) const;  ///< from a pixel, counted from the upper left, to the design area
    Vec2 toPixel(Vec2 stagePoint) const;

    // One picture: begin, draw, end. `endDrawing` shows it.
    Renderer& beginDrawing();
    void endDrawing();
    /// Saves what was drawn last as a PNG.
    bool savePicture(const std::string& fullPath);
    /// What was drawn last in memory at a place of the stage; black where nothing can be drawn.
    Rgb getPixel(Vec2 stagePoint) const;
    /// How many draw calls the last picture took.
    int getDrawCalls() const;

protected:
    View();
    ~View() override;

private:
    struct Inside;
    std::unique_ptr<Inside> mInside;
};

}  // namespace engine
