#include "social/guild/hall/MyGroupBuildLayer.h"

#include "core/MainModel.h"
#include "social/guild/GuildLooks.h"
#include "social/guild/MyGroupController.h"
#include "social/guild/MyGroupModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"

using namespace engine;

bool MyGroupBuildLayer::init(BuildType kind) {
    const BuildInfo* building = MyGroupModel::getInstance()->getBuildInfoByID(kind);
    if (!building || !initPopup("Image/UIGang/UIGang_Building.ExportJson", "Img_Building")) return false;
    mBuildType = kind;
    bindButton(getRoot()->need("Btn_Close"), [this] { close(); });
    guild::putPicture(getRoot()->need("Pnl_Building"), MyGroupModel::getBuildIconPath(building->resId));
    refreshBuildUIinfo();
    iniJuanXian(kDonateOrdinary, "Img_Ordinary");
    iniJuanXian(kDonateSenior, "Img_Senior");
    iniJuanXian(kDonateSpecial, "Img_Special");
    MyGroupModel::getInstance()->addObserver(this);
    askServerAgain(this, [kind] { MyGroupController::getInstance()->sendGetBuildInfoMsg(kind); });
    return true;
}

void MyGroupBuildLayer::updateSelf(void* param) {
    if (eventOf(param).id != kGuildDonate) return;
    CustomTips::show("捐献成功");
    refreshBuildUIinfo();
}

void MyGroupBuildLayer::iniJuanXian(DonateType kind, const std::string& panel) {
    const DonateLocalDT donation = MyGroupModel::getDonateDataByType(kind);
    Widget* card = getRoot()->need(panel);
    setText(card, "Lab_Donation", donation.name);
    setText(card, "Lab_EXP", format("+%d", donation.addExp));
    setText(card, "Lab_Popularity", format("+%d", donation.prestige));
    setText(card, "Lab_Cost", kind == kDonateOrdinary ? donation.costCoin : donation.costGold);
    bindButton(card->need("Btn_Donate"), [this, kind] { donate(kind); });
    setDeliberate({card->need("Btn_Donate")});
}

void MyGroupBuildLayer::refreshBuildUIinfo() {
    const MyGroupModel* model = MyGroupModel::getInstance();
    const BuildInfo* building = model->getBuildInfoByID(mBuildType);
    if (!building) return;
    Widget* root = getRoot();
    setText(root, "Lab_Name", building->buildingName);
    setText(root, "Lab_Level", format("Lv%d", building->level));
    setText(root, "Lab_Tips", building->next);
    if (building->isAtTopLevel()) {
        setBar(root, "shop_exp_loadbar", 1, 1);
        setText(root, "shop_exp_text", "最高等级");
    } else {
        setBar(root, "shop_exp_loadbar", building->curExp, building->levelExp);
        setText(root, "shop_exp_text", format("%d/%d", building->curExp, building->levelExp));
    }

    const MyGroupData& guild = model->getMyGroupInfo();
    setBar(root, "today_exp_loadbar", guild.curDonate, guild.maxDonate);
    setText(root, "today_exp_text", format("%d/%d", guild.curDonate, guild.maxDonate));

    const MyInfo& mine = model->getMyInfo();
    const int64_t left = int64_t{mine.maxTimes} - mine.curTimes;
    auto* times = root->need<Text>("Lab_Time");
    times->setString(std::to_string(left) + "/" + std::to_string(mine.maxTimes));
    times->setTextColor(left > 0 ? Rgb{255, 255, 255} : Rgb{255, 54, 7});
}

void MyGroupBuildLayer::donate(DonateType kind) {
    mNotDonated = false;
    const DonateLocalDT donation = MyGroupModel::getDonateDataByType(kind);
    const MyInfo& mine = MyGroupModel::getInstance()->getMyInfo();
    const tagMainParam& purse = MainModel::getInstance()->getMainParam();
    if (mine.curTimes >= mine.maxTimes) return CustomTips::show("今日捐献次数不足!");
    if (kind == kDonateOrdinary && donation.costCoin > purse.coin) return CustomTips::show("银币不足!");
    if (kind != kDonateOrdinary && donation.costGold > purse.gold) return CustomTips::show("金币不足!");
    MyGroupController::getInstance()->sendDonateBuildMsg(mBuildType, kind);
}

void MyGroupBuildLayer::close() {
    if (!mNotDonated) MyGroupController::getInstance()->sendGetGroupMainMsg();
    dispose();
}
