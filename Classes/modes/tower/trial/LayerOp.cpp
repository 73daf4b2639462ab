#include "modes/tower/trial/LayerOp.h"

#include "Utils/SoundUtils.h"
#include "guide/GuideManager.h"
#include "lineup/formation/FormationTypes.h"
#include "modes/tower/TowerController.h"
#include "modes/tower/TowerModel.h"
#include "modes/tower/trial/BuffNode.h"
#include "modes/tower/trial/LayerTrailHero.h"
#include "modes/tower/trial/OpNode.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"

using namespace engine;

namespace {

constexpr int kOpponentsGuide = 10044;
constexpr char kAwaitReply[] = "LayerOp::awaitReply";

TowerController& controller() {
    return *TowerController::getInstance();
}

}  // namespace

bool LayerOp::init(POP_WND_TYPE type, std::function<void()> onOfferEnded) {
    if (!initPopup("Image/UINewtower/UINewtower_tanchu.ExportJson", "img_kuang", "Btn_Close")) return false;
    mOnOfferEnded = std::move(onOfferEnded);
    mCards = getRoot()->need("Pnl_Cards");
    const bool buffs = type == POP_WND_BUFFS;
    setShown(getRoot(), "img_xuanzeduishou", !buffs);
    for (const char* name : {"img_youhu", "Img_Star_Bg", "Lab_Tips"})
        setShown(getRoot(), name, buffs);
    setText(getRoot(), "Lab_Star", TowerModel::getInstance()->trailInfo.starNum);
    SoundUtils::playSoundEffect(kPopupSound);

    TowerModel::getInstance()->addObserver(this);
    if (buffs) {
        bindButton(getRoot()->need("Btn_Close"), [this] { askToEndOffer(); });
        controller().handleBuffContent();
    } else {
        controller().handleGetTrailOp();
    }
    return true;
}

void LayerOp::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    switch (event.id) {
        case OBS_TOWER_TRAIL_INFO:
            return setText(getRoot(), "Lab_Star", TowerModel::getInstance()->trailInfo.starNum);
        case OBS_TOWER_BUFF_LIST:
            return showBuffs(*event.data.as<const std::vector<tagUI_BUFF_PARAM>>());
        case OBS_TOWER_BUFF_STATE:
            for (auto [id, bought] : *event.data.as<const BuffStates>())
                if (auto card = mBuffs.find(id); card != mBuffs.end()) card->second->updateState(!bought);
            return;
        case OBS_TOWER_OP_LIST:
            return showOpponents(*event.data.as<const std::vector<tagUI_TOWER_OP_PARAM>>());
        case OBS_TOWER_OP_STATE:
            for (auto [level, card] : mOpponents)
                card->updateState(level == *event.data.as<const int>());
            return;
    }
}

void LayerOp::addCard(Node* card, int place) {
    const Size size = mCards->getContentSize();
    card->setPosition(size.width * (static_cast<float>(place) + 0.5f) / 3, size.height / 2);
    mCards->addChild(card);
}

// --- opponents

void LayerOp::showOpponents(const std::vector<tagUI_TOWER_OP_PARAM>& opponents) {
    if (!mOpponents.empty() || !mBuffs.empty()) return;  // a late or repeated reply
    for (const tagUI_TOWER_OP_PARAM& opponent : opponents) {
        auto* card = OpNode::create(opponent, [this, level = opponent.index] { onOpChallange(level); });
        addCard(card, opponent.index - 1);
        mOpponents[opponent.index] = card;
    }
    GuideManager::getInstance()->startGuide(kOpponentsGuide);
}

void LayerOp::onOpChallange(int hardLevel) {
    TowerModel::getInstance()->selectedHardLevel = hardLevel;
    Screens::pushFormation(FORMATION_TRAIL);
}

// --- buffs

void LayerOp::showBuffs(const std::vector<tagUI_BUFF_PARAM>& buffs) {
    for (const tagUI_BUFF_PARAM& buff : buffs) {
        auto* card = BuffNode::create(buff, [this, id = buff.buffId] { onBuffClicked(id); });
        addCard(card, buff.index);
        mBuffs[buff.buffId] = card;
    }
}

void LayerOp::onBuffClicked(int buffId) {
    if (!TowerModel::getBuffRange(buffId)) return buy(buffId, -1);
    if (auto* chooser = LayerTrailHero::create([this, buffId](int petId) { buy(buffId, petId); }))
        addChild(chooser);
}

void LayerOp::buy(int buffId, int petId) {
    controller().handleBuyBuff(buffId, petId);
    schedule(kAwaitReply, [this](float) {
        if (controller().isBuffAwaited()) return;
        unschedule(kAwaitReply);
        controller().checkBuff();
    });
}

void LayerOp::askToEndOffer() {
    if (controller().handleCloseBuff()) return closeOffer();
    auto answered = [this](CustomPop*, CustomRetType answer) {
        if (answer != CUSTOM_RET_OK) return;
        controller().endBuffOffer();
        closeOffer();
    };
    CustomPop::ask(this, "还有未兑换的佑护，确认离开吗？", answered, CUSTOM_POP_OK_CANCEL);
}

void LayerOp::closeOffer() {
    dispose();
    if (mOnOfferEnded) mOnOfferEnded();
}
