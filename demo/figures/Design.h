/// A figure as its maker thinks of it: joints, and painted parts that hang on them, all in the place where
/// they are when the figure stands upright with its arms down. The ground is at y = 0; it looks to the right.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "demo/figures/Look.h"
#include "demo/figures/Paint.h"

namespace figures {

struct Joint {
    std::string name, parent;
    double x, y;
    double toX, toY;  ///< where the bone ends
    double sway = 0;  ///< hangs loose and follows by its weight: 0 = not at all, 1 = like silk
};

/// Which joints move a point of a part, with weights that sum up to 1.
using Hold = std::vector<std::pair<std::string, double>>;

struct Part {
    std::string layer;
    std::string
        name;  ///< unique, and that of its slot too; only faces, lights, strings and arrows take turns in one
    std::string joint;
    Drawing draw;
    std::function<Hold(double x, double y)> hold = {};  ///< for soft parts; rigid ones follow their joint
    bool ownSpace = false;                              ///< painted along its joint's bone, from (0, 0)
    bool hidden = false;                                ///< not shown at rest
};

struct Design {
    std::vector<Joint> joints;        ///< parents first
    std::vector<std::string> layers;  ///< from back to front
    std::vector<Part> parts;
    double size = 1;
    double headSize = 1;

    const Joint& joint(const std::string& name) const;
    void add(Part part) { parts.push_back(std::move(part)); }
    /// A part that bends along a chain of joints.
    void addSoft(const std::string& layer, const std::string& name, std::vector<std::string> chain,
                 Drawing draw);
};

/// A contour around a line of points, each with its own half width.
struct Node {
    double x, y, radius;
};
Shape tube(const std::vector<Node>& nodes);

Design designHero(const Look& look);

// What designHero is made of.
void addHead(Design& design, const Look& look);
void addHair(Design& design, const Look& look);
void addBeast(Design& design, const Look& look);
void addBody(Design& design, const Look& look);
void addGear(Design& design, const Look& look);

}  // namespace figures
