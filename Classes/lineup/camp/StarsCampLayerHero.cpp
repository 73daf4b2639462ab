/*
 * Shows the selected hero's stone, its four values and the bonuses, all read from StarsCampModel.
 * Entering the popup and a kListRead event both lead to showHero(), which refills the parts as a
 * whole. Nothing is kept here between two showings, so the popup follows the model whenever it is
 * refilled. The buttons push the stone scene on top, which leaves this popup alive beneath it.
 */
#include "lineup/camp/StarsCampLayerHero.h"

#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "lineup/camp/CampWidgets.h"
#include "lineup/camp/StarsCampStoneScene.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/text/SuperRichText.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10057;
// The first step of each bonus, among the hero's rows of "STONE_BUFF.d".
constexpr int kCollectBuff = 1000, kFirstStarBuff = 2003, kFirstQualityBuff = 3010, kFirstJewelBuff = 4004;
constexpr Rgb kEarned{232, 222, 181}, kEarnedOutline{125, 63, 28};

// Fetched anew at each use; a reference kept across a new list might no longer match the model.
const One_Hero_Attribute& selected() {
    return StarsCampModel::getInstance()->getSelectedHero();
}

/// What the earned bonus gives, or else what the first step would.
std::string describeBuff(int earnedId, int firstStep) {
    // An id of 0 means not earned. Then the hero's own row for the first step is looked up, for
    // instance from 2003 for the stars; any other id is used as it is. An id without a row gives
    // an empty text.
    const int id = earnedId != 0 ? earnedId : rowOfHero(selected().templateId, firstStep);
    const RowData* row = DataManager::getInstance()->searchHeroStoneById(id);
    return row ? row->getStringData("des") : "";
}

void showBuff(Text* label, const std::string& text, bool isEarned) {
    label->setString(text);
    label->setTextColor(isEarned ? kEarned : kCampGrey);
    // The outline is set to 0 for an unearned bonus, since the label is used again and may still
    // have one.
    label->setOutline(kEarnedOutline, isEarned ? 2 : 0);
}

}  // namespace

bool StarsCampLayerHero::init() {
    if (!initPopup("Image/UIAstrolabe2/UIAstrolabe2_4.ExportJson", "Image_Jewel_set", "Button_Close"))
        return false;
    // Pushing keeps the present scene, so closing the stone screen leads back to this popup;
    // replacing the scene would destroy it.
    const auto openStones = [] { Director::getInstance().pushScene(StarsCampStoneScene::create()); };
    bindButtons(getRoot(), {{"Button_Buy", openStones}, {"Button_Change", openStones}});
    StarsCampModel::getInstance()->addObserver(this);
    return true;
}

void StarsCampLayerHero::onEnter() {
    // Filled here and not in init(), because entering happens again on each return while init()
    // runs once.
    showHero();
    GuideManager::getInstance()->startGuideNextFrame(kGuideInterface);
}

void StarsCampLayerHero::updateSelf(void* param) {
    if (eventOf(param).id == StarsCampModel::kListRead) showHero();
}

void StarsCampLayerHero::showHero() {
    // Until the list has been read there is no selected hero; the kListRead event then calls this
    // again.
    if (!StarsCampModel::getInstance()->isLoaded()) return;
    updateUI();
    updateFourAttrubite();
    updateCollect();
}

void StarsCampLayerHero::updateUI() {
    Widget* root = getRoot();
    const int templateId = selected().templateId;
    // Null when the player lacks the hero. The icon is then grey, without stars or quality, and
    // the name comes from the character table.
    const HeroParam* owned = HeroModel::getInstance()->searchHeroByTemplateId(templateId);
    UIToolHeader* icon =
        putIcon(root->need("Panel_Hero"),
                UIToolHeader::create(ResourceUtils::getSmallIconPath(templateId), UIToolHeader::kNoTool));
    if (icon && owned) {
        icon->setStarsNum(owned->stars, kStarsInsideBottom);
        icon->setQuaCornerIcon(templateId, owned->advLvl, false);
    } else if (icon) {
        icon->setGray(true);
    }
    setText(root, "Label_Name", owned ? owned->getName() : getTemplateName(templateId));
    showStoneName(root, "Label_Jewel", selected(), "未镶嵌星石");
    // Exactly one of the two buttons is visible: buying while the hero has no stones of his own,
    // changing from the first one on. Both open the same screen.
    setShown(root, "Button_Buy", selected().ownedStones.empty());
    setShown(root, "Button_Change", !selected().ownedStones.empty());
}

void StarsCampLayerHero::updateFourAttrubite() {
    Widget* root = getRoot();
    putCampTitle(root->need("Image_Plus"), StarsCampModel::getInstance()->getSelectedCamp().type, {114, 16})
        ->setScale(0.7f);

    const bool inlaid = selected().hasStone();
    // The numbers are written first; without a stone the loop replaces them with "无", so this
    // order matters.
    showStoneNumbers(root, "Label_Power_", selected().stone);
    for (int row = 1; row <= 4; ++row) {
        Text* number = root->need<Text>(format("Label_Power_%d", row));
        if (!inlaid) number->setString("无");
        number->setTextColor(inlaid ? Rgb{84, 221, 81} : kCampGrey);
        Text* bonus = root->need<Text>(format("Label_Additional_%d", row));
        // The rate is a fraction shown in whole percent, with the rest cut off: 0.255 gives
        // "+25%".
        bonus->setString(format("+%d%%", static_cast<int>(selected().bonusRate * 100)));
        bonus->setVisible(inlaid);
    }
}

void StarsCampLayerHero::updateCollect() {
    Widget* root = getRoot();
    const One_Hero_Attribute& hero = selected();
    // Passing 0 describes the first step whether or not it is earned; the hero's id decides the
    // colour alone.
    showBuff(root->need<Text>("Label_Collect_1"), describeBuff(0, kCollectBuff), hero.collectBuffId != 0);
    showBuff(root->need<Text>("Label_Star"), describeBuff(hero.starBuffId, kFirstStarBuff),
             hero.starBuffId != 0);
    showBuff(root->need<Text>("Label_Jewel_1"), describeBuff(hero.jewelBuffId, kFirstJewelBuff),
             hero.jewelBuffId != 0);

    // The quality is named in its own colour.
    SuperRichText* quality = SuperRichText::create();
    quality->setString(describeBuff(hero.qualityBuffId, kFirstQualityBuff), 22,
                       hero.qualityBuffId != 0 ? kEarned : kCampGrey);
    // The text is made anew each time, so an unearned one has no former outline to take off.
    if (hero.qualityBuffId != 0) quality->setStroke(kEarnedOutline, 2);
    Widget* holder = root->need("Image_Quality");
    // The previous text must go first, or a refill would lay the new one over it.
    holder->removeAllChildren();
    quality->setPosition(holder->getContentSize().width, holder->getContentSize().height / 2);
    holder->addChild(quality);
}
