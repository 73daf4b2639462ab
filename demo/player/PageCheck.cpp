#include "player/PageCheck.h"

#include <algorithm>

#include "core/net/SocketCommunicator.h"
#include "engine/scene/Director.h"
#include "player/Sight.h"
#include "ui/kit/PopupLayer.h"
#include "ui/kit/ScreenScene.h"

using engine::Director;
using engine::Node;

namespace {

constexpr char kMoving[] = "(moving)";
constexpr size_t kMostTold = 6;

const AccountView* viewOn(const Node& node) {
    for (auto& child : node.getChildren())
        if (auto* view = dynamic_cast<const AccountView*>(child.get())) return view;
    return nullptr;
}

bool isOn(const Node& page, const Node* node) {
    while (node && node != &page && !viewOn(*node) && !dynamic_cast<const PopupLayer*>(node))
        node = node->getParent();
    return node == &page;
}

std::string placeOn(const Node& page, const Node& node) {
    std::string place = sight::nameOf(node);
    for (const Node* above = node.getParent(); above && above != &page; above = above->getParent())
        if (!above->getName().empty()) place = above->getName() + "/" + place;
    return place;
}

std::map<std::string, std::string> wordsOn(const Node& page) {
    std::map<std::string, std::string> words;
    for (const Node* node : sight::everything()) {
        const std::string text = sight::wordsOf(*node);
        if (text.empty() || !isOn(page, node)) continue;
        const std::string place = placeOn(page, *node);
        std::string unique = place;
        for (int number = 2; words.contains(unique); ++number)
            unique = place + "#" + std::to_string(number);
        words[unique] = text;
    }
    return words;
}

}  // namespace

PageCheck::PageCheck(Tour& tour) : mTour(tour) {
    rest();
    std::vector<Node*> pages = sight::everything();
    std::erase_if(pages, [](const Node* node) {
        const AccountView* view = viewOn(*node);
        return !view || !view->getMake();
    });
    for (const Node* page : pages) {
        const auto* places = dynamic_cast<const HasPlaces*>(page);
        mPages.push_back({sight::classOf(*page), viewOn(*page)->getMake(),
                          places ? places->getPlace() : std::vector<int>(), read(*page)});
    }
}

void PageCheck::rest() {
    constexpr float kLongestShow = 3;
    auto* connection = SocketCommunicator::getInstance();
    mTour.hearServer();
    mTour.expectThat("all questions are answered", [&] {
        // What nobody waited for may have been given up quietly, and the line with it.
        const bool isLoaded = !connection->isAccountStale() || !connection->isOpen();
        return isLoaded && !connection->isWaiting() && !mTour.sees("LayerWaiting");
    });
    mTour.pass(kLongestShow);
}

/// What goes on changing counts as one word.
PageCheck::Words PageCheck::read(const Node& page) {
    constexpr float kTick = 1.1f;
    const engine::Own<Node> keep(const_cast<Node*>(&page));
    Words words = wordsOn(page);
    mTour.pass(kTick);
    const Words later = wordsOn(page);
    for (auto& [place, text] : words)
        if (auto now = later.find(place); now == later.end() || now->second != text) text = kMoving;
    for (auto& [place, text] : later)
        words.try_emplace(place, kMoving);
    return words;
}

PageCheck::Words PageCheck::enter(const Page& page) {
    Director& director = Director::getInstance();
    ScreenScene* scene = ScreenScene::create(page.make);
    if (!scene) throw Tour::Failure(page.name + " can't be entered by itself");
    director.pushScene(scene);
    mTour.player().frame();
    Node* fresh = nullptr;
    for (auto& child : scene->getChildren())
        if (viewOn(*child)) fresh = child.get();
    if (!fresh) throw Tour::Failure(page.name + " doesn't stay when it's entered by itself");
    if (auto* places = dynamic_cast<HasPlaces*>(fresh)) places->goTo(page.place);
    rest();
    Words words = read(*fresh);
    director.popScene();
    mTour.player().frame();
    return words;
}

void PageCheck::compare() {
    if (mPages.empty()) return;
    mTour.restart();
    for (const Page& page : mPages) {
        const auto compare = [&](const Words& here, const Words& afresh) {
            std::map<std::string, std::string> differences;
            const auto textAt = [](const Words& words, const std::string& place) {
                const auto found = words.find(place);
                return found == words.end() ? std::string() : found->second;
            };
            for (const Words* words : {&here, &afresh})
                for (auto& [place, text] : *words) {
                    const std::string one = textAt(here, place), other = textAt(afresh, place);
                    if (one != other && one != kMoving && other != kMoving)
                        differences[place] = "\"" + one + "\", not \"" + other + "\"";
                }
            return differences;
        };
        const Words afresh = enter(page);
        auto differences = compare(page.words, afresh);
        if (differences.empty()) continue;
        const auto random = compare(afresh, enter(page));
        std::erase_if(differences, [&](auto& difference) { return random.contains(difference.first); });
        if (differences.empty()) continue;
        std::string told;
        size_t count = 0;
        for (auto& [place, difference] : differences)
            if (++count <= kMostTold) told += (count > 1 ? ", " : "") + place + " reads " + difference;
        if (count > kMostTold) told += " and " + std::to_string(count - kMostTold) + " more";
        throw Tour::Failure(page.name + " isn't what it is when it's entered afresh: " + told);
    }
}
