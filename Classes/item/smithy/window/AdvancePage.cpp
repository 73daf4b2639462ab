#include "item/smithy/window/AdvancePage.h"

#include <algorithm>

#include "Utils/ResourceUtils.h"
#include "Utils/SoundUtils.h"
#include "core/MainModel.h"
#include "engine/scene/Actions.h"
#include "hero/HeroModel.h"
#include "item/smithy/window/EquipLooks.h"
#include "item/smithy/window/LayerAdvanced.h"
#include "item/smithy/window/LayerSmithy.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

constexpr Rgb kTooFew{217, 46, 46};
/// The armature has a movement for each count of materials up to this one.
constexpr int kMostAnimated = 3;

}  // namespace

void AdvancePage::initUIJJ(Widget* panel) {
    mPanel = panel;
    bindButton(panel->need("Btn_JJ"), [this] { advance(); });
    // It takes turns with the strengthening of the same piece, which is something else.
    setDeliberate({panel->need("Btn_JJ")}, [this] { return Offer(0, -getTemplateId()); });
}

void AdvancePage::redraw() {
    SmithyModel::getInstance()->getJJParam(mSmithy.getItemId(), mParam = {});
    showAdvance(mPanel, mParam);
    showEquipName(mPanel, "Lab_Equ_Name", mParam.name, mParam.quality);
    showEquipName(mPanel, "Lab_Equ_Dst_Name", mParam.name, mParam.newQuality);
    showPrice();
    setUsable(mPanel->need("Btn_JJ"), !mParam.isMax);
    mPanel->need("Btn_JJ")->setEnabled(true);

    const bool forPoints = isHorseOrBook(mSmithy.getPart());
    setShown(mPanel, "Pnl_JJ_Cost_HorseBook", forPoints);
    if (forPoints) showPoints();
    Widget* materials = mPanel->need("Pnl_JJ_Cost_Normal");
    materials->setVisible(!forPoints);
    showMaterials(materials, mParam.materials);
    materials->setOpacity(0);
    materials->runAction(fadeIn(0.3f));
}

void AdvancePage::showPrice() {
    const bool highEnough = HeroModel::getInstance()->getMainHeroLevel() >= mParam.needLevel;
    setText(mPanel, "Lab_Lv", format("需主角等级%d", mParam.needLevel));
    setShown(mPanel, "Lab_Lv", !highEnough);
    setShown(mPanel, "Img_Coin", highEnough);
    auto* cost = mPanel->need<Text>("Lab_Cost");
    cost->setVisible(highEnough);
    cost->setString(std::to_string(mParam.cost));
    cost->setTextColor(MainModel::getInstance()->getMainParam().coin < mParam.cost ? kTooFew : kEnough);
}

void AdvancePage::showPoints() {
    const bool book = mSmithy.getPart() == EQUIP_BOOK;
    const tagMainParam& player = MainModel::getInstance()->getMainParam();
    const int held = std::max(0, book ? player.score : player.trials);
    const int needed = book ? mParam.needScore : mParam.needTrials;
    setPicture(mPanel, "Img_Score_Icon",
               ResourceUtils::getIconGlobalPath(book ? "img_icon_rongyu.png" : "img_shilianjifen_icon.png"));
    auto* score = mPanel->need<Text>("Lab_Score");
    score->setString(format("%d/%d", held, needed));
    score->setTextColor(held >= needed ? Rgb{84, 221, 81} : kTooFew);
    setShown(mPanel, "Lab_Tips_Arena", book);
    setShown(mPanel, "Lab_Tips_Trail", !book);
}

void AdvancePage::advance() {
    switch (mSmithy.getController().handleJJ(mSmithy.getItemId(), 0)) {
        case 0:
            SoundUtils::playSoundEffect("yangcheng_1");
            break;
        case -1:
            CustomTips::show("装备不存在");
            break;
        case -2:
            CustomTips::show("此装备不能进阶");
            break;
        case -3:
            Screens::buyMore(COMMON_BUY_COIN);
            break;
        case -4:
            offerGold("材料不足");
            break;
        case -5:
            CustomTips::show("等级不足");
            break;
        case -6:
            offerGold("积分不足");
            break;
    }
}

void AdvancePage::offerGold(const char* otherwise) {
    for (auto [templateId, material] : mParam.materials)
        if (material.held < material.needed &&
            !SmithyModel::getInstance()->isBarrierPassedWithTemplateId(templateId))
            return CustomTips::show(otherwise);
    auto* popup = LayerAdvanced::create(mParam, [this, itemId = mParam.equipId](int gold) {
        mSmithy.getController().handleJJ(itemId, gold);
    });
    if (popup) popup->show(&mSmithy, LayerSmithy::kPopupZ);
}

void AdvancePage::playJJAnimation() {
    Widget* materials = mPanel->need("Pnl_JJ_Cost_Normal");
    const int count = static_cast<int>(materials->getChildren().size());
    if (count < 1 || count > kMostAnimated) return mSmithy.updateOpPanel();

    mPanel->need("Btn_JJ")->setEnabled(false);
    playOver("tag_JJ_Equ_Icon_1", "AniJinjie", format("Ani_JJ_%d", count),
             [this] { mSmithy.updateOpPanel(); });
    materials->runAction(together({scaleTo(0.3f, 1.5f), fadeOut(0.3f)}));
    floatUp(Picture::create("Image/UIEquip/icon/img_jinjiechenggong.png"), {305, 380},
            [this, attrs = mParam.attrs] { floatGain(attrs, 1); });
}
