#include "social/guild/hall/MyGroupSetLayer.h"

#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/ui/CheckBox.h"
#include "social/guild/GuildLooks.h"
#include "social/guild/GuildRules.h"
#include "social/guild/MyGroupController.h"
#include "social/guild/MyGroupModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/Badges.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

constexpr std::pair<JoinType, const char*> kJoinBoxes[] = {{kJoinByApproval, "CheckBox_175"},
                                                           {kJoinFreely, "CheckBox_175_0"}};

void disband(Node* asker) {
    const postPower post = MyGroupModel::getInstance()->getMyPost();
    if (post == kPostLeader)
        CustomPop::confirm(asker, "帮主三思，确定要解散吗?",
                           [] { MyGroupController::getInstance()->sendDisbandGroupMsg(); });
    else if (post == kPostVice)
        CustomTips::show("只有帮助才能解散帮派");
}

}  // namespace

bool MyGroupSetLayer::init() {
    if (!initPopup("Image/UIGang/UIGang_Set.ExportJson", "Img_Set_0")) return false;
    Widget* root = getRoot();
    DataManager* tables = DataManager::getInstance();
    if (const RowData* gate = tables->searchFunctionLevelById(guild::kGateRow))
        mLowestLevel = gate->getIntData("avlLv");
    mHighestLevel = tables->getSystemNumber(guild::kHighestJoinLevelRow);
    mLimit = MyGroupModel::getInstance()->getJoinLimit();

    setText(root, "Label_186", mLimit.level);
    for (bool up : {true, false})
        bindRepeatButton(root->need(up ? "Button_178" : "Button_178_0"),
                         [this, up] { return setAddOrSubtract(up); });
    for (auto [type, name] : kJoinBoxes)
        root->need<CheckBox>(name)->addEventListener(
            [this, type = type](CheckBox*, bool) { setJoinLimitCheckBox(type); });
    setJoinLimitCheckBox(mLimit.type);
    bindButtons(
        root, {{"Btn_Close", [this] { close(); }},
               {"Button_178_0_1", [this] { MyGroupController::getInstance()->sendSetJoinLimitMsg(mLimit); }},
               {"Button_178_0_1_2", [this] { disband(this); }}});

    Widget* row = LayoutReader::need("Image/UIGang/UIGang_ApprovalList.ExportJson");
    mApplicants = LazyList::createIn(root->need("ListView_memberList"), {row->getContentSize()}, row,
                                     [this](Widget* thing, int index) { fillApplicant(thing, index); });
    mScrollBar = CustomScrollBar::addTo(mApplicants);
    showApplicants();
    mTabs.bind(root, {{"Btn_Set", "Panel_Set"}, {"Btn_Approve", "Panel_Approve"}}, nullptr);
    mTabs.select(kSettings);
    MyGroupModel::getInstance()->addObserver(this);
    askServerAgain(this, [this] {
        if (MainModel::getInstance()->getMainParam().bangpaiId < 1) return;  // it was disbanded
        mNextTab = mTabs.getSelected();  // the guild's window asks for the guild
        MyGroupController::getInstance()->sendGetApplicantMsg();
    });
    return true;
}

void MyGroupSetLayer::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case kGuildMain:
            mTabs.select(std::exchange(mNextTab, kApplicants));
            showApplicants();
            break;
        case kGuildApplicants:
        case kGuildAnswerApplicant:
        case kGuildStateChanged:
            showApplicants();
            break;
        case kGuildSetJoinLimit:
            CustomTips::show("保存设置成功!");
            break;
    }
}

bool MyGroupSetLayer::setAddOrSubtract(bool up) {
    const int bound = up ? mHighestLevel : mLowestLevel;
    const bool canMove = up ? mLimit.level < bound : mLimit.level > bound;
    mLimit.level = canMove ? mLimit.level + (up ? 1 : -1) : bound;
    setText(getRoot(), "Label_186", mLimit.level);
    if (mLimit.level == bound) CustomTips::show(up ? "已达到最大等级" : "已达到最小等级");
    return mLimit.level != bound;
}

void MyGroupSetLayer::setJoinLimitCheckBox(int type) {
    mLimit.type = type;
    for (auto [boxType, name] : kJoinBoxes)
        getRoot()->need<CheckBox>(name)->setSelected(boxType == type);
}

void MyGroupSetLayer::showApplicants() {
    const MyGroupModel* model = MyGroupModel::getInstance();
    const size_t count = model->getAllProposerInfo().size();
    setText(getRoot(), "Label_186_0",
            format("%d/%d", model->getMyGroupInfo().curNum, model->getMyGroupInfo().maxNum));
    showRedDot(getRoot()->need("Btn_Approve"), guild::kRedDot, count > 0);
    setShown(getRoot(), "Lab_Nobody", count == 0);
    mApplicants->setCount(count);
    mScrollBar->setVisible(mApplicants->getInnerContainerSize().height >
                           mApplicants->getContentSize().height);
}

void MyGroupSetLayer::fillApplicant(Widget* row, int index) {
    const std::vector<ProposerInfo>& applicants = MyGroupModel::getInstance()->getAllProposerInfo();
    if (index >= std::ssize(applicants)) return row->setVisible(false);
    const ProposerInfo& applicant = applicants[index];
    guild::putHead(row, applicant.petResId, applicant.level);
    setPlainText(row, "Lab_Name", applicant.nickname, 160);
    guild::showVipBadge(row, applicant.viplevel);
    setText(row, "Lab_Power", applicant.totalAtk);
    bindButtons(row, {{"Btn_Refuse", [this, id = applicant.id] { answer(id, false); }},
                      {"Btn_Accept", [this, id = applicant.id] { answer(id, true); }}});
    setDeliberate({row->need("Btn_Refuse")});  // the next one moves up
}

void MyGroupSetLayer::answer(int applicantId, bool allow) {
    mUnchanged = false;
    MyGroupController::getInstance()->sendCheckJoinMsg(applicantId, allow);
}

void MyGroupSetLayer::close() {
    dispose();
    if (!mUnchanged) MyGroupController::getInstance()->sendGetGroupMainMsg();
}
