/*
 * Fills layouts from the tables and the hero's record, so that the affection screens show heroes,
 * maps and gains alike. The map helpers read single cells through getMapCell, and putMapInfo joins
 * them into one scroll, which it hands back for the caller to finish. Two functions change state
 * besides drawing: floatGain takes one gain a call from the caller's queue, and showLevelUp marks
 * the level as shown in LoveModel's record, so asking twice opens one popup.
 */
#include "affection/LoveWidgets.h"

#include "Utils/ResourceUtils.h"
#include "affection/LoveModel.h"
#include "affection/LoveRules.h"
#include "affection/popups/LoveGoodWillPrize.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "ui/Kit.h"
#include "ui/icons/CardAnchor.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/LayerGameRules.h"

using namespace engine;

namespace love {

namespace {

constexpr int kDifficultyStars = 5;
constexpr int kRewardSlots = 3;

// Gives -1 when the map has no row; getMapDifficulty passes that on, and putMapInfo then lights no
// star.
int getMapCell(int mapId, const char* column) {
    const RowData* row = DataManager::getInstance()->searchLoveTreasureByid(mapId);
    return row ? row->getIntData(column) : -1;
}

}  // namespace

std::string getRelationPath(int loveType) {
    return ResourceUtils::getIconGlobalPath(format("img_haogan2_%d.png", loveType));
}

std::string getMapStampPath(bool found) {
    return ResourceUtils::getIconGlobalPath(found ? "img_tanbao_chenggong.png" : "img_tanbao_shibai.png");
}

void showPortrait(Widget* root, const std::string& name, int petId) {
    const RowData* row = DataManager::getInstance()->searchToolById(petId);
    setPicture(root, name, row ? ResourceUtils::getHeroCompleteCardPath(row->getIntData("resId")) : "");
    root->need(name)->setAnchorPoint(getCardAnchor(petId));
}

void showBonuses(Widget* root, const LOVE_HERO_INFO& hero) {
    constexpr const char* kLabels[kLoveBonuses] = {"Lab_ATKAdd", "Lab_HPAdd", "Lab_DEF1Add", "Lab_DEF2Add"};
    if (const std::string attack = getAttackName(hero.petId); !attack.empty())
        setText(root, "Lab_ATK", attack);
    // One index serves hero.types, kLabels and the bonus numbers of LoveRules, so their orders
    // must agree. A bonus without a row leaves its label as it was.
    for (int bonus = 0; bonus < kLoveBonuses; ++bonus)
        if (const auto value = getBonusValue(bonus, hero.types[bonus]))
            setText(root, kLabels[bonus], formatBonus(bonus, *value));
}

std::string getTreasureIconPath(int mapId) {
    const RowData* item = DataManager::getInstance()->searchToolById(getMapCell(mapId, "treasureId"));
    return item ? ResourceUtils::getSmallIconPath(item->getIntData("resId")) : "";
}

int getMapDifficulty(int mapId) {
    return getMapCell(mapId, "difficult");
}

void showTreasure(Widget* root, int mapId) {
    setText(root, "Lab_Name", getItemName(getMapCell(mapId, "treasureId")));
    setPicture(root, "Img_Item", getTreasureIconPath(mapId));
}

Widget* putMapInfo(Widget* holder, const std::string& name, int mapId) {
    // A second call for the same holder replaces the scroll; without this the two would lie on top
    // of each other.
    if (Node* earlier = holder->getChildByName(name)) earlier->removeFromParent();
    Widget* info = LayoutReader::need("Image/UIqingyuan/UITask2.ExportJson");
    holder->addChild(info, 1, name);
    ActionCreator::runCommDlgAction(info->need("Img_tanbaoling"), nullptr);
    showTreasure(info, mapId);
    // Stars are numbered from 0, so a difficulty of 3 shows stars 0, 1 and 2 and hides 3 and 4.
    for (int star = 0; star < kDifficultyStars; ++star)
        setShown(info, format("Img_Difficult_%d", star), star < getMapDifficulty(mapId));
    const RowData* row = DataManager::getInstance()->searchLoveTreasureByid(mapId);
    const ItemCounts rewards = parseItemCounts(row ? row->getStringData("rewardItem") : "");
    for (int slot = 0; slot < kRewardSlots; ++slot) {
        Widget* place = info->need(format("Pal_Reward_%d", slot));
        // The size is tested first, as rewards[slot] may only be read within the list: with two
        // rewards the third place is hidden without a look at rewards[2].
        place->setVisible(slot < std::ssize(rewards) && putItemIcon(place, rewards[slot]));
    }
    setShown(info, "result", false);
    setShown(info, "Btn_Go", false);
    return info;
}

void floatGain(Node* parent, int zOrder, std::deque<int>& queue, Gain kind, std::function<void()> done) {
    if (queue.empty()) return done ? done() : void();
    const int gain = queue.front();
    queue.pop_front();
    Widget* floater = loadLayout(parent, "Image/UIqingyuan/UIqingyuanAdd.ExportJson");
    floater->setZOrder(zOrder);
    setText(floater, "Lab_value", format("%+d", gain));
    if (kind == Gain::Steps)
        setPicture(floater, "Image_146", ResourceUtils::getIconGlobalPath("img_bushu.png"));
    // This callback is held by an action that runs on the floater, so taking the floater away
    // comes last.
    auto end = [floater, done = std::move(done)] {
        if (done) done();
        floater->removeFromParent();
    };
    floater->need("Img_addlove_0")->runAction(sequence({moveBy(0.5f, {0, 150}), fadeOut(0.2f), call(end)}));
}

bool showLevelUp(Node* parent, int zOrder, int petId) {
    LOVE_HERO_INFO* hero = LoveModel::getInstance()->getHeroByHeroId(petId);
    if (!hero || hero->lastLevel >= hero->level) return false;
    ItemCounts rewards = LoveModel::getInstance()->getLoveItems();
    // The points go into a local copy, so the model's own list doesn't grow. They are counted for
    // the levels just left, hence before lastLevel catches up below.
    addFriendship(rewards, getFriendshipEarned(*hero));
    if (auto* popup = LoveGoodWillPrize::create(*hero, rewards)) parent->addChild(popup, zOrder);
    hero->lastLevel = hero->level;
    return true;
}

void showRules() {
    showPopup(LayerGameRules::create(RULES_AFFECTION));
}

}  // namespace love
