#include "social/guild/list/JoinGroupLayer.h"

#include <charconv>

#include "Utils/ResourceLoader.h"
#include "Utils/StringFormat.h"
#include "core/MainModel.h"
#include "engine/ui/TextBox.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "social/guild/EmblemChooser.h"
#include "social/guild/GuildLooks.h"
#include "social/guild/GuildRules.h"
#include "social/guild/list/GuildDetails.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/Badges.h"
#include "ui/kit/ActionCreator.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

constexpr int kGuideOfList = 10061;
constexpr char kRowName[] = "UIGang_GangList";

void showApplication(Widget* row, bool pending) {
    setShown(row, "Btn_Apply", !pending);
    setShown(row, "Btn_Cancel", pending);
}

bool isApplicationOnItsWay() {
    return isRequestPending(kGuildApply) || isRequestPending(kGuildWithdraw);
}

void announceAcceptance() {
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    if (role.bangpaiId < 1) return;  // thrown out again meanwhile
    const std::string news =
        "帮派" + plainText(role.bangpaiName, guild::kWidestName) + "已经通过了你的加入请求!";
    if (!CustomPop::isSaying(news))
        CustomPop::showUtf8(news, [](CustomPop*, CustomRetType) { Screens::enterMyGroup(); });
}

}  // namespace

bool JoinGroupLayer::init() {
    mRoot = loadLayout(this, "Image/UIGang/UIGang_Join.ExportJson", kHallBackdrop);
    // Within the layout, so that its two dialogs cover the bar.
    LayerCommHeadInfo::addTo(mRoot, HEAD_INFO_GUILD, Screens::enterCity)
        ->setPosition(Vec2{} - mRoot->getPosition());
    bindButtons(mRoot->need("Pnl_List"), {{"Btn_AllList", [this] { askForAll(); }},
                                          {"Btn_ApplyList", [this] { askForPage(kSearchApplied, 1); }},
                                          {"Btn_Left", [this] { askForPage(mKind, mPage - 1); }},
                                          {"Btn_Right", [this] { askForPage(mKind, mPage + 1); }},
                                          {"Button_45", [this] { openDialog("Panel_Found", "Img_Found"); }},
                                          {"Btn_Create", [this] { openFounding(); }}});
    bindButtons(mRoot->need("Img_Create"), {{"Btn_Close", [this] { setShown(mRoot, "Panel_create", false); }},
                                            {"Btn_Modify", [this] { chooseEmblem(); }},
                                            {"Btn_Create", [this] { found(); }}});
    setDeliberate({mRoot->need("Img_Create")->need("Btn_Create")});
    bindButtons(mRoot->need("Img_Found"), {{"Btn_Close", [this] { setShown(mRoot, "Panel_Found", false); }},
                                           {"Btn_Found", [this] { search(); }}});
    setRepeating(mRoot, {"Btn_Left", "Btn_Right"});
    for (const char* arrow : {"Btn_Left", "Btn_Right"})
        setUsable(mRoot->need(arrow), false);
    JoinGroupModel::getInstance()->addObserver(this);
    return true;
}

void JoinGroupLayer::onEnter() {
    askServer(this, [] {
        // He may have been admitted by an answer that never came.
        if (MainModel::getInstance()->getMainParam().bangpaiId >= 1) return announceAcceptance();
        JoinGroupController::getInstance()->getGroupInfo();
    });
}

std::vector<int> JoinGroupLayer::getPlace() const {
    return {mKind, mPage, mGuildId, mRoot->need("Panel_create")->isVisible() ? mEmblem : 0};
}

void JoinGroupLayer::goTo(const std::vector<int>& place) {
    mKind = static_cast<SEARCH_TYPE>(place[0]);
    mPage = place[1];
    mGuildId = place[2];
    if (!place[3]) return;
    openFounding();
    setCreateGroupFlag(place[3]);
}

void JoinGroupLayer::onExit() {
    ResourceLoader::removeUIResource("UIGang");
}

void JoinGroupLayer::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    switch (event.id) {
        case kGuildMain:
            // It brings his applications and the first page. He may have turned to another.
            if (mKind != kSearchAll || mPage > 1) return askForPage(mKind, mPage, mGuildId);
            addGroupList();
            GuideManager::getInstance()->startGuide(kGuideOfList);
            break;
        case kGuildFind:
            addGroupList();
            break;
        case kGuildFound:
            Screens::enterMyGroup();
            break;
        case kGuildApply:
            onApplied(*event.data.as<const bool>());
            break;
        case kGuildWithdraw:
            setApplyCancleNodeState(false);
            break;
        case kGuildStateChanged:
            // Not while the recharge screen lies on top: the box would replace that, and leave this one below.
            scheduleOnce("JoinGroupLayer::accepted", [](float) { announceAcceptance(); });
            break;
    }
}

// --- the list

void JoinGroupLayer::askForAll() {
    mKind = kSearchAll;
    mPage = 1;
    JoinGroupController::getInstance()->getGroupInfo();
}

void JoinGroupLayer::askForPage(SEARCH_TYPE kind, int page, int guildId) {
    mKind = kind;
    mPage = std::max(page, 1);
    mGuildId = guildId;
    JoinGroupController::getInstance()->groupFind(kind, guildId, mPage);
}

