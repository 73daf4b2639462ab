/// Pictures of a figure as it stands at some moment, drawn without the graphics chip.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/anim/Skeleton.h"

struct _cairo_surface;

namespace figures {

class Still {
public:
    /// Reads the figure whose files lie in a folder named after it. Throws what is wrong with them.
    explicit Still(const std::string& folder);
    ~Still();
    Still(const Still&) = delete;
    Still& operator=(const Still&) = delete;

    const engine::SkeletonData& getData() const { return *mData; }
    /// The figure as the last drawing left it.
    engine::Skeleton& getSkeleton() { return mSkeleton; }

    void pose(const engine::SkeletonAnimation& animation, float time);
    /// Draws it with its feet at a place of the picture, counted from the upper left.
    void draw(_cairo_surface* picture, double x, double ground, double scale = 1);

private:
    std::vector<_cairo_surface*> mPages;
    std::shared_ptr<const engine::SkeletonData> mData;
    engine::Skeleton mSkeleton;
};

}  // namespace figures
