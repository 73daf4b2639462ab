/// The inn: the silver and the gold card with what a draw takes, and the view of what was drawn.
#pragma once

#include "engine/scene/Layer.h"
#include "shop/draw/TakeCardModel.h"
#include "ui/kit/AccountView.h"

namespace engine {
class Widget;
}
class CardReveal;

class LayerTakeCard : public engine::Layer, public Observer, public HasPlaces {
public:
    static LayerTakeCard* create(bool pushed) { return engine::create<LayerTakeCard>(pushed); }
    bool init(bool pushed);

    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;
    /// The cards that are turned over.
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    using Layer::init;

    void initCard(TakeCardType kind);
    void initResultView();
    engine::Widget* cardOf(TakeCardType kind) const;

    void takeCard(TakeCardType kind, int times);
    void goBack(bool pushed);
    void onTakeCardResult();
    void showResultView(bool shown);

    void redraw();
    void setTakeCardInfo(TakeCardType kind);
    void setRewardText();

    engine::Widget* mCards = nullptr;
    engine::Widget* mResultView = nullptr;
    CardReveal* mReveal = nullptr;
    // Of the last draw that was sent.
    TakeCardType mKind = TAKE_CARD_COIN;
    TakeCardModel::Payment mPayment = TakeCardModel::Payment::Money;
};
