// The longest names and texts that a server may send, on every pictured screen: each keeps to its place.
#include <filesystem>

#include "Inspection.h"
#include "engine/draw/View.h"
#include "engine/input/TouchListener.h"
#include "engine/scene/Director.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "player/Sight.h"

using engine::Node;
using engine::Rect;
using engine::Text;

namespace {

constexpr char kLongWordsEnd[] = "W~";
constexpr float kLeeway = 4;  // letters have a rim of air

/// On the stage, as far as the lists that it's in show it.
Rect writtenArea(const Text& text) {
    const Rect lines = text.getWritten();
    engine::Vec2 from = text.convertToWorldSpace({lines.x, lines.y});
    engine::Vec2 to = text.convertToWorldSpace({lines.right(), lines.top()});
    for (Node* above = text.getParent(); above; above = above->getParent()) {
        auto* panel = dynamic_cast<engine::Panel*>(above);
        if (!panel || !panel->isClippingEnabled()) continue;
        const Rect shown = sight::areaOf(*panel);
        from = {std::max(from.x, shown.x), std::max(from.y, shown.y)};
        to = {std::min(to.x, shown.right()), std::min(to.y, shown.top())};
    }
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

bool holds(const Rect& whole, const Rect& part) {
    return part.x >= whole.x - kLeeway && part.right() <= whole.right() + kLeeway &&
           part.y >= whole.y - kLeeway && part.top() <= whole.top() + kLeeway;
}

bool overlap(const Rect& a, const Rect& b) {
    return std::min(a.right(), b.right()) - std::max(a.x, b.x) > kLeeway &&
           std::min(a.top(), b.top()) - std::max(a.y, b.y) > 2 * kLeeway;
}

/// What lies over all sheets that keep the finger from the rest.
std::vector<Node*> readable() {
    const Rect screen = engine::Director::getInstance().getView()->getVisibleArea();
    const auto isSheet = [&](Node* node) {
        const Rect area = sight::areaOf(*node);
        return area.width * area.height > 0.95f * screen.width * screen.height &&
               std::ranges::any_of(node->getTouchListeners(),
                                   [](auto& listener) { return listener->enabled; });
    };
    std::vector<Node*> nodes = sight::everything();
    nodes.erase(std::ranges::find_if(nodes, isSheet), nodes.end());
    return nodes;
}

class Proofreader : public Inspector {
public:
    explicit Proofreader(std::string folder) : mFolder(std::move(folder)) {}
    bool wantsCrowd() const override { return true; }

    void onPicture(Tour& tour, const std::string& name) override {
        const std::vector<Node*> nodes = readable();
        for (size_t i = 0; i < nodes.size(); ++i) {
            auto* text = dynamic_cast<Text*>(nodes[i]);
            if (!text || !text->getString().ends_with(kLongWordsEnd) || !sight::isInView(*text)) continue;
            if (const std::string what = meet(nodes, i, *text); !what.empty())
                faults.insert(name + ": " + sight::nameOf(*text) + " " + what);
        }
        if (mFolder.empty()) return;
        std::filesystem::create_directories(mFolder);
        tour.player().savePicture(mFolder + "/" + name + ".png");
    }

private:
    /// What the text does that it mustn't.
    static std::string meet(const std::vector<Node*>& nodes, size_t index, const Text& text) {
        const Rect area = writtenArea(text);
        if (!holds(engine::Director::getInstance().getView()->getVisibleArea(), area))
            return "leaves the screen";
        bool isGrounded = false;
        for (size_t i = 0; i < nodes.size(); ++i) {
            const Node& other = *nodes[i];
            if (&other == &text || sight::isWithin(other, text) || !sight::isInView(other)) continue;
            const Rect place = sight::areaOf(other);
            if (auto* words = dynamic_cast<const Text*>(&other)) {
                if (!words->getString().empty() && overlap(area, writtenArea(*words)))
                    return "lies on " + sight::nameOf(other) + " \"" + words->getString() + "\"";
                continue;
            }
            const bool isDrawn =
                dynamic_cast<const engine::Picture*>(&other) || dynamic_cast<const engine::Button*>(&other);
            if (!isDrawn || isGrounded || !overlap(area, place)) continue;
            if (!holds(place, area)) return (i < index ? "lies below " : "leaves ") + sight::nameOf(other);
            isGrounded = i > index;
        }
        return "";
    }

    std::string mFolder;
};

}  // namespace

int playLongWords(const Options& options) {
    return inspectTours(options, [&](Tour& tour, const std::string& name) {
        tour.server().control("long-words");
        return std::make_unique<Proofreader>(options.pictures.empty() ? "" : options.pictures + "/" + name);
    });
}
