// A player who knows no screen, and finds his way back to the city by what he can see and touch.
#include <algorithm>
#include <map>
#include <thread>

#include "core/net/SocketCommunicator.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/ui/Widget.h"
#include "guide/views/GuideLayer.h"
#include "maincity/MainBuildingLayer.h"
#include "player/Sight.h"
#include "player/Tour.h"

using engine::Director;
using engine::Node;

namespace {

constexpr float kLongestWay = 120;  // seconds of the game, battles apart
constexpr float kLongestBattle = 600;
constexpr int kTriesInTurn = 3;  // one "back" may serve several views of a screen
constexpr char kHole[] = "Panel_yindaoqu";

/// Parts of the names of controls that lead on, in small letters; the first are tried first.
const std::vector<const char*> kWaysOn[] = {
    {"close", "guanbi", "cancel", "quxiao", "kaolv", "btn_wait"},
    {"back", "fanhui", "return", "exit", "quit", "leave", "likai"},
    {"_ok", "sure", "confirm", "queding", "queren", "continue", "jixu", "next", "skip", "tiaoguo", "zidong"},
    {"btn_enter", "btn_go", "btn_roll", "btn_login_sdk", "taopao"},
};

std::optional<int> rankOf(const Node& node) {
    auto* widget = dynamic_cast<const engine::Widget*>(&node);
    if (!widget || !widget->isTouchEnabled()) return {};
    std::string name = node.getName();
    std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
    if (name.find("background") != name.npos || (name.starts_with("btn_go") && name != "btn_go")) return {};
    for (int rank = 0; rank < std::ssize(kWaysOn); ++rank)
        for (const char* part : kWaysOn[rank])
            if (name.find(part) != name.npos) return rank;
    return {};
}

std::string sceneName() {
    return sight::nameOf(*Director::getInstance().getRunningScene());
}

}  // namespace

class Tour::WayBack {
public:
    explicit WayBack(Tour& tour) : mTour(tour) {}

    bool walk() {
        float spent = 0, fought = 0;
        for (int round = 0; spent < kLongestWay && fought < kLongestBattle; ++round) {
            if (isHome()) return true;
            if (round < 10) mTour.mPlayer->rehearseDrawing();
            fillInName();
            // What he is led to while the game is busy may only be what comes free first.
            if (!followTutorial() && !mTour.sees("LayerWaiting")) {
                // Also where controls are seen: they may be the wrong ones.
                if ((!useControl() || round % 4 == 3) && !SocketCommunicator::getInstance()->isWaiting())
                    tapSomewhere(round);
            }
            const float rest = round < 10 ? 0.3f : 1;
            mTour.pass(rest);
            (sceneName() == "SceneFight" ? fought : spent) += rest;
            // Pictures are loaded, and the web is asked, in real time.
            if (round >= 10) mTour.awaitPictures();
            std::this_thread::sleep_for(
                std::chrono::milliseconds(sceneName() == "SceneFight" ? 0 : std::min(round * 2, 50)));
        }
        return false;
    }

private:
    /// In the city, with nothing awaited, and a finger reaches its streets; or, where the tutorial points
    /// at one of its buildings, that building.
    bool isHome() {
        if (!mTour.isInCity() || SocketCommunicator::getInstance()->isWaiting()) return false;
        const engine::Rect screen = Director::getInstance().getView()->getVisibleArea();
        const Node* hole = sight::find(kHole);
        mTour.putDown(hole ? sight::middleOf(*hole)
                           : engine::Vec2{screen.x + screen.width / 2, screen.y + screen.height / 2});
        bool reached = false;
        for (auto& holder : Director::getInstance().getTouches().getHolders())
            for (Node* node = holder.node; node; node = node->getParent())
                reached = reached || (hole ? dynamic_cast<GuideLayer*>(node) != nullptr
                                           : dynamic_cast<MainBuildingLayer*>(node) != nullptr);
        mTour.liftFinger();
        return reached && mTour.isInCity();
    }

    /// Of the controls that get a finger, the most promising one that hasn't had its turn.
    bool useControl() {
        struct Choice {
            int tries, rank;
            std::string key;
            engine::Own<Node> node;
        };
        std::vector<Choice> choices;
        for (Node* node : sight::everything()) {
            const auto rank = rankOf(*node);
            if (!rank || !sight::isInView(*node)) continue;
            const std::string key = sceneName() + "/" + node->getName();
            choices.push_back({mTries[key], *rank, key, node});
        }
        std::ranges::stable_sort(
            choices, {}, [](const Choice& c) { return std::tuple(c.tries / kTriesInTurn, c.rank, c.tries); });
        for (Choice& choice : choices) {
            if (!choice.node->isOnStage() || mTour.tryPress(*choice.node)) continue;
            ++mTries[choice.key];
            mTour.release();
            if (mTour.mPlayer->wasTapTaken()) return true;
            mTour.pass(Player::kReading);
            if (choice.node->isOnStage() && !mTour.tryPress(*choice.node)) mTour.release();
            return true;
        }
        return false;
    }

    /// Taps where it points, or its line away: it lets no other finger through. False when it asks for nothing.
    bool followTutorial() {
        const Node* asked = sight::find(kHole);
        if (!asked) asked = sight::find("ChatLayer");
        if (!asked) return false;
        mTour.putDown(sight::middleOf(*asked));
        mTour.release();
        return true;
    }

    /// A new role needs one, and the server may have proposed none.
    void fillInName() {
        Node* box = sight::find("TextField_name_Edit");
        if (!box || !sight::wordsOf(*box).empty() || mTour.tryPress(*box)) return;
        mTour.release();
        mTour.mPlayer->type("无名");
    }

    /// For what goes at any touch, or at one beside it. The city's own buildings are left alone.
    void tapSomewhere(int round) {
        if (isHome()) return;
        const engine::Rect screen = Director::getInstance().getView()->getVisibleArea();
        mTour.putDown({screen.x + (round % 8 == 7 ? screen.width / 2 : 6), screen.y + screen.height * 0.45f});
        mTour.release();
    }

    Tour& mTour;
    std::map<std::string, int> mTries;
};

void Tour::backToCity(Where where) {
    step();
    if (!WayBack(*this).walk()) fail("no control leads back to the city", where);
}
