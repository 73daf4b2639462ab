/// The results of a draw as cards that turn over one after another; a hero gets his show before the next one
/// turns. It fills a panel that has the slot "imgCard" for one card, and "img_1" to "img_10" for more.
#pragma once

#include <functional>

#include "engine/scene/Node.h"
#include "shop/draw/tag_New_Card_INFO.h"

namespace engine {
class Widget;
}

class CardReveal : public engine::Node {
public:
    /// It becomes a child of `screen`, as the heroes' shows do. `onDone` follows the last card of every draw.
    static CardReveal* addTo(Node* screen, engine::Widget* panel, std::function<void()> onDone = nullptr);
    bool init(engine::Widget* panel, std::function<void()> onDone);

    /// Ignored while it is busy. Results without a slot aren't shown.
    void play(const DrawResults& results);
    bool isBusy() const { return mBusy; }

private:
    using Node::init;

    engine::Widget* slotOf(size_t index) const;
    void showResultCards();
    void showResultCardsItem(size_t index, bool converted);
    void animationShowCard(size_t index);
    void presentThenContinue(size_t index);

    engine::Widget* mPanel = nullptr;
    std::vector<engine::Widget*> mSlots;  ///< the single card's, then the ten
    std::function<void()> mOnDone;
    DrawResults mResults;
    bool mBusy = false;
};
