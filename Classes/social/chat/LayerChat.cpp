/*
 * Shows one channel of FriendModel at a time. A tab leads to switchState, which empties the list
 * and fills it again, while an incoming message leads to updateChatContent, which adds rows for
 * unread lines only; the read mark thus tells which lines already have a row. Tapping another
 * player's row opens the popup, from which he can be added as a friend or made the addressee
 * through talkTo. The window is registered with ChatController from its constructor to its
 * destructor.
 */
#include "social/chat/LayerChat.h"

#include "Utils/ResourceLoader.h"
#include "Utils/ResourceUtils.h"
#include "Utils/TimeUtils.h"
#include "core/MainModel.h"
#include "engine/ui/ListView.h"
#include "engine/ui/RichText.h"
#include "social/chat/ChatController.h"
#include "social/friends/FriendController.h"
#include "social/friends/FriendModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/EditBoxEx.h"
#include "ui/icons/ItemIcons.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

constexpr int kSendPause = 5;  // seconds
constexpr Rgb kTimeColor{236, 194, 112}, kOwnColor{245, 239, 217};

int tabOf(FRIEND_CHAT_TYPE channel) {
    // World is tab 0, guild 1 and private 2. The tabs bound in initUI have to keep the order of
    // the enum.
    return channel - kChatWorld;
}

// The gate of the tab row: the guild tab needs a bangpaiId above 0, the others pass. A refusal
// tells the player why.
bool maySpeakIn(int tab) {
    if (tab != tabOf(kChatGuild) || MainModel::getInstance()->getMainParam().bangpaiId > 0) return true;
    CustomTips::show("加入帮派才能发言！");
    return false;
}

}  // namespace

LayerChat::LayerChat() {
    ChatController::getInstance()->onSetView(this);
}

LayerChat::~LayerChat() {
    // Asks first, because the controller may already be gone when the window is destroyed.
    if (ChatController::exists()) ChatController::getInstance()->onRemoveView(this);
}

bool LayerChat::init() {
    if (!initPopup("Image/UILiaotian/UILiaotian.ExportJson", "Img_Background", "Btn_Close")) return false;
    initUI();
    initPopupUI();
    const bool whispered = FriendModel::getInstance()->getHavePrivateChatMessagesNotRead();
    // Comes last because choosing a tab fills the list, which initUI has to have found and
    // measured by then.
    mTabs.select(tabOf(whispered ? kChatPrivate : kChatWorld));
    return true;
}

void LayerChat::initUI() {
    mTabs.bind(getRoot(), {{"Zonghe"}, {"Bangpai"}, {"Siliao"}},
               [this](int tab) { switchState(static_cast<FRIEND_CHAT_TYPE>(kChatWorld + tab)); });
    mTabs.setGate(maySpeakIn);

    mList = getRoot()->need<ListView>("listview_content");
    CustomScrollBar::addTo(mList);
    // Rows take their heights from the stored lines, so the model needs this list's width before
    // the first row is made.
    FriendModel::getInstance()->setchatMessageDisWidth(mList->getContentSize().width);

    mInput = EditBoxEx::replace(getRoot(), "TextField_input");
    bindButton(getRoot()->need("Btn_Send"), [this] { send(); });
}

void LayerChat::initPopupUI() {
    mPopup = getRoot()->need("Pnl_Renwu");
    const auto hide = [this] { mPopup->setVisible(false); };
    bindButton(mPopup, hide);
    bindButton(mPopup->need("Btn_Jiahaoyou"), [this, hide] {
        hide();
        FriendController::getInstance()->onAddFriend(mTouched.id);
    });
    bindButton(mPopup->need("Btn_Sixin"), [this, hide] {
        hide();
        talkTo(mTouched.id, mTouched.name);
    });
    hide();
}

void LayerChat::onExit() {
    ResourceLoader::removeUIResource("UILiaotian");
}

void LayerChat::talkTo(int roleId, const std::string& name) {
    // The addressee is set before the switch, because switchState prints his name. If the private
    // tab is already chosen, switchState is called directly, so the change doesn't depend on the
    // tab row reporting the same tab again.
    mTargetId = roleId;
    mTargetName = name;
    if (mChannel == kChatPrivate)
        switchState(kChatPrivate);
    else
        mTabs.select(tabOf(kChatPrivate));
}

void LayerChat::switchState(FRIEND_CHAT_TYPE channel) {
    mChannel = channel;
    if (channel == kChatPrivate)
        setShown(getRoot(), "tishi", false);
    else
        mTargetId = 0;
    showAddressee();
    // An empty list makes updateChatContent build all rows. Without this, lines already read would
    // stay missing after a change of tab.
    mList->removeAllItems();
    updateChatContent();
}

