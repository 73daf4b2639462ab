#include "social/guild/hall/MyGroupLayer.h"

#include "core/MainModel.h"
#include "engine/ui/ListView.h"
#include "guide/GuideManager.h"
#include "shop/market/SHOP_TYPE.h"
#include "social/guild/EmblemChooser.h"
#include "social/guild/GuildLooks.h"
#include "social/guild/GuildRules.h"
#include "social/guild/MyGroupController.h"
#include "social/guild/MyGroupModel.h"
#include "social/guild/draw/MyGroupActivity.h"
#include "social/guild/hall/MyGroupBuildLayer.h"
#include "social/guild/hall/MyGroupPlayerInfoLayer.h"
#include "social/guild/hall/MyGroupSetLayer.h"
#include "social/guild/hall/NoticeEditor.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/Badges.h"
#include "ui/popups/LayerGameRules.h"
#include "ui/text/PlainText.h"
#include "ui/text/SimpleRichText.h"

using namespace engine;

namespace {

constexpr int kGuideOfWindow = 10062;
constexpr int kRankingOfGuilds = 4;
constexpr float kRowGap = 10;
constexpr float kEventFont = 20;

MyGroupModel& model() {
    return *MyGroupModel::getInstance();
}

MyGroupController& controller() {
    return *MyGroupController::getInstance();
}

Widget* createDayHeading(const std::string& day) {
    auto* heading = Picture::create("Image/Icon/global/img_di3.png");
    auto* label = Text::create();
    label->setFontSize(kEventFont);
    label->setString(day);
    label->setAnchorPoint({0, 0.5f});
    label->setPosition(50, heading->getContentSize().height / 2);
    heading->addChild(label);
    return heading;
}

Widget* createEventLine(const std::string& day, const DynamicEvent& event, float width) {
    auto* line = SimpleRichText::create();
    line->setVerticalSpace(2);
    line->setContentSize({width, 0});
    line->setString("ecc270::[" + day + " " + event.time + "] |" + event.text, kEventFont, {255, 255, 255});
    return line;
}

}  // namespace

bool MyGroupLayer::init() {
    mRoot = loadLayout(this, "Image/UIGang/UIGang_Main.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_GUILD, Screens::enterCity);
    bindButtons(mRoot, {{"Btn_Quit", [this] { quit(); }},
                        {"Btn_Manage", [] { controller().sendGetApplicantMsg(); }},
                        {"Btn_Help", [] { showPopup(LayerGameRules::create(RULES_GUILD)); }},
                        {"Btn_Shop", [] { Screens::pushShop(SHOP_GROUP); }},
                        {"Btn_Rank", [] { Screens::pushRankTop(kRankingOfGuilds); }},
                        {"Btn_Revise", [] { showPopup(engine::create<NoticeEditor>()); }}});

    Widget* row = LayoutReader::need("Image/UIGang/UIGang_MemberList.ExportJson");
    mMembers = LazyList::createIn(mRoot->need("Pnl_scroll"), {row->getContentSize()}, row,
                                  [this](Widget* thing, int index) { setCellContent(thing, index); });
    for (const char* list : {"ListView_Event", "Pnl_Gang/Panel_Building/Scroll_build",
                             "Pnl_Gang/Panel_ActBuilding/Scroll_build"})
        CustomScrollBar::addTo(mRoot->need("Img_Main")->need<ScrollView>(list));
    mTabs.bind(mRoot,
               {{"Btn_List", "Panel_memberList"},
                {"Btn_Event", "Panel_Event"},
                {"Btn_Building", "Panel_Building"},
                {"Btn_Activity", "Panel_ActBuilding"}},
               [this](int tab) { switchTabsType(tab); });
    mTabs.select(kMembers);
    mMembers->setCount(0);  // the model may still hold the last visit's
    model().addObserver(this);
    return true;
}

void MyGroupLayer::onEnter() {
    askServer(this, [] {
        // Who has left is told so in a box that may still stand here.
        if (MainModel::getInstance()->getMainParam().bangpaiId >= 1) controller().sendGetGroupMainMsg();
    });
}

std::vector<int> MyGroupLayer::getPlace() const {
    const Node* popup = mPopup && mPopup->getParent() ? mPopup.get() : nullptr;
    const auto* building = dynamic_cast<const MyGroupBuildLayer*>(popup);
    return {mTabs.getSelected(), building ? building->getBuilding() : kBuildNone,
            dynamic_cast<const MyGroupActivity*>(popup) != nullptr, getScrolledAway(mMembers)};
}

void MyGroupLayer::goTo(const std::vector<int>& place) {
    mTabs.select(place[0]);
    mAwaitedBuilding = static_cast<BuildType>(place[1]);
    mAwaitsDraw = place[2];
    mAwaitedScroll = place[3];
}

void MyGroupLayer::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case kGuildMain:
            if (MainModel::getInstance()->getMainParam().bangpaiId < 1)
                return scheduleOnce("MyGroupLayer::leave", [](float) { Screens::enterJoinGroup(); });
            updateCommonUI();
            switchTabsType(mTabs.getSelected());
            if (const int points = std::exchange(mAwaitedScroll, 0)) scrollAway(mMembers, points);
            setActivityFlag();
            GuideManager::getInstance()->startGuide(kGuideOfWindow);
            if (const BuildType building = std::exchange(mAwaitedBuilding, kBuildNone))
                controller().sendGetBuildInfoMsg(building);
            if (std::exchange(mAwaitsDraw, false)) openPopup(MyGroupActivity::create);
            break;
        case kGuildChangeEmblem:
            if (mChooser) mChooser->dispose();
            updateHeadIcon();
            break;
        case kGuildSetNotices:
            updateNoticeUI();
            CustomTips::show("修改成功!");
            break;
        case kGuildEvents:
            updateNoticeUI();
            updateEventListUI();
            break;
        case kGuildBuilding:
            openPopup([] { return MyGroupBuildLayer::create(model().getTempBuildType()); });
            break;
        case kGuildDonate:
            setText(mRoot, "Lab_GangLevel", format("Lv.%d", model().getMyGroupInfo().level));
            updateBuildingUI();
            break;
        case kGuildApplicants:
            openPopup(MyGroupSetLayer::create);
            break;
        case kGuildDraw:
        case kGuildRefreshBoxes:
            setActivityFlag();
            break;
        case kGuildLeave:
            doExitFromGroup("你已退出帮派!");
            break;
        case kGuildDisband:
            doExitFromGroup("帮派已解散, 请加入其它帮派!");
            break;
        case kGuildStateChanged:
            onPush();
            break;
    }
}

