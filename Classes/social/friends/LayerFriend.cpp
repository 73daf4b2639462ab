#include "social/friends/LayerFriend.h"

#include <algorithm>

#include "Utils/ResourceLoader.h"
#include "guide/GuideManager.h"
#include "social/friends/FriendController.h"
#include "social/friends/SceneFriend.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/EditBoxEx.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

constexpr int kFriendsGuide = 10063;
constexpr char kNothingToTake[] = "没有体力可以领取";
constexpr char kListIsFull[] = "您的好友数量已达上限";

FriendModel& model() {
    return *FriendModel::getInstance();
}

FriendController& controller() {
    return *FriendController::getInstance();
}

void showHead(Widget* root, const FriendCard& player, float nameWidth) {
    if (auto* head = putIcon(root->need("Panel_icon"), UIToolHeader::create(player.resId)))
        head->setLvl(player.level);
    setPlainText(root, "Label_name", player.nickname, nameWidth);
}

/// A list of the players that `getPlayers` gives, whose rows have the buttons of the panel `buttons`.
template <class GetPlayers, class Fill>
LazyList* createList(Widget* frame, const std::string& buttons, GetPlayers getPlayers, Fill fill) {
    Widget* pattern = LayoutReader::need("Image/UIFriend/Player.ExportJson");
    for (const char* panel : {"Panel_myfriend", "Panel_add", "Panel_request"})
        setShown(pattern, panel, panel == buttons);
    pattern->need("Button_di")->setTouchEnabled(false);
    auto* list = LazyList::createIn(frame, {pattern->getContentSize()}, pattern, [=](Widget* row, int index) {
        constexpr float kNameWidth = 330;
        const auto& players = getPlayers();
        if (index >= std::ssize(players)) return;
        row->setTag(players[index].id);
        showHead(row, players[index], kNameWidth);
        setText(row, "Label_number", players[index].totalAtk);
        fill(row, players[index]);
    });
    CustomScrollBar::addTo(list);
    return list;
}

void fillCandidate(Widget* row, const ADD_FRIEND_INFO& player) {
    Widget* add = row->need("Button_add");
    add->setBright(player.canAdd);
    bindButton(add, [player] {
        if (!player.canAdd && model().getAddSource() == FriendModel::kRecommended) return;
        if (model().isFull()) return CustomTips::show(kListIsFull);
        controller().onAddFriend(player.id);
    });
}

void fillRequest(Widget* row, const ADD_FRIEND_INFO& player) {
    const int id = player.id;
    bindButton(row->need("Button_refuse"), [id] { controller().onApplyFriend(kFriendRefused, id); });
    bindButton(row->need("Button_agree"), [id] {
        if (model().isFull()) return CustomTips::show(kListIsFull);
        controller().onApplyFriend(kFriendAgreed, id);
    });
    setDeliberate({row->need("Button_refuse")});  // the next player moves up
}

bool isOpen(int friendId, bool FRIEND_INFO::*gift) {
    const auto& friends = model().getFriends();
    const auto found = std::ranges::find(friends, friendId, &FRIEND_INFO::id);
    return found != friends.end() && (*found).*gift;
}

void giveToAll() {
    if (std::ranges::none_of(model().getFriends(), &FRIEND_INFO::sendTyp))
        return CustomTips::show("没有体力可以赠送");
    controller().onOneKeySendPower();
}

void takeFromAll() {
    if (std::ranges::none_of(model().getFriends(), &FRIEND_INFO::getTyp))
        return CustomTips::show(kNothingToTake);
    controller().onOneKeyGetPower();
}

void answerAll(FriendAnswerAll answer) {
    if (model().getRequests().empty()) return CustomTips::show("暂时没有好友请求");
    controller().onOneKeyApplyFriend(answer);
}

