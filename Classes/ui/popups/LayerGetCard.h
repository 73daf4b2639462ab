/// Presents a hero whom the player has just received: a new one with a show of his own, one that he has already
/// with the number of fragments that he gets instead.
#pragma once

#include <functional>

#include "ui/kit/PopupLayer.h"

class RowData;
class SpineAnimation;
class UICardHead;

class LayerGetCard : public PopupLayer {
public:
    /// The caller adds it to its scene. `onClose` may be empty.
    static LayerGetCard* create(int templateId, bool alreadyOwned, int chipCount,
                                std::function<void()> onClose) {
        return engine::create<LayerGetCard>(templateId, alreadyOwned, chipCount, std::move(onClose));
    }
    bool init(int templateId, bool alreadyOwned, int chipCount, std::function<void()> onClose);
    void onExit() override;

private:
    using PopupLayer::init;

    void showResultShowCardsItem(bool alreadyOwned);
    void showDuplicate(int chipCount);
    // A new hero's show, step by step.
    void showCard();
    void decorateCard();
    void moveCardAside();
    void showHeroIntroduction();
    void setShowHeroSkillInfo(const RowData* skill, engine::Widget* panel);
    void showHeroHeadRunAction();
    void showHeroAni();
    void celebrate(SpineAnimation* hero);
    void inviteTap();

    UICardHead* mCard = nullptr;
    engine::Widget* mMask = nullptr;  ///< takes all taps; the card has a "mask" too
    std::function<void()> mOnClose;
    int mTemplateId = 0;
};
