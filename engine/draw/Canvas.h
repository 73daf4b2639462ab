/// An off-screen picture that nodes are drawn into: afterimages, blurred backgrounds, pictures of the screen.
#pragma once

#include "engine/draw/Texture.h"

namespace engine {

class Node;

class Canvas : public Ref {
public:
    /// Null when nothing can be drawn on this machine.
    static Canvas* create(int width, int height);

    void clear(Rgb color = {0, 0, 0}, int opacity = 0);
    /// Draws the node and all below it, placed as it stands, with the canvas's lower left at the origin.
    void draw(Node& node);
    Texture* getTexture() const { return mTexture; }
    bool save(const std::string& fullPath);

private:
    Own<Texture> mTexture;
};

}  // namespace engine
