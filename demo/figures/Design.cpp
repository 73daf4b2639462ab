/*
 * Turns a look into a figure at rest: designHero sets sizes, joints and layers and then passes the
 * same design to one builder after another. Two tools serve the painting of limbs: addSoft makes a
 * rule that shares a point between neighbouring joints of a chain, and tube wraps a line of nodes
 * in a closed contour. The rule keeps copies of the joints, so they must have their final places
 * before addSoft is called.
 */
#include "demo/figures/Design.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace figures {

const Joint& Design::joint(const std::string& name) const {
    // An unknown name throws, so a misspelt joint fails while the figure is being built. The
    // reference points into joints and must not be kept while that vector grows.
    for (const Joint& joint : joints) {
        if (joint.name == name) return joint;
    }
    throw std::runtime_error("no joint " + name);
}

void Design::addSoft(const std::string& layer, const std::string& name, std::vector<std::string> chain,
                     Drawing draw) {
    std::vector<Joint> links;
    for (const std::string& link : chain)
        links.push_back(joint(link));
    auto hold = [links](double x, double y) {
        // How far along the chain the nearest place on it lies, in links.
        double best = 1e9, along = 0;
        for (size_t i = 0; i < links.size(); ++i) {
            double dx = links[i].toX - links[i].x, dy = links[i].toY - links[i].y;
            double share = ((x - links[i].x) * dx + (y - links[i].y) * dy) / (dx * dx + dy * dy);
            share = std::clamp(share, 0.0, 1.0);
            double distance = std::hypot(x - links[i].x - dx * share, y - links[i].y - dy * share);
            // The small margin lets the earlier link win a tie, so rounding can't flip the choice.
            if (distance < best - 1e-6) best = distance, along = i + share;
        }
        size_t link = std::min(static_cast<size_t>(along), links.size() - 1);
        double within = along - link;
        const double bend = 0.4;  // of a link on each side of a joint
        if (within < bend && link > 0) {
            // At the joint both links weigh 0.5, from either side, so the bend has no crease. For
            // along = 1.2, within is 0.2 and own is 0.5 + 0.25 = 0.75; at 0.8 the first link has
            // the 0.75.
            double own = 0.5 + within / bend / 2;
            return Hold{{links[link].name, own}, {links[link - 1].name, 1 - own}};
        }
        if (within > 1 - bend && link + 1 < links.size()) {
            double next = 0.5 - (1 - within) / bend / 2;
            return Hold{{links[link].name, 1 - next}, {links[link + 1].name, next}};
        }
        return Hold{{links[link].name, 1.0}};
    };
    add({layer, name, chain[0], std::move(draw), hold});
}

Shape tube(const std::vector<Node>& nodes) {
    Shape right, left;
    for (size_t i = 0; i < nodes.size(); ++i) {
        // The direction at a node comes from its neighbours, or from itself and one neighbour at
        // the ends, so tube needs at least two nodes in different places.
        const Node& before = nodes[i ? i - 1 : 0];
        const Node& after = nodes[std::min(i + 1, nodes.size() - 1)];
        double dx = after.x - before.x, dy = after.y - before.y, length = std::hypot(dx, dy);
        dx /= length, dy /= length;
        const Node& at = nodes[i];
        if (i == 0) left.push_back({at.x - dx * at.radius * 0.8, at.y - dy * at.radius * 0.8});
        left.push_back({at.x - dy * at.radius, at.y + dx * at.radius});
        right.push_back({at.x + dy * at.radius, at.y - dx * at.radius});
        if (i + 1 == nodes.size()) left.push_back({at.x + dx * at.radius * 0.8, at.y + dy * at.radius * 0.8});
    }
    // The right side is appended backwards to close the contour; five nodes give 12 points, two of
    // them the caps.
    left.insert(left.end(), right.rbegin(), right.rend());
    return left;
}

Design designHero(const Look& look) {
    Design design;
    design.size = look.number("size", 1);
    design.headSize = look.number("head", 1);
    design.joints = {
        {"body", "", 0, 0, 20, 0},
        {"hip", "body", 0, 64, 0, 84},
        {"chest", "hip", 0, 84, 0, 112},
        {"head", "chest", 1, 114, 3, 150},
        {"armB", "chest", 13, 106, 17, 86},
        {"foreB", "armB", 17, 86, 18, 66},
        {"handB", "foreB", 18, 66, 18, 58},
        {"thighB", "hip", 7, 64, 8, 38},
        {"shinB", "thighB", 8, 38, 8, 12},
        {"thighF", "hip", -8, 64, -9, 38},
        {"shinF", "thighF", -9, 38, -9, 12},
        {"footF", "body", -9, 12, 3, 12},
        {"footB", "body", 8, 12, 20, 12},
        {"armF", "chest", -15, 106, -19, 86},
        {"foreF", "armF", -19, 86, -18, 66},
        {"handF", "foreF", -18, 66, -18, 58},
        {"weapon", "handF", -18, 61, 40, 61},
        {"swing", "body", 0, 90, 60, 90},
    };
    design.layers = {"back",   "cape",  "tail",  "hairBack",  "itemB", "armB",   "handB",
                     "legB",   "footB", "legF",  "footF",     "skirt", "torso",  "sash",
                     "head",   "face",  "beard", "hairFront", "hat",   "string", "arrow",
                     "weapon", "armF",  "handF", "shoulder",  "light"};
    addBody(design, look);
    addHead(design, look);
    addHair(design, look);
    addBeast(design, look);
    addGear(design, look);
    return design;
}

}  // namespace figures