void MyGroupLayer::onPush() {
    switch (model().getFlagPushMsg()) {
        case kPushPostChanged:
        case kPushLeaderChanged:
        case kPushGuildChanged:
            controller().sendGetGroupMainMsg();
            break;
        case kPushExpelled:
            doExitFromGroup("很遗憾, 你已被逐出帮派!");
            break;
        case kPushDisbanded:
            doExitFromGroup("很遗憾, 你所在的帮派已被解散!");
            break;
    }
}

void MyGroupLayer::doExitFromGroup(const std::string& reason) {
    // Under the shop or the ranking this window waits for its turn.
    scheduleOnce("MyGroupLayer::doExitFromGroup", [reason](float) {
        CustomPop::show(reason, [](CustomPop*, CustomRetType) { Screens::enterJoinGroup(); });
    });
}

void MyGroupLayer::openPopup(const std::function<Node*()>& create) {
    scheduleOnce("MyGroupLayer::openPopup", [this, create](float) {
        if (mPopup && mPopup->getParent()) return;
        Node* popup = create();
        mPopup = popup;
        if (popup) addChild(popup, 1);
    });
}

// --- the header

void MyGroupLayer::updateCommonUI() {
    const MyGroupData& guild = model().getMyGroupInfo();
    const postPower post = model().getMyPost();
    updateHeadIcon();
    guild::showNameAndLevel(mRoot, guild.name, format("Lv.%d", guild.level));
    setText(mRoot, "Lab_GangID", format("(ID:%d)", guild.bId));
    setPlainText(mRoot, "Lab_WangName", guild.leader, 150);
    setText(mRoot, "Lab_Member", format("%d/%d", guild.curNum, guild.maxNum));
    setText(mRoot, "Lab_MyJob", MyGroupModel::getPostPowerName(post));
    setText(mRoot, "Lab_GangRank", guild.orderNum);
    setShown(mRoot, "Lab_Revise", post == kPostLeader);
    setShown(mRoot, "Btn_Manage", guild::mayManage(post));
    showRedDot(mRoot->need("Btn_Manage"), guild::kRedDot, !model().getAllProposerInfo().empty());
}

void MyGroupLayer::updateHeadIcon() {
    Picture* emblem = guild::putEmblem(mRoot->need("Pnl_GangIcon"), model().getMyGroupInfo().resId);
    if (!emblem) return;
    emblem->setName("groupHeadIcon");
    bindButton(emblem, [this] { chooseEmblem(); });
}

void MyGroupLayer::chooseEmblem() {
    if (model().getMyPost() != kPostLeader) return;
    const int current = model().getMyGroupInfo().resId;
    auto* chooser =
        engine::create<EmblemChooser>(current, "Image/Icon/global/img_di7.png", [current](int emblemId) {
            if (emblemId != current) controller().sendModifyHeadIconMsg(emblemId);
            return emblemId == current;
        });
    mChooser = chooser;
    showPopupFor(this, chooser);
}

