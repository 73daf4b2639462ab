/*
 * Turns a written description into nodes of the running scene, and nodes into words, names and
 * places. A lookup walks the visible tree anew, topmost first, and each part of the description
 * narrows that list without changing its order, so the first match in view is the topmost. No
 * result is kept between calls: the pointers are good only as long as the scene keeps its nodes.
 */
#include "player/Sight.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>

#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/ui/Button.h"
#include "engine/ui/DigitText.h"
#include "engine/ui/Panel.h"
#include "engine/ui/RichText.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextBox.h"

using engine::Director;
using engine::Node;
using engine::Rect;
using engine::Vec2;

namespace sight {
namespace {

using Nodes = std::vector<Node*>;

constexpr size_t kLongestDescription = 1500;

// Walks the tree against the order of drawing. Children at 0 or above come first, from the highest
// down, then the node itself, then those below 0: children at -1, 0 and 2 give 2, 0, node, -1. A
// hidden node takes all below it out of the list.
void collect(Node& node, Nodes& topmostFirst) {
    if (!node.isVisible()) return;
    // Pointers are sorted in a copy, so the scene's own order stays as it is. The sort must be
    // stable: of children at the same height the later one counts as the upper.
    Nodes children(node.getChildren().begin(), node.getChildren().end());
    auto isLower = [](Node* a, Node* b) { return a->getZOrder() < b->getZOrder(); };
    if (!std::is_sorted(children.begin(), children.end(), isLower))
        std::stable_sort(children.begin(), children.end(), isLower);
    size_t left = children.size();
    for (; left > 0 && children[left - 1]->getZOrder() >= 0; --left)
        collect(*children[left - 1], topmostFirst);
    topmostFirst.push_back(&node);
    for (; left > 0; --left)
        collect(*children[left - 1], topmostFirst);
}

/// By name; else by all of their words; else by a part of them.
Nodes called(const Nodes& among, const std::string& name) {
    // The kinds of match aren't mixed. With texts "10" and "100", "10" finds only the first, and
    // "00" finds the second as a part.
    Nodes named, whole, partly;
    for (Node* node : among)
        if (node->getName() == name) named.push_back(node);
    if (!named.empty()) return named;
    for (Node* node : among) {
        std::string words = wordsOf(*node);
        if (words.find(name) != words.npos) (words == name ? whole : partly).push_back(node);
    }
    return whole.empty() ? partly : whole;
}

// Counts from 1 in reading order, including what is out of view; 0 or a number beyond the last
// gives nothing.
Nodes nth(Nodes nodes, size_t number) {
    constexpr float kOneRow = 12;  // things whose heights differ by less stand side by side
    if (number < 1 || number > nodes.size()) return {};
    std::ranges::stable_sort(nodes, {}, [](Node* node) { return -middleOf(*node).y; });
    for (auto row = nodes.begin(); row != nodes.end();) {
        // The row is measured from its highest member, not from neighbour to neighbour: of the
        // heights 100, 92 and 85 the first two share a row, as its limit is 88, and 85 begins the
        // next.
        float lowest = middleOf(**row).y - kOneRow;
        auto end = std::find_if(row, nodes.end(), [&](Node* node) { return middleOf(*node).y < lowest; });
        std::stable_sort(row, end, [](Node* a, Node* b) { return middleOf(*a).x < middleOf(*b).x; });
        row = end;
    }
    return {nodes[number - 1]};
}

// A parent doesn't count as below itself, and a node below several of the parents is listed once.
Nodes below(const Nodes& among, const Nodes& parents) {
    Nodes found;
    for (Node* node : among)
        if (std::ranges::any_of(parents, [&](Node* p) { return node != p && isWithin(*node, *p); }))
            found.push_back(node);
    return found;
}

/// Those that are the nearest kin of one of the others. Kin that takes in several of them says nothing.
Nodes standingWith(const Nodes& nodes, Nodes others) {
    // All the others climb one level per round, so the closest kin wins. A name on a card holds no
    // button, but its parent, the card, holds one: that is the answer. Had the parent held three,
    // this climb would end there. With no climb left the result is empty.
    while (!others.empty()) {
        Nodes parents;
        for (Node* other : others) {
            Nodes kin = nodes;
            std::erase_if(kin, [&](Node* node) { return !isWithin(*node, *other); });
            if (kin.size() == 1) return kin;
            if (kin.empty() && other->getParent()) parents.push_back(other->getParent());
        }
        others = parents;
    }
    return {};
}

// The signs are split from the loosest to the tightest: '@', then '/', then '#'. At
// "Item#3/Btn_Buy" the third Item is found first, and Btn_Buy is then sought only below it. Each
// part is first tried as it stands, so words that contain a sign win over its meaning.
Nodes resolve(const Nodes& among, const std::string& thing) {
    // Words may hold any sign, such as "3/5".
    if (Nodes plain = called(among, thing); !plain.empty()) return plain;
    if (size_t at = thing.find('@'); at != thing.npos)
        return standingWith(resolve(among, thing.substr(0, at)), resolve(among, thing.substr(at + 1)));
    if (size_t slash = thing.find('/'); slash != thing.npos)
        return resolve(below(among, resolve(among, thing.substr(0, slash))), thing.substr(slash + 1));
    // Without digits after the sign the number is 0, which finds nothing.
    if (size_t mark = thing.rfind('#'); mark != thing.npos)
        return nth(called(among, thing.substr(0, mark)), std::strtoul(&thing[mark + 1], nullptr, 10));
    return {};
}

}  // namespace

Nodes everything() {
    Nodes all;
    if (Node* scene = Director::getInstance().getRunningScene()) collect(*scene, all);
    return all;
}

// An empty description would otherwise fit every node that has no name.
Nodes findAll(const std::string& thing) {
    return thing.empty() ? Nodes() : resolve(everything(), thing);
}

// The number in a description is applied before the view is checked: when the second of three is
// scrolled away, "#2" gives null and not the third.
Node* find(const std::string& thing) {
    for (Node* node : findAll(thing))
        if (isInView(*node)) return node;
    return nullptr;
}

Vec2 middleOf(const Node& node) {
    return node.convertToWorldSpace(node.getContentSize().middle());
}

// The corners are sorted because a mirrored node swaps them. Then they are cut to the screen: from
// -20 to 60 on a screen that begins at 0 leaves a width of 60.
Rect areaOf(const Node& node) {
    Rect screen = Director::getInstance().getView()->getVisibleArea();
    Vec2 a = node.convertToWorldSpace({});
    Vec2 b = node.convertToWorldSpace({node.getContentSize().width, node.getContentSize().height});
    float left = std::max(std::min(a.x, b.x), screen.x), bottom = std::max(std::min(a.y, b.y), screen.y);
    return {left, bottom, std::min(std::max(a.x, b.x), screen.right()) - left,
            std::min(std::max(a.y, b.y), screen.top()) - bottom};
}

bool isInView(const Node& node) {
    return isInView(node, middleOf(node));
}

// Only the panels above the node are asked, not the node itself. Whether it is hidden isn't
// checked here; everything() has already left such nodes out.
bool isInView(const Node& node, Vec2 place) {
    if (!Director::getInstance().getView()->getVisibleArea().contains(place)) return false;
    for (Node* above = node.getParent(); above; above = above->getParent()) {
        auto* panel = dynamic_cast<engine::Panel*>(above);
        if (panel && panel->isClippingEnabled() && !panel->containsPoint(place)) return false;
    }
    return true;
}

bool isWithin(const Node& node, const Node& other) {
    for (const Node* above = &node; above; above = above->getParent())
        if (above == &other) return true;
    return false;
}

std::string wordsOf(const Node& node) {
    auto* widget = dynamic_cast<const engine::Widget*>(&node);
    if (!widget) return "";
    if (auto* text = dynamic_cast<const engine::Text*>(widget)) return text->getString();
    if (auto* button = dynamic_cast<const engine::Button*>(widget)) return button->getTitleText();
    if (auto* digits = dynamic_cast<const engine::DigitText*>(widget)) return digits->getString();
    if (auto* rich = dynamic_cast<const engine::RichText*>(widget)) return rich->getWords();
    if (auto* box = dynamic_cast<const engine::TextBox*>(widget)) return box->getString();
    return "";
}

// The demangled name includes the namespace, as in engine::Button. The buffer comes from malloc,
// so it has to be freed here; freeing null does nothing.
std::string classOf(const Node& node) {
    char* plain = abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, nullptr);
    std::string name = plain ? plain : "?";
    std::free(plain);
    return name;
}

std::string nameOf(const Node& node) {
    return node.getName().empty() ? classOf(node) : node.getName();
}

std::string describe() {
    Node* scene = Director::getInstance().getRunningScene();
    if (!scene) return "no scene";
    std::string all = nameOf(*scene) + ":";
    for (Node* node : everything()) {
        std::string words = wordsOf(*node);
        // Without words a node is listed only if it listens to touches.
        if ((words.empty() && node->getTouchListeners().empty()) || !isInView(*node)) continue;
        // Checked before an entry is added, so the text can exceed the limit by one entry. Lengths
        // are in bytes.
        if (all.size() > kLongestDescription) return all + " …";
        all += " " + (words.empty() ? nameOf(*node) : node->getName() + "\"" + words + "\"");
    }
    std::ranges::replace(all, '\n', ' ');
    return all;
}

}  // namespace sight
