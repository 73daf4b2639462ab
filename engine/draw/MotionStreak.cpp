/*
 * Lays a textured ribbon along the places given to moveHead. The first point schedules the
 * updates; each update shortens the lives of the points, drops the spent ones and ends the updates
 * when none is left. What remains is drawn as one strip of triangles, with life as opacity.
 */
#include "engine/draw/MotionStreak.h"

namespace engine {

MotionStreak* MotionStreak::create(float fade, float shortestPiece, float stroke, Rgb color,
                                   const std::string& path) {
    auto* streak = engine::create<MotionStreak>();
    // Keeps the division in update from being one by zero: a fade of 0 makes points last a
    // thousandth of a second.
    streak->mFade = std::max(fade, 0.001f);
    streak->mShortestPiece = std::max(shortestPiece, 0.01f);
    streak->mStroke = stroke;
    streak->setColor(color);
    streak->setTexture(TextureCache::load(path));
    return streak;
}

void MotionStreak::moveHead(Vec2 place) {
    if (mPoints.empty()) scheduleUpdate();
    if (mPoints.empty() || (place - mPoints.back().place).length() >= mShortestPiece)
        mPoints.push_back({place, 1});
}

void MotionStreak::update(float seconds) {
    for (Point& point : mPoints)
        point.life -= seconds / mFade;
    std::erase_if(mPoints, [](const Point& point) { return point.life <= 0; });
    if (mPoints.empty()) unscheduleUpdate();
}

void MotionStreak::draw(Renderer& renderer, const Transform& world, Tint tint) {
    auto count = static_cast<int>(mPoints.size());
    if (!mTexture || count < 2) return;
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    Vec2 across;  // kept where the way turns back on itself
    for (int i = 0; i < count; ++i) {
        // The direction at a point runs between its two neighbours; at either end the point stands
        // in for the missing one.
        Vec2 along = mPoints[std::min(i + 1, count - 1)].place - mPoints[std::max(i - 1, 0)].place;
        // A quarter turn, scaled to half the stroke: along (10, 0) with a stroke of 4 gives (0,
        // 2).
        if (along != Vec2{}) across = Vec2{-along.y, along.x} * (mStroke / 2 / along.length());
        Tint faded = tint.times({}, static_cast<int>(255 * mPoints[i].life));
        float v = static_cast<float>(i) / static_cast<float>(count - 1);
        vertices.push_back(Vertex::at(world, mPoints[i].place + across, {0, v}, faded));
        vertices.push_back(Vertex::at(world, mPoints[i].place - across, {1, v}, faded));
        if (i == 0) continue;
        // Two triangles join this pair of corners to the last: for i = 1 they are 0, 1, 2 and 2,
        // 1, 3.
        for (int corner : {-2, -1, 0, 0, -1, 1})
            indices.push_back(static_cast<uint16_t>(2 * i + corner));
    }
    renderer.drawTriangles({mTexture, mBlend, isGrey()}, vertices.data(), 2 * count, indices.data(),
                           static_cast<int>(indices.size()));
}

}  // namespace engine