void MyGroupLayer::quit() {
    if (model().getMyPost() == kPostLeader) return CustomTips::show("帮主不能退出帮派!");
    CustomPop::confirm(
        this, "哥哥确认要离开帮派吗?", [] { controller().sendExitGroupMsg(); }, CUSTOM_POP_OK_CANCEL_CLOSE);
}

// --- the tabs

void MyGroupLayer::switchTabsType(int tab) {
    switch (tab) {
        case kMembers:
            mMembers->setCount(model().getAllPlayerInfo().size());
            break;
        case kEvents:
            controller().sendGetDynamicEventMsg();
            break;
        case kBuildings:
            updateBuildingUI();
            break;
        case kActivities:
            updateActivityUI();
            break;
    }
}

void MyGroupLayer::setCellContent(Widget* row, int index) {
    // A push empties the model's list under the rows.
    const std::vector<PlayerInfo>& members = model().getAllPlayerInfo();
    row->setVisible(index < std::ssize(members));
    if (!row->isVisible()) return;
    const PlayerInfo& member = members[index];
    guild::putHead(row, member.petResId);
    setPlainText(row, "Lab_PlayerName", member.nickname, 150);
    setPicture(row, "Img_VIP", format("Image/UIVip/VipLv/btn_VIP%d.png", member.viplevel));
    setText(row, "Lab_PlayerLevel", member.level);
    setText(row, "Lab_Job", MyGroupModel::getPostPowerName(member.position));
    setText(row, "Lab_Contribution", member.giftTotal);
    guild::showPresence(row, "Lab_LoginTime", member.id);
    bindButton(row->need("Pnl_ManageList"),
               [this, id = member.id] { openPopup([id] { return MyGroupPlayerInfoLayer::create(id); }); });
}

void MyGroupLayer::updateNoticeUI() {
    setPlainParagraph(mRoot, "Lab_Public", model().getGroupDeclaration().remark1);
    setShown(mRoot, "Btn_Revise", guild::mayManage(model().getMyPost()));
}

void MyGroupLayer::updateEventListUI() {
    auto* list = mRoot->need<ListView>("ListView_Event");
    list->removeAllItems();
    for (const EventDate& date : model().getGroupEventDate()) {
        const std::string day = format("%d月%d日", date.month, date.day);
        list->pushBackItem(createDayHeading(day));
        for (const DynamicEvent& event : model().getGroupEventByDate(date))
            list->pushBackItem(createEventLine(day, event, list->getContentSize().width));
    }
    list->jumpToTop();
}

void MyGroupLayer::updateBuildingUI() {
    const std::vector<BuildInfo>& buildings = model().getGroupBuildInfo();
    const auto fill = [&](Widget* row, int index) {
        const BuildInfo& building = buildings[index];
        guild::putPicture(row->need("Pnl_Building"), MyGroupModel::getBuildIconPath(building.resId));
        setText(row, "Lab_Name", building.buildingName);
        setText(row, "Lab_Level", building.isAtTopLevel() ? "最高等级" : format("Lv.%d", building.level));
        setText(row, "Lab_Now", building.current);
        setText(row, "Lab_Next", building.next);
        bindButton(row->need("Btn_Up"), [kind = building.type] { controller().sendGetBuildInfoMsg(kind); });
    };
    fillRows(mRoot->need("Panel_Building")->need<ScrollView>("Scroll_build"),
             LayoutReader::need("Image/UIGang/UIGang_BuildList.ExportJson"), buildings.size(), fill, kRowGap);
}

void MyGroupLayer::updateActivityUI() {
    const std::vector<ActivityBuildInfo>& activities = model().getGroupActivityBuildInfo();
    const auto fill = [&](Widget* row, int index) {
        const ActivityBuildInfo& activity = activities[index];
        guild::putPicture(row->need("Pnl_ActIcon"), MyGroupModel::getBuildIconPath(activity.res));
        setText(row, "Lab_Name", activity.name);
        setText(row, "Lab_Now", activity.tips);
        guild::showPrizes(row, activity.show);
        mEnterButton = row->need("Btn_Enter");
        bindButton(row->need("Btn_Enter"), [this] { openPopup(MyGroupActivity::create); });
    };
    fillRows(mRoot->need("Panel_ActBuilding")->need<ScrollView>("Scroll_build"),
             LayoutReader::need("Image/UIGang/UIGang_ActBuildList.ExportJson"), activities.size(), fill,
             kRowGap);
    setActivityFlag();
}

void MyGroupLayer::setActivityFlag() {
    const bool freeBoxWaits = model().getGroupActivityInfo().actList.empty();
    showRedDot(mRoot->need("Btn_Activity"), guild::kRedDot, freeBoxWaits);
    if (mEnterButton) showRedDot(mEnterButton.get(), guild::kRedDot, freeBoxWaits);
}