/// The toast that goes with an event; null for none.
const char* successOf(int event) {
    const auto answer = model().getAnswerType();
    switch (event) {
        case kFriendGiven:
            return "赠送体力成功";
        case kFriendTaken:
            return "领取体力成功";
        case kFriendsAllGiven:
            return "一键赠送体力成功";
        case kFriendsAllTaken:
            return "一键领取体力成功";
        case kFriendAsked:
            return "好友申请发送成功";
        case kFriendAnswered:
        case kFriendsAllAnswered:
            return answer == FriendModel::kAgreeOne || answer == FriendModel::kAgreeAll ? "成功添加好友"
                                                                                        : nullptr;
        default:
            return nullptr;
    }
}

}  // namespace

bool LayerFriend::init() {
    if (!initPopup("Image/UIFriend/UIFriend.ExportJson", "Image_friend")) return false;
    bindButton(getRoot()->need("Button_close"), [this] { close(); });
    initMyFriends();
    initAddFriend();
    initRequests();
    mTabs.bind(getRoot(),
               {{"Button_myfriend", "myFriend"},
                {"Image_friend/Button_add", "addFirend"},
                {"Button_request", "questFriend"}},
               [this](int tab) { swichFriendState(tab); });
    model().addObserver(this);  // already now: the list may come before a new scene has entered
    mTabs.select(kMyFriends);
    return true;
}

void LayerFriend::initMyFriends() {
    Widget* page = getRoot()->need("myFriend");
    bindButtons(page, {{"Button_give", ofToday(giveToAll)}, {"Button_get", ofToday(takeFromAll)}});
    mFriendList = createList(
        page->need("ListView_friend"), "Panel_myfriend", []() -> auto& { return model().getFriends(); },
        [this](Widget* row, const FRIEND_INFO& info) { fillFriend(row, info); });
    bindButton(getRoot()->need("playChoose"), [this] { setShown(getRoot(), "playChoose", false); });
}

void LayerFriend::initAddFriend() {
    Widget* page = getRoot()->need("addFirend");
    mInput = EditBoxEx::replace(page, "input_name");
    bindButtons(page, {{"Button_search", [this] { search(); }},
                       {"Button_change", [] { controller().onGetAddFriendList(); }},
                       {"Button_back", [this] { showCandidates(FriendModel::kRecommended); }}});
    mAddList = createList(
        page->need("ListView_addfriend"), "Panel_add",
        []() -> auto& { return model().getCandidates(model().getAddSource()); }, fillCandidate);
}

void LayerFriend::initRequests() {
    Widget* page = getRoot()->need("questFriend");
    bindButtons(page, {{"Button_refuse", [] { answerAll(kAllFriendsRefused); }},
                       {"Button_agree", [] { answerAll(kAllFriendsAgreed); }}});
    mRequestList = createList(
        page->need("ListView_requestfriend"), "Panel_request",
        []() -> auto& { return model().getRequests(); }, fillRequest);
}

void LayerFriend::onEnter() {
    ResourceLoader::removeUIResource("UIFriend");
}

void LayerFriend::close() {
    if (dynamic_cast<SceneFriend*>(getParent())) Screens::enterCity();
    dispose();
}

void LayerFriend::swichFriendState(int tab) {
    if (tab == kMyFriends) {
        model().setHasGiftPush(false);
        mFriendList->jumpToTop();
        askServer(this, [] { controller().onGetFriendsList(); });
    } else if (tab == kAddFriend) {
        mInput->setString("");
        showCandidates(FriendModel::kRecommended);
        controller().onGetAddFriendList();
        askServerAgain(this, [] {
            if (model().getCandidates(FriendModel::kRecommended).empty()) controller().onGetAddFriendList();
        });
    } else {
        model().setHasRequestPush(false);
        askServer(this, [] { controller().onRequestFriendList(); });
    }
    showDots();
}

void LayerFriend::showDots() {
    const int tab = mTabs.getSelected();
    setShown(getRoot()->need("Button_myfriend"), "dian", model().hasGiftPush() && tab != kMyFriends);
    setShown(getRoot()->need("Button_request"), "dian", model().hasRequestPush() && tab != kRequests);
}

