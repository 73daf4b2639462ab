#include "social/guild/hall/MyGroupPlayerInfoLayer.h"

#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "social/guild/GuildLooks.h"
#include "social/guild/GuildRules.h"
#include "social/guild/MyGroupController.h"
#include "social/guild/MyGroupModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/text/PlainText.h"

namespace {

constexpr int kHeroPanels = 5;

MyGroupController& controller() {
    return *MyGroupController::getInstance();
}

UIToolHeader* createLineUpIcon(matrixData hero) {
    const int templateId = hero.id / 100;
    if (hero.stars < 0 || hero.stars > 99 ||
        !DataManager::getInstance()->searchStarUpById(templateId, hero.stars))
        return nullptr;
    auto* icon = UIToolHeader::create(ResourceUtils::getSmallIconPath(templateId), UIToolHeader::kNoTool);
    icon->setStarsNum(hero.stars, kStarsInsideBottom);
    icon->setQuaCornerIcon(hero.id, false);
    return icon;
}

void promote(int uid) {
    const std::vector<PlayerInfo>& members = MyGroupModel::getInstance()->getAllPlayerInfo();
    if (std::ranges::count(members, kPostVice, &PlayerInfo::position) >= guild::kMostVices)
        return CustomTips::show("帮派只能有2个副帮主");
    controller().sendAppointMsg(uid);
}

void tellAndReload(const std::string& text) {
    CustomPop::show(text, [](CustomPop*, CustomRetType) { controller().sendGetGroupMainMsg(); });
}

}  // namespace

bool MyGroupPlayerInfoLayer::init(int uid) {
    const PlayerInfo* member = MyGroupModel::getInstance()->getPlayerInfoByUid(uid);
    if (!member || !initPopup("Image/UIGang/UIGang_information.ExportJson", "Img_Information", "Btn_Close"))
        return false;
    mId = uid;
    mPost = member->position;
    mMyPost = MyGroupModel::getInstance()->getMyPost();
    initTextUI(*member);
    initToolUI(*member);
    intAutyUI(uid);
    MyGroupModel::getInstance()->addObserver(this);
    return true;
}

void MyGroupPlayerInfoLayer::initTextUI(const PlayerInfo& member) {
    engine::Widget* root = getRoot();
    guild::putHead(root, member.petResId, member.level);
    setPlainText(root, "Lab_PlayerName", member.nickname, 240);
    guild::showVipBadge(root, member.viplevel);
    setText(root, "Lab_Job", MyGroupModel::getPostPowerName(member.position));
    setText(root, "Lab_Power", member.totalAtk);
    setText(root, "Lab_Contribution", member.giftTotal);
    guild::showPresence(root, "Lab_Login", member.id);
}

void MyGroupPlayerInfoLayer::initToolUI(const PlayerInfo& member) {
    std::vector<matrixData> heroes = member.matrixIds;
    std::erase_if(heroes, [](matrixData cell) { return cell.id < 0; });
    for (int i = 0; i < kHeroPanels; ++i)
        putIcon(getRoot()->need(format("Hero_Panel_%d", i)),
                i < std::ssize(heroes) ? createLineUpIcon(heroes[i]) : UIToolHeader::create());
}

void MyGroupPlayerInfoLayer::intAutyUI(int uid) {
    engine::Widget* root = getRoot();
    const bool appoints = guild::mayAppoint(mMyPost, mPost), expels = guild::mayExpel(mMyPost, mPost);
    setShown(root, "Btn_Promote", appoints && mPost == kPostMember);
    setShown(root, "Btn_Reduce", appoints && mPost == kPostVice);
    setShown(root, "Btn_zhuanrang", appoints);
    setShown(root, "Btn_Out", expels);
    setShown(root, "Btn_Form", !expels);

    const auto expel = [uid] { controller().sendExpelMsg(uid); };
    const auto abdicate = [uid] { controller().sendAbdicateMsg(uid); };
    bindButtons(root,
                {{"Btn_Form", [this] { dispose(); }},
                 {"Btn_Promote", [uid] { promote(uid); }},
                 {"Btn_Reduce", [uid] { controller().sendAppointMsg(uid); }},
                 {"Btn_Out", [this, expel] { CustomPop::confirm(this, "确认将该成员逐出帮派吗？", expel); }},
                 {"Btn_zhuanrang",
                  [this, abdicate] { CustomPop::confirm(this, "确定将帮主职务转让么？", abdicate); }}});
}

bool MyGroupPlayerInfoLayer::isUpToDate() const {
    const MyGroupModel* model = MyGroupModel::getInstance();
    const PlayerInfo* member = model->getPlayerInfoByUid(mId);
    return member && member->position == mPost && model->getMyPost() == mMyPost;
}

void MyGroupPlayerInfoLayer::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case kGuildExpel:
            CustomTips::show("已将该成员逐出帮派");
            controller().sendGetGroupMainMsg();
            break;
        case kGuildAppoint:
            tellAndReload(mPost == kPostVice ? "降低职位成功" : "提升职位成功");
            break;
        case kGuildAbdicate:
            tellAndReload("转让帮派成功");
            break;
        case kGuildMain:
            // Its buttons may have done their work without an answer: appointing once more would take it back.
            if (isUpToDate()) return;
            break;
        default:
            return;
    }
    dispose();
}