void JoinGroupLayer::addGroupList() {
    const JoinGroupModel* model = JoinGroupModel::getInstance();
    const int pages = model->getPageCount();
    if (pages > 0 || mKind == kSearchAll)
        setShown(mRoot, "Img_Tips", pages == 0);
    else
        CustomTips::show(mKind == kSearchById ? "搜索的帮派不存在" : "没有申请任何帮派");

    const int page = pages > 0 ? mPage : 0;
    setText(mRoot, "Lab_Page", format("%d/%d", page, pages));
    setUsable(mRoot->need("Btn_Left"), page > 1);
    setUsable(mRoot->need("Btn_Right"), page < pages);
    for (int i = 0; i < guild::kGuildsPerPage; ++i) {
        const bool taken = pages > 0 && i < std::ssize(model->getGuilds());
        putInto(mRoot->need(format("group%d", i + 1)), taken ? createRow(model->getGuilds()[i]) : nullptr);
    }
}

Widget* JoinGroupLayer::createRow(const GROUP_INFO& guild) {
    Widget* row = LayoutReader::need("Image/UIGang/UIGang_GangList.ExportJson");
    row->setName(kRowName);
    row->setTag(guild.id);
    if (hasMedal(guild.orderNum))
        setPicture(row, "Img_Rank", getMedalPath(guild.orderNum));
    else
        setText(row, "rank", guild.orderNum);
    guild::putEmblem(row->need("Pnl_Flag"), guild.resId);
    setPlainText(row, "Lab_GangName", guild.name, 190);
    setText(row, "Lab_GangLevel", guild.level);
    setText(row, "Lab_Count", format("%d/%d", guild.curNum, guild.maxNum));
    if (guild.isFull()) {
        row->need<Text>("Lab_Count")->setTextColor({255, 55, 40});
        setTextAddStroke(row->need<Text>("Lab_Count"), {90, 7, 7}, 2);
    }
    setText(row, "Lab_JoinLevel", format("%d级", guild.needLvl));
    setText(row, "Lab_Limit", guild.checkFlag ? "（需要审核）" : "（自由加入）");
    showApplication(row, JoinGroupModel::getInstance()->hasAppliedTo(guild.id));
    bindButtons(row, {{"Pnl_GangList", [guild] { showPopup(engine::create<GuildDetails>(guild)); }},
                      {"Btn_Apply", [this, guild] { apply(guild); }},
                      {"Btn_Cancel", [this, guild] { withdraw(guild); }}});
    return row;
}

void JoinGroupLayer::apply(const GROUP_INFO& guild) {
    if (isApplicationOnItsWay()) return;
    const int level = HeroModel::getInstance()->getMainHeroLevel();
    const std::string obstacle = JoinGroupModel::getInstance()->whyNotApply(guild, level);
    if (!obstacle.empty()) return CustomTips::show(obstacle);
    mSelected = guild;
    JoinGroupController::getInstance()->applyJoinGroup(guild.id);
}

void JoinGroupLayer::withdraw(const GROUP_INFO& guild) {
    if (isApplicationOnItsWay()) return;
    mSelected = guild;
    JoinGroupController::getInstance()->cancleApplyGroup(guild.id);
}

void JoinGroupLayer::onApplied(bool waits) {
    if (waits) return setApplyCancleNodeState(true);
    MainModel::getInstance()->setGroupInfo(mSelected.id, mSelected.name);
    Screens::enterMyGroup();
}

void JoinGroupLayer::setApplyCancleNodeState(bool pending) {
    for (int slot = 1; slot <= guild::kGuildsPerPage; ++slot) {
        Widget* row = mRoot->need(format("group%d", slot))->findChild(kRowName);
        if (row && row->getTag() == mSelected.id) showApplication(row, pending);
    }
}

// --- founding and searching

Widget* JoinGroupLayer::openDialog(const std::string& panel, const std::string& board) {
    Widget* dialog = mRoot->need(board);
    setShown(mRoot, panel, true);
    setText(dialog, "TextField_Name", "");
    ActionCreator::runCommDlgAction(dialog, nullptr);
    return dialog;
}

void JoinGroupLayer::openFounding() {
    setText(openDialog("Panel_create", "Img_Create"), "Lab_Price",
            JoinGroupModel::getInstance()->getCostGold());
    setCreateGroupFlag(1);
}

void JoinGroupLayer::chooseEmblem() {
    const auto onChosen = [this](int emblemId) {
        setCreateGroupFlag(emblemId);
        return true;
    };
    showPopupFor(this, engine::create<EmblemChooser>(mEmblem, "Image/Icon/Flag/img_di7.png", onChosen));
}

void JoinGroupLayer::setCreateGroupFlag(int emblemId) {
    mEmblem = emblemId;
    guild::putEmblem(mRoot->need("Pnl_Icon"), emblemId);
}

void JoinGroupLayer::found() {
    const std::string name = mRoot->need("Img_Create")->need<TextBox>("TextField_Name")->getString();
    if (!checkGold(JoinGroupModel::getInstance()->getCostGold())) return;
    if (name.empty()) return CustomTips::show("请输入帮派名称");
    if (StringFormat::getStringLenth(name) > guild::kWidestName)
        return CustomTips::show("名称太长，请重新输入");
    JoinGroupController::getInstance()->createGroup(name, mEmblem);
    setShown(mRoot, "Panel_create", false);
}

void JoinGroupLayer::search() {
    const std::string digits = mRoot->need("Img_Found")->need<TextBox>("TextField_Name")->getString();
    if (digits.empty()) return CustomTips::show("请输入帮派ID");
    if (!StringFormat::machGroupId(digits.c_str())) return CustomTips::show("请输入帮派ID为数字");
    int guildId = 0;
    if (std::from_chars(digits.data(), digits.data() + digits.size(), guildId).ec != std::errc())
        return CustomTips::show("搜索的帮派不存在");
    askForPage(kSearchById, 1, guildId);
    setShown(mRoot, "Panel_Found", false);
}