void LayerFriend::updateSelf(void* param) {
    const int event = eventOf(param).id;
    if (const char* success = successOf(event)) CustomTips::show(success);
    switch (event) {
        case kFriendsListed:
            if (std::exchange(mAwaitsFirstList, false))
                GuideManager::getInstance()->startGuide(kFriendsGuide);
            updateMyFriend();
            if (std::ranges::count(model().getFriends(), mShownPlayer, &FRIEND_INFO::id) == 0)
                setShown(getRoot(), "playChoose", false);
            return;
        case kFriendDeleted:
            setShown(getRoot(), "playChoose", false);
            [[fallthrough]];
        case kFriendGiven:
        case kFriendTaken:
        case kFriendsAllGiven:
        case kFriendsAllTaken:
            return updateMyFriend();
        case kFriendsRecommended:
            return showCandidates(FriendModel::kRecommended);
        case kFriendsFound:
            return showCandidates(FriendModel::kSearchResults);
        case kFriendAsked:
            return updateAddFriend();
        case kFriendAnswered:
            return updateApplyFriend();
        case kFriendRequestsListed:
        case kFriendsAllAnswered:
            updateApplyFriend();
            return mRequestList->jumpToTop();
        case kFriendNewsCame:
            return showDots();
    }
}

// --- My friends

void LayerFriend::updateMyFriend() {
    Widget* page = getRoot()->need("myFriend");
    setText(page, "Label_number_1", format("%d/%d", model().getGiftPower(), model().getMaxPower()));
    setShown(page, "Lab_Empty", model().getFriends().empty());
    mFriendList->setCount(model().getFriends().size());
}

void LayerFriend::fillFriend(Widget* row, const FRIEND_INFO& info) {
    // Dimmed buttons still answer, to say why.
    row->need("Button_give")->setBright(info.sendTyp);
    row->need("Button_get")->setBright(info.getTyp);
    bindButton(row->need("Button_di"), [this, info] { showPlayer(info); });
    bindButton(row->need("Button_give"), ofToday([id = info.id] {
                   if (!isOpen(id, &FRIEND_INFO::sendTyp)) return CustomTips::show("一天只能赠送一次体力");
                   controller().onSendPower(id);
               }));
    bindButton(row->need("Button_get"), ofToday([id = info.id] {
                   if (!isOpen(id, &FRIEND_INFO::getTyp)) return CustomTips::show(kNothingToTake);
                   controller().onGetPower(id);
               }));
}

void LayerFriend::showPlayer(const FriendCard& player) {
    constexpr float kNameWidth = 230;
    mShownPlayer = player.id;
    Widget* popup = getRoot()->need("Image_player");
    showHead(popup, player, kNameWidth);
    bindButton(popup->need("Button_delete"), [this, id = player.id] {
        CustomPop::confirm(this, "确定删除该好友吗？", [id] { controller().onDeleteFriend(id); });
    });
    bindButton(popup->need("Button_message"), [this, player] {
        setShown(getRoot(), "playChoose", false);
        Screens::showChatWith(player.id, player.nickname);
    });
    setShown(getRoot(), "playChoose", true);
    ActionCreator::runCommDlgAction(popup, nullptr);
}

// --- Adding friends

void LayerFriend::showCandidates(FriendModel::AddSource source) {
    model().setAddSource(source);
    Widget* page = getRoot()->need("addFirend");
    const bool searched = source == FriendModel::kSearchResults;
    const bool foundNobody = searched && model().getCandidates(source).empty();
    setShown(page, "Button_back", searched);
    setShown(page, "Button_change", !searched);
    setShown(page, "Image_tips", foundNobody);
    if (foundNobody) ActionCreator::runCommDlgAction(page->need("Image_tips"), nullptr);
    setText(page, "Label_number_2", format("%zu/%d", model().getFriends().size(), model().getMaxFriends()));
    updateAddFriend();
    mAddList->jumpToTop();
}

void LayerFriend::updateAddFriend() {
    mAddList->setCount(model().getCandidates(model().getAddSource()).size());
}

void LayerFriend::search() {
    if (mInput->getString().empty()) return CustomTips::show("请输入好友名字");
    controller().onSearchFriend(mInput->getString());
}

// --- Requests

void LayerFriend::updateApplyFriend() {
    setShown(getRoot()->need("questFriend"), "Lab_Empty", model().getRequests().empty());
    mRequestList->setCount(model().getRequests().size());
}