void LayerChat::showAddressee() {
    constexpr float kWidth = 140;
    const std::string name = mChannel == kChatWorld   ? "全服玩家"
                             : mChannel == kChatGuild ? "同帮好友"
                             : mTargetId == 0         ? "好友"
                                                      : mTargetName;
    setPlainText(getRoot(), "Lab_toName", name, kWidth);
}

void LayerChat::onRecvChatMessage() {
    // His words stay at hand until they have been said.
    const FriendModel::Lines& lines = FriendModel::getInstance()->getChatMessagesByType(mChannel);
    // Has to look before updateChatContent marks the line as read. An unread own line at the end
    // means that the server has sent the player's words back.
    if (!lines.empty() && !lines.back().isRead && FriendModel::isOwnLine(lines.back())) mInput->setString("");
    // Once a frame, however many lines come in it.
    if (!isScheduled("lines")) scheduleOnce("lines", [this](float) { updateChatContent(); });
    if (mChannel != kChatPrivate && FriendModel::getInstance()->getHavePrivateChatMessagesNotRead())
        setShown(getRoot(), "tishi", true);
}

void LayerChat::updateChatContent() {
    FriendModel* model = FriendModel::getInstance();
    const FriendModel::Lines& lines = model->getChatMessagesByType(mChannel);
    // Taken before the loop, which adds rows and would change the answer.
    const bool fromScratch = mList->getItemCount() == 0;
    for (const CHAT_CONTENT& line : lines)
        if (fromScratch || !line.isRead) mList->pushBackItem(createRow(line));
    // The model drops its oldest lines, so the same number of rows goes from the top: 31 rows and
    // two new lines make 33, and two are removed.
    while (mList->getItemCount() > std::ssize(lines))
        mList->removeItem(0);
    // Must follow the loop, which picks the lines without a row by this mark.
    model->markChatMessagesRead(mChannel);
    mList->scrollToBottom(0.5f);
}

Widget* LayerChat::createRow(const CHAT_CONTENT& line) {
    const bool own = FriendModel::isOwnLine(line);
    const float width = FriendModel::getInstance()->getchatMessageDisWidth() - 20;
    auto* row = RichText::create();
    row->setVerticalSpace(2);
    row->setContentSize({width, static_cast<float>(line.height)});
    row->pushText(FriendModel::getCurTime(line.time) + " ", kTimeColor, FriendModel::kChatFontSize);
    for (const std::string& icon : FriendModel::getChatIcons(line))
        row->pushNode(Picture::create(icon));
    row->pushText(line.text, own ? kOwnColor : FriendModel::getChatContentColor(line.type),
                  FriendModel::kChatFontSize);
    // The line's height is an estimate: the words decide.
    if (const float needed = row->getTextHeight(); needed > line.height)
        row->setContentSize({width, needed + 6});

    // Only other players' lines can be tapped, as the id of a notice is no role's. The handler
    // holds its own copy of the line, because the model may drop the original while the row still
    // exists.
    if (!own && line.id > 0 && line.type >= kChatWorld && line.type <= kChatPrivate)
        bindButton(
            row, [this, line] { onBtnChatClicked(line); }, "");
    return row;
}

void LayerChat::onBtnChatClicked(const CHAT_CONTENT& line) {
    constexpr float kNameWidth = 230;
    // The popup's buttons act on this copy later, whatever has happened to the row.
    mTouched = line;
    setPlainText(mPopup, "Lab_Name", line.name, kNameWidth);
    UIToolHeader* head = putIcon(mPopup->need("Img_Background/Pnl_Renwu"), UIToolHeader::create());
    head->setMainIcon(ResourceUtils::getSmallIconPath(line.resId));
    head->setLvl(line.level);
    mPopup->setVisible(true);
}

// The time is noted only once all checks have passed, so a refused attempt doesn't start the
// pause.
void LayerChat::send() {
    const std::string text = mInput->getString();
    if (mChannel == kChatPrivate && mTargetId == 0) return CustomTips::show("请选择私聊对象！");
    // Bytes are counted, not characters: 60 bytes hold 20 Chinese characters of three bytes each.
    if (text.size() > kChatMostBytes) return CustomTips::show("输入的内容太长！");
    if (text.empty()) return CustomTips::show("请输入内容！");
    // After a line sent at second 100, one at 104 is refused and one at 105 goes out.
    if (secondNow() - mLastSendTime < kSendPause) return CustomTips::show("发送消息太频繁！");
    mLastSendTime = secondNow();
    ChatController::getInstance()->onSendMessage(mTargetId, mChannel, text);
}
