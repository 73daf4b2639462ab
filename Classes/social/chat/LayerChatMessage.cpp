/*
 * Rolls notices through a strip, one after another. showNotice takes one from FriendModel and
 * starts a timer; callBackRollNotice moves the text and, once it has passed, counts the roll and
 * calls showNotice again, until no notice is left and the strip hides.
 */
#include "social/chat/LayerChatMessage.h"

#include "social/chat/ChatController.h"
#include "social/friends/FriendModel.h"
#include "ui/Kit.h"

namespace {
constexpr float kStartX = 500;
}

LayerChatMessage::LayerChatMessage() {
    ChatController::getInstance()->onSetNoticeView(this);
}

LayerChatMessage::~LayerChatMessage() {
    if (ChatController::exists()) ChatController::getInstance()->onRemoveNoticeView(this);
}

bool LayerChatMessage::init() {
    if (!Layer::init()) return false;
    auto* root = loadLayout(this, "Image/UILiaotian/UIChatRoll.ExportJson");
    root->setPosition(0, 0);  // the city puts the whole layer at the visible origin
    mStrip = root->need("Pnl_Notice");
    mLabel = root->need<engine::Text>("Lab_text");
    return true;
}

void LayerChatMessage::showNotice() {
    const SysNotice* notice = FriendModel::getInstance()->getNextSysNotice();
    mStrip->setVisible(notice != nullptr);
    mLabel->setString(notice ? notice->content : "");
    mLabel->setPositionX(kStartX);
    if (!notice) return unschedule("roll");
    // The serial is kept instead of the pointer, which a change of the model's list could
    // invalidate.
    mSerial = notice->serial;
    schedule("roll", [this](float) { callBackRollNotice(); }, {.interval = 0.01f});
}

void LayerChatMessage::callBackRollNotice() {
    const float x = mLabel->getPositionX();
    // A text 200 wide moves from 500 to −200, one unit a tick, before the roll counts.
    if (x > -mLabel->getContentSize().width) return mLabel->setPositionX(x - 1);
    // Counted before the next fetch, so that a notice with no rolls left is dropped there.
    FriendModel::getInstance()->countSysNoticeRoll(mSerial);
    showNotice();
}
