/*
 * Checks that pages left open show what they would show if entered afresh. The constructor waits
 * for quiet, then keeps the words of each page in sight, how to make it and its place, along with
 * the server's role. `compare` writes that role back, restarts the game, enters the pages one by
 * one and compares the words by where they stand. Words that change by themselves or by chance are
 * left out.
 */
#include "player/PageCheck.h"

#include <algorithm>

#include "core/net/SocketCommunicator.h"
#include "engine/scene/Director.h"
#include "engine/ui/TextBox.h"
#include "guide/GuideManager.h"
#include "player/Sight.h"
#include "ui/kit/PopupLayer.h"
#include "ui/kit/ScreenScene.h"
#include "ui/popups/VipBuyPanels.h"

using engine::Director;
using engine::Node;

namespace {

using Words = std::map<std::string, std::string>;

// Stands for a text that changes while it is watched; `differencesBetween` passes over a place
// that has it on either side.
constexpr char kMoving[] = "(moving)";
/// What somebody says belongs to the moment, as does what the player is writing.
const std::string kSpeech[] = {"Img_duibai", "Img_talkBg"};

const AccountView* viewOn(const Node& node) {
    for (auto& child : node.getChildren())
        if (auto* view = dynamic_cast<const AccountView*>(child.get())) return view;
    return nullptr;
}

// Climbs from the node until it meets the page, something that counts as apart, or the top. The
// page is tested for first, since it has a view itself and would otherwise count as apart. Words
// on a page within this one belong to that inner page.
bool isOn(const Node& page, const Node* node) {
    const auto isApart = [](const Node& other) {
        return viewOn(other) || dynamic_cast<const PopupLayer*>(&other) ||
               dynamic_cast<const VipBuyPanels*>(&other) || dynamic_cast<const engine::TextBox*>(&other) ||
               std::ranges::count(kSpeech, other.getName()) > 0;
    };
    while (node && node != &page && !isApart(*node))
        node = node->getParent();
    return node == &page;
}

std::string placeOn(const Node& page, const Node& node) {
    std::string place = sight::nameOf(node);
    for (const Node* above = node.getParent(); above && above != &page; above = above->getParent())
        if (!above->getName().empty()) place = above->getName() + "/" + place;
    return place;
}

Words wordsOn(const Node& page) {
    Words words;
    for (const Node* node : sight::everything()) {
        const std::string text = sight::wordsOf(*node);
        if (text.empty() || !isOn(page, node)) continue;
        const std::string place = placeOn(page, *node);
        std::string unique = place;
        // A second text at the same place gets "#2", the next "#3". The numbers follow the order
        // of `everything`, so equal pages give equal keys.
        for (int number = 2; words.contains(unique); ++number)
            unique = place + "#" + std::to_string(number);
        words[unique] = text;
    }
    return words;
}

/// How they read, by their place.
Words differencesBetween(Words here, Words afresh) {
    Words differences;
    // The braces copy both maps, so the lookups below may add missing places to `here` and
    // `afresh` without disturbing the loop. A text that is on one side alone is told against "".
    for (const Words& either : {here, afresh})
        for (auto& [place, text] : either) {
            const std::string &one = here[place], &other = afresh[place];
            if (one != other && one != kMoving && other != kMoving)
                differences[place] = "\"" + one + "\", not \"" + other + "\"";
        }
    return differences;
}

std::string tell(const Words& differences) {
    constexpr size_t kMostTold = 6;
    std::string text;
    size_t count = 0;
    for (auto& [place, words] : differences)
        if (++count <= kMostTold)
            text += (count > 1 ? ", " : "") + place.substr(place.rfind('/') + 1) + " reads " + words;
    return count > kMostTold ? text + " and " + std::to_string(count - kMostTold) + " more" : text;
}

}  // namespace

PageCheck::PageCheck(Tour& tour) : mTour(tour) {
    mTour.control("rest");  // what others do meanwhile is no fault of the page
    rest();
    if (GuideManager::isTeaching()) return;  // a lesson points at the page as it is
    // Gathered before any is read, because reading lets time pass and what is in sight may change
    // meanwhile.
    std::vector<engine::Own<Node>> pages;
    for (Node* node : sight::everything())
        if (const AccountView* view = viewOn(*node); view && view->getMake()) pages.emplace_back(node);
    // Kept so that `compare` can give the server the same role again; the pages are then made from
    // the data that they showed here.
    if (!pages.empty()) mRole = mTour.control("read");  // before there are pages there may be no role
    for (auto& page : pages) {
        const auto* places = dynamic_cast<const HasPlaces*>(page.get());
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
        const bool isLoaded = !connection->isRenewalDue() || !connection->isOpen();
        return isLoaded && !connection->isWaiting() && !mTour.sees("LayerWaiting");
    });
    mTour.pass(kLongestShow);
}

/// What goes on changing counts as one word.
PageCheck::Words PageCheck::read(const Node& page) {
    // Longer than a second, so that a countdown in seconds changes between the two readings.
    constexpr float kTick = 1.1f;
    Words words = wordsOn(page);
    mTour.pass(kTick);
    const Words later = wordsOn(page);
    // A text that has changed or gone by the second reading is marked as moving, and so is one
    // that has only just come. A clock going from 0:09 to 0:08 is no difference then.
    for (auto& [place, text] : words)
        if (auto now = later.find(place); now == later.end() || now->second != text) text = kMoving;
    for (auto& [place, text] : later)
        words.try_emplace(place, kMoving);
    return words;
}

// Shows the page in a scene of its own on top of the running one, reads it and takes the scene
// away again, so that the next page starts from the same ground.
PageCheck::Words PageCheck::enter(const Page& page) {
    Director& director = Director::getInstance();
    ScreenScene* scene = ScreenScene::create(page.make);
    if (!scene) throw Tour::Failure(page.name + " can't be entered by itself");
    director.pushScene(scene);
    mTour.player().frame();
    engine::Own<Node> fresh;
    for (auto& child : scene->getChildren())
        if (viewOn(*child)) fresh = child;
    // The place, such as a chosen tab, is restored before the rest, so that whatever it asks of
    // the server is answered by the time of reading.
    if (auto* places = dynamic_cast<HasPlaces*>(fresh.get())) places->goTo(page.place);
    rest();
    // Asked after the rest, as a page may leave once its answers are in. `fresh` still holds it
    // then.
    if (!fresh || !fresh->isOnStage())
        throw Tour::Failure(page.name + " doesn't stay when it's entered by itself");
    Words words = read(*fresh);
    director.popScene();
    mTour.player().frame();
    return words;
}

void PageCheck::compare() {
    if (mPages.empty()) return;
    // The role is written before the restart, so that the game loads it anew.
    mTour.control("write", mRole);
    mTour.restart();
    for (const Page& page : mPages) {
        const Words afresh = enter(page);
        // Where the page differs, it is entered up to four times more, and each reading is held
        // against the first fresh one. A place that read "3" and now reads "5" is a matter of
        // chance and is dropped; what remains is a real difference.
        Words differences = differencesBetween(page.words, afresh);
        // What the dice decide may fall the same way twice.
        for (int entries = 0; entries < 4 && !differences.empty(); ++entries)
            for (auto& [place, isRandom] : differencesBetween(afresh, enter(page)))
                differences.erase(place);
        if (!differences.empty())
            throw Tour::Failure(page.name + " isn't as when it's entered afresh: " + tell(differences));
    }
}
