/// The trial's window of three cards: the opponents of a battle floor, or the buffs offered after a victory.
#pragma once

#include <functional>

#include "core/Observer.h"
#include "modes/tower/TowerRecords.h"
#include "ui/kit/PopupLayer.h"

class BuffNode;
class OpNode;

enum POP_WND_TYPE : int { POP_WND_OPPONENTS = 0, POP_WND_BUFFS = 1 };

class LayerOp : public PopupLayer, public Observer {
public:
    /// `onOfferEnded` is for the buffs: the trial has gone on to its next floor.
    static LayerOp* create(POP_WND_TYPE type, std::function<void()> onOfferEnded = nullptr) {
        return engine::create<LayerOp>(type, std::move(onOfferEnded));
    }
    bool init(POP_WND_TYPE type, std::function<void()> onOfferEnded);
    void updateSelf(void* param) override;

private:
    using PopupLayer::init;

    void addCard(engine::Node* card, int place);
    void showOpponents(const std::vector<tagUI_TOWER_OP_PARAM>& opponents);
    void onOpChallange(int hardLevel);

    void showBuffs(const std::vector<tagUI_BUFF_PARAM>& buffs);
    void onBuffClicked(int buffId);
    void buy(int buffId, int petId);
    void askToEndOffer();
    void closeOffer();

    std::function<void()> mOnOfferEnded;
    engine::Widget* mCards = nullptr;
    std::map<int, OpNode*> mOpponents;  ///< by difficulty
    std::map<int, BuffNode*> mBuffs;    ///< by id
};
