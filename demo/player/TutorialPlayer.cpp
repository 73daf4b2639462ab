/*
 * Plays the tutorial through a `Tour` and checks it on the way. After `createRole` has led a new
 * role in from the logo, `followUntil` takes turns between `awaitStep`, which waits for a guide's
 * view on the running scene, and `obey`, which does what it asks and waits until it has gone.
 * Where a view lights a part of the screen, the light has to lie on its target in `kTargets`, and
 * a swipe must not move the target away. What goes wrong ends in a `Tour::Failure`.
 */
#include "player/TutorialPlayer.h"

#include <cmath>
#include <map>

#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "guide/views/AnimationLayer.h"
#include "guide/views/ChatLayer.h"
#include "guide/views/GuideLayer.h"
#include "player/Sight.h"
#include "ui/text/SimpleRichText.h"

using engine::Node;
using engine::Vec2;

namespace {

// In seconds of the game, counted by the looks in `awaitStep`.
constexpr float kLongestWait = 120;  // a battle

/// What each overlay is meant to point at.
const std::map<std::string, std::string> kTargets = {
    {"skill", "Skill_0/Button_skill"},
    {"inn", "b6"},
    {"gold_card", "img_tiangang"},
    {"draw_once", "img_tiangang/btn_kaiyici"},
    {"draw_once_narrow", "img_tiangang/btn_kaiyici"},
    {"new_hero", "mask"},
    {"lineup", "btn_zhenxing"},
    {"first_companion", "Card_41010"},
    {"second_companion", "Card_41002"},
    {"save_lineup", "back"},
    {"campaign", "b7"},
    {"chapter", "Chapter_10001"},
    {"stage", "Btn_Fight"},
    {"challenge", "Btn_Challenge"},
    {"automatic", "btn_zidong"},
    {"heroes", "btn_yingxiong"},
    {"benched_hero", "后羿"},
    {"level_up", "Button_shengji"},
    {"pill", "Panel_daju_2/UIToolHeader"},
    {"tasks", "btn_renwu"},
    {"arena", "b23"},
    {"maze", "b5"},
    {"tower", "b11"},
    {"guild", "b17"},
};

// Looks at the scene's direct children only, and gives null between two steps.
Node* findView() {
    for (auto& node : engine::Director::getInstance().getRunningScene()->getChildren())
        if (dynamic_cast<GuideLayer*>(node.get()) || dynamic_cast<ChatLayer*>(node.get()) ||
            dynamic_cast<AnimationLayer*>(node.get()))
            return node.get();
    return nullptr;
}

std::string nameOfStep(const Node& view) {
    // The first rich text within the view names the step; `followUntil` searches these words for
    // its end.
    for (Node* node : sight::everything())
        if (dynamic_cast<SimpleRichText*>(node) && sight::isWithin(*node, view)) return sight::wordsOf(*node);
    return view.getName();
}

}  // namespace

void TutorialPlayer::createRole(bool female) {
    // Before the start, so that the server is set when the game logs in.
    mTour.server().control("tutorial");
    mTour.startAtLogo();
    mTour.tap("Button_guanbi");
    mTour.tap("Btn_Enter");
    mTour.expect("Btn_go");  // the login has been answered
    if (female) mTour.tap("Button_female");
    mTour.tap("Btn_go");
}

std::string TutorialPlayer::awaitStep() {
    constexpr float kLook = 0.1f;
    for (float passed = 0; !findView(); passed += kLook) {
        if (passed > kLongestWait) throw Tour::Failure("the tutorial doesn't go on in " + sight::describe());
        // A battle may end while the next step is awaited, and its last page goes only with a tap.
        if (mTour.sees("img_dianjipingmu")) mTour.tapEmptySpace();
        mTour.pass(kLook);
        mTour.awaitPictures();
    }
    return nameOfStep(*findView());
}

void TutorialPlayer::obey() {
    // Held, because it is asked for its name and its stage after it has been taken down.
    const engine::Own<Node> view(findView());
    if (!view) throw Tour::Failure("the tutorial asks for nothing in " + sight::describe());
    mTour.pass(Player::kReading);
    if (Node* area = sight::find("Panel_yindaoqu")) {
        swipeAcross(view->getName(), *area);
        // Each time on another side of the light, near its edge.
        const float angle = 2.4f * static_cast<float>(++mTaps), reach = 0.45f * area->getContentSize().height;
        // For an area 200 high the reach is 90, short of the edge at 100. The first tap lies at
        // 2.4 radians, about (-66, 61) from the middle, the next at 4.8.
        mTour.tapAt(sight::middleOf(*area) + Vec2{std::cos(angle), std::sin(angle)} * reach);
    } else {
        mTour.tapEmptySpace();
    }
    // Without this wait the next `awaitStep` could find the same view again.
    mTour.expectThat("the step " + view->getName() + " ends", [&] { return !view->isOnStage(); });
}

void TutorialPlayer::swipeAcross(const std::string& overlay, const Node& area) {
    const Vec2 middle = sight::middleOf(area);
    const auto findPlace = [&] {
        // Looked up afresh on each call, since the swipe may have had the target made anew. An
        // overlay without an entry in `kTargets` makes `at` throw.
        const Node* target = &mTour.need(kTargets.at(overlay));
        // Words stand for the card that they are written on.
        while (!sight::wordsOf(*target).empty() && target->getTouchListeners().empty())
            target = target->getParent();
        // It's the middle of the light that has to lie on the target; their sizes may differ.
        if (!sight::areaOf(*target).contains(middle))
            throw Tour::Failure("the light of " + overlay + " misses " + kTargets.at(overlay));
        return sight::middleOf(*target);
    };
    const Vec2 place = findPlace();
    const engine::Rect screen = engine::Director::getInstance().getView()->getVisibleArea();
    // Towards the roomier side: on a screen 1280 wide from 0, a light at 200 is left for 500, one
    // at 1000 for 700.
    const Vec2 end{middle.x + (middle.x < screen.x + screen.width / 2 ? 300.0f : -300.0f),
                   middle.y + (middle.y < screen.y + screen.height / 2 ? 200.0f : -200.0f)};
    if (area.containsPoint(end)) return;  // all of the screen is lit
    mTour.player().drag(middle, end, 0.2f);
    mTour.pass(0.3f);
    if ((findPlace() - place).length() > 20)  // some float
        throw Tour::Failure("a swipe moves " + kTargets.at(overlay) + " away from the light of " + overlay);
}

void TutorialPlayer::followUntil(const std::string& last,
                                 const std::function<void(const std::string&)>& onStep) {
    // `obey` runs before the condition is looked at, so the step that holds `last` is obeyed too.
    for (std::string step; step.find(last) == step.npos; obey()) {
        step = awaitStep();
        // Told while the view is still up, before it is obeyed.
        if (onStep) onStep(step);
    }
}
