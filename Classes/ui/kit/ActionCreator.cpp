#include "ui/kit/ActionCreator.h"

#include "engine/input/TouchListener.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Node.h"
#include "engine/ui/Widget.h"

using engine::Node;

namespace {

/// Cards can go while one of them is touched or moves: their list is kept without keeping them.
using Cards = std::vector<engine::Weak<Node>>;

Cards remember(const std::vector<Node*>& cards) {
    return {cards.begin(), cards.end()};
}

/// Empty when one of them is gone.
std::vector<Node*> recall(const Cards& cards) {
    std::vector<Node*> live;
    for (auto& card : cards) {
        if (!card) return {};
        live.push_back(card.get());
    }
    return live;
}

// Tags of running actions, by which a further call finds them.
constexpr int kPopping = 0x506F70;
constexpr int kFlowing = 0x466C6F;

engine::Action* callWhenSet(const std::function<void()>& done) {
    return engine::call([done] {
        if (done) done();
    });
}

}  // namespace

void ActionCreator::runCommBtnAction(Node* node, const std::function<void()>& done) {
    // Called again while it still pops up, the button must not take that moment's scale for its own.
    if (engine::Action* popping = node->getActionByTag(kPopping)) {
        popping->at(popping->getDuration(), true);
        node->stopAction(popping);
    }
    float scale = node->getScale();
    node->setScale(0.1f);
    node->runAction(engine::easeBackOut(engine::scaleTo(0.18f, scale)))->setTag(kPopping);
    node->runAction(engine::sequence({engine::delay(0.18f), callWhenSet(done)}));
}

void ActionCreator::runCommDlgAction(Node* node, const std::function<void()>& done) {
    node->setScale(0);
    node->runAction(engine::sequence({engine::easeBackOut(engine::scaleTo(0.2f, 1)), callWhenSet(done)}));
}

void ActionCreator::runCommContinueAction(Node* node) {
    node->runAction(engine::repeatForever(engine::sequence(
        {engine::easeSineInOut(engine::fadeOut(1)), engine::easeSineInOut(engine::fadeIn(0.6f))})));
}

void ActionCreator::inviteTap(engine::Widget* window, Node* invitation, std::function<void()> onTap,
                              float after, const std::string& sound) {
    auto lead = [=, onTap = std::move(onTap)] {
        window->addTouchEventListener(nullptr);
        invitation->setVisible(false);
        onTap();
    };
    auto invite = [=, lead = std::move(lead)] {
        invitation->setVisible(true);
        invitation->setOpacity(255);
        runCommContinueAction(invitation);
        bindButton(window, lead, sound);
    };
    window->setTouchEnabled(true);
    invitation->setVisible(false);
    invitation->stopAllActions();
    invitation->runAction(engine::sequence({engine::delay(after), engine::call(invite)}));
}

void ActionCreator::runCommCardFlow(const std::vector<Node*>& cards, float spacing, float cardWidth,
                                    const CardCallback& onCard) {
    if (cards.size() < 2) return;
    engine::Vec2 first = cards[0]->getPosition();
    int zOrder = cards[0]->getZOrder();
    for (int index = 0; index < static_cast<int>(cards.size()); ++index) {
        Node* card = cards[index];
        card->setPosition(first.x + spacing * static_cast<float>(index), first.y);
        card->setZOrder(zOrder + index);

        auto* listener = card->addTouchListener(engine::TouchListener::create());
        listener->swallows = true;
        listener->onBegan = [=](const engine::Touch& touch) {
            if (!card->containsPoint(touch.position)) return false;
            if (onCard) onCard(card, engine::TouchEventType::Began, index);
            return true;
        };
        listener->onEnded = [=, all = remember(cards)](const engine::Touch&) {
            startFlowAnimationOneByOne(0, index, recall(all), spacing, cardWidth);
            if (onCard) onCard(card, engine::TouchEventType::Ended, index);
        };
    }
}

void ActionCreator::startFlowAnimationOneByOne(int from, int selected, const std::vector<Node*>& cards,
                                               float spacing, float cardWidth) {
    int count = static_cast<int>(cards.size());
    if (from < 0 || selected < 0 || selected >= count) return;
    engine::Vec2 first = cards[0]->getPosition();
    // A new choice takes the place of the one before it, whose cards may still be on their way.
    for (Node* card : cards)
        card->stopActionByTag(kFlowing);
    for (; from < count; ++from) {
        float x = first.x + (from <= selected ? spacing * static_cast<float>(from)
                                              : spacing * static_cast<float>(from - 1) + cardWidth);
        if (cards[from]->getPositionX() == x) continue;
        auto goOn = [=, all = remember(cards)] {
            startFlowAnimationOneByOne(from + 1, selected, recall(all), spacing, cardWidth);
        };
        cards[from]
            ->runAction(engine::sequence(
                {engine::easeSineInOut(engine::moveTo(0.1f, {x, first.y})), engine::call(goOn)}))
            ->setTag(kFlowing);
        return;
    }
}
