/*
 * Plays one treasure map: the player taps a neighbouring cell, a request goes out, and the board
 * is drawn again from the state in LoveModel. A tap must pass the checks in onCell; the reply
 * reaches updateSelf, onMoved shows what the cell held, and playResult decides whether the game is
 * over. The result panel then leads to the prizes, the goodwill gained and a level-up. Board,
 * steps and gains live in the model, while the layer keeps the flags for a move under way, a
 * finished game and leaving.
 */
#include "affection/treasure/LoveTreasureLayer.h"

#include "Utils/ResourceUtils.h"
#include "affection/LoveController.h"
#include "affection/LoveModel.h"
#include "affection/LoveRules.h"
#include "affection/LoveWidgets.h"
#include "battle/FightController.h"
#include "battle/stage/LayerFightBack.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Typewriter.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

using Cell = PLAY_MAP_NODE_INFO;

constexpr char kCellButton[] = "LatticeItemInfo";
constexpr char kCovered[] = "img_gezi1.png";
constexpr char kOpen[] = "img_gezi2.png";

LoveModel::Treasure& treasure() {
    return LoveModel::getInstance()->getTreasure();
}

LoveModel::Unshown& unshown() {
    return LoveModel::getInstance()->getUnshown();
}

struct CellIcon {
    std::string path;
    float scale;
};

// An event without a picture of its own, and a treasure whose icon isn't known, fall through to
// the plain open ground.
CellIcon getCellIcon(int event, int mapId) {
    auto icon = [](const char* file, float scale = 1) {
        return CellIcon{ResourceUtils::getIconGlobalPath(file), scale};
    };
    switch (event) {
        case Cell::kHero:
            return icon(MainModel::getInstance()->getMainParam().sex ? "img_gezi_nvnzhujue.png"
                                                                     : "img_gezi_nanzhujue.png",
                        0.9f);
        case Cell::kBattle:
            return icon("img_gezi_zhandou.png");
        case Cell::kBox:
            return icon("btn_baoxiang_1.png", 0.2f);
        case Cell::kExtraSteps:
            return icon("img_bushujia2.png");
        case Cell::kTrap:
            return icon("img_gezi_xianjing.png");
        case Cell::kObstacle:
            return icon("img_gezi_shidui.png");
        case Cell::kTreasure:
            if (std::string path = love::getTreasureIconPath(mapId); !path.empty()) return {path, 0.75f};
    }
    return icon(kOpen);
}

}  // namespace

bool LoveTreasureLayer::init(int mapId, int petId) {
    if (!Layer::init()) return false;
    mMapId = mapId;
    mPetId = petId;
    // The model outlives this layer, so gains left in its queues from earlier would otherwise
    // float up here.
    unshown().giftGoodwillGains.clear();
    unshown().stepChanges.clear();
    if (const RowData* map = DataManager::getInstance()->searchLoveTreasureByid(mapId))
        addChild(LayerFightBack::create(map->getIntData("resID"), nullptr));
    mRoot = loadLayout(this, "Image/UIqingyuan/UIMap.ExportJson");
    LayerCommHeadInfo::addTo(
        this, HEAD_INFO_AFFECTION, [this] { askToLeave(); }, 1);
    bindButtons(mRoot, {
                           {"Btn_Help", love::showRules},
                           {"Panel_result", [this] { showplayReward(); }},
                           {"duibai", [this] { closeDuiBai(); }},
                           {"Btn_next", [this] { closeDuiBai(); }},
                       });
    mSpeaker = {mRoot->need("hero_img"), SlidingWidget::kLeft};
    mTalkBox = {mRoot->need("Img_duibai"), SlidingWidget::kBelow};
    mRoot->need("Btn_next")
        ->runAction(repeatForever(sequence({moveBy(0.5f, {0, 10}), moveBy(0.5f, {0, -10})})));

    addLattice();
    treasure().mapCells.CalculationAdjacent();
    setLatticeInfo(false);
    setStepCount();

    const SlidingWidget board(mRoot->need("Img_di"), SlidingWidget::kRight);
    const SlidingWidget task(mRoot->need("Pnl_Task"), SlidingWidget::kLeft);
    love::putMapInfo(task.get(), "UITask2", mapId);
    board.waitOutside();
    board.enter([this] { setDuiBai("mapAnswer"); });
    task.waitOutside();
    task.enter();
    LoveModel::getInstance()->addObserver(this);
    return true;
}

void LoveTreasureLayer::updateSelf(void* param) {
    // A move that was sent again is answered twice.
    if (eventOf(param).id == LOVE_EVENT_MAP_EVENT && std::exchange(mAwaitsMove, false)) onMoved();
}

// --- the board

void LoveTreasureLayer::addLattice() {
    std::vector<Widget*> buttons;
    for (int cell = 0; cell < TreasureBoard::kCells; ++cell) {
        // Layout names count from 1, board cells from 0: cell 0 is Img_gezi1. Grounds are pushed
        // in this order, so mCells[cell] is the ground of that cell.
        Widget* ground = mRoot->need(format("Img_gezi%d", cell + 1));
        auto* button = Button::create(ResourceUtils::getIconGlobalPath(kOpen));
        button->setPosition(ground->getContentSize().middle());
        bindButton(button, [this, cell] { onCell(cell); });
        ground->addChild(button, 1, kCellButton);
        mCells.push_back(ground);
        buttons.push_back(button);
    }
    setDeliberate(buttons);
}

void LoveTreasureLayer::setLatticeInfo(bool revealAll) {
    for (int cell = 0; cell < TreasureBoard::kCells; ++cell)
        setLatticeItemByData(cell, revealAll);
}

void LoveTreasureLayer::setLatticeItemByData(int cell, bool revealAll) {
    const Cell* node = treasure().mapCells.findCell(cell);
    // A cell without a node stays covered even when everything is revealed. A covered cell hides
    // its button, and with it the way into onCell.
    const bool open = node && (node->flg != 0 || revealAll);
    setPicture(mRoot, mCells[cell]->getName(), ResourceUtils::getIconGlobalPath(open ? kOpen : kCovered));
    auto* button = mCells[cell]->need<Button>(kCellButton);
    button->setVisible(open);
    if (!open) return;
    const CellIcon icon = getCellIcon(node->event, mMapId);
    button->loadTextureNormal(icon.path);
    button->setScale(icon.scale);
    // Set at each redraw, because the hero moves on and the cell that he left must take taps
    // again.
    button->setTouchEnabled(node->event != Cell::kHero);
}

void LoveTreasureLayer::setStepCount() {
    setText(mRoot, "Step_Count", format("x%d", std::max(treasure().playStep, 0)));
    setText(mRoot, "Box_Count", format("x%d", treasure().mapCells.countBoxes()));
}

// --- a move

void LoveTreasureLayer::onCell(int cell) {
    const TreasureBoard& board = treasure().mapCells;
    const Cell* target = board.findCell(cell);
    if (!target) return;
    // Each check that fails shows its own tip and sends nothing. The distance comes before the
    // obstacle, so a blocked cell two steps off is answered as too far.
    if (mGameOver) return CustomTips::show("游戏已结束,不能移动...");
    if (treasure().playStep < 1) return CustomTips::show("步数不够,不能移动...");
    if (!TreasureBoard::areNeighbours(cell, board.getHeroCell()))
        return CustomTips::show("只能移动至相邻格子...");
    if (target->event == Cell::kObstacle) return CustomTips::show("遇到障碍,请绕路...");
    unshown().stepChanges.clear();  // one left by a repeated reply would hide this move's box or battle
    // Set before the request goes out, so that updateSelf lets the first reply through and drops a
    // repeated one.
    mAwaitsMove = true;
    LoveController::mapEvent(mPetId, mMapId, board.getHeroCell(), cell, target->event);
}

void LoveTreasureLayer::onMoved() {
    LoveModel::Treasure& game = treasure();
    game.mapCells.moveStep(game.eventCoords);
    setLatticeInfo(false);
    setStepCount();

    // One branch is taken per move, in this order. The first two hand playResult on as their
    // callback, so the end of the game isn't announced over the steps or the box.
    if (!unshown().stepChanges.empty()) {
        love::floatGain(this, 3, unshown().stepChanges, love::Gain::Steps, [this] { playResult(); });
    } else if (!game.boxItems.empty()) {
        PopReward::showItems(game.boxItems, this, [this] { playResult(); });
    } else if (game.fightId >= 1) {
        Screens::pushFight(FIGHT_LOVE, game.fightId);
        FightController::getInstance()->sendCommonFightMsg(game.fightId);
        // With steps left the game goes on after the battle. At 0 steps the result is made ready
        // and the whole board uncovered at once.
        if (game.playStep > 0) return;
        playResult();
        setLatticeInfo(true);
    } else {
        playResult();
    }
}

void LoveTreasureLayer::playResult() {
    const bool found = !treasure().rewardItems.empty();
    // Called after moves, but acts once. With 3 steps and no treasure the game goes on; with 3
    // steps and a treasure it is won early; with 0 steps and no treasure it has failed.
    if (mGameOver || (treasure().playStep > 0 && !found)) return;
    mGameOver = true;
    Widget* panel = mRoot->need("Panel_result");
    panel->setVisible(true);
    ActionCreator::runCommContinueAction(panel->need("Img_back"));
    // putMapInfo hides "result", so the stamp is turned on after it. It shrinks from double size,
    // lands at 0.7 s, and then the hero speaks.
    auto* stamp = love::putMapInfo(panel->need("TaskResult"), "UITask2", mMapId)->need<Picture>("result");
    stamp->loadTexture(love::getMapStampPath(found));
    stamp->setVisible(true);
    stamp->setScale(2);
    stamp->runAction(sequence({delay(0.5f), scaleTo(0.2f, 1),
                               call([this, found] { setDuiBai(found ? "findAnswer" : "failAnswer"); })}));
}

void LoveTreasureLayer::showplayReward() {
    setShown(mRoot, "Panel_result", false);
    setLatticeInfo(true);
    if (treasure().rewardItems.empty()) return;
    // Each part starts from the callback of the one before: items, floating goodwill, level-up.
    // When no goodwill is queued, floatGain calls on at once, so a level-up isn't lost.
    PopReward::showItems(treasure().rewardItems, this, [this] {
        love::floatGain(this, 2, unshown().giftGoodwillGains, love::Gain::Goodwill,
                        [this] { love::showLevelUp(this, 4, mPetId); });
    });
}

// --- the hero's words

void LoveTreasureLayer::setDuiBai(const std::string& column) {
    const auto line = love::pickTalk(DataManager::getInstance()->searchLoveTreasureByid(mMapId), column);
    if (!line) return;
    setShown(mRoot, "duibai", true);
    if (const LOVE_HERO_INFO* hero = LoveModel::getInstance()->getHeroByHeroId(mPetId))
        setPicture(mRoot, "hero_love_lv", love::getRelationPath(hero->loveType));
    setText(mRoot, "hero_name", getItemName(mPetId));
    love::showPortrait(mRoot, "hero_img", mPetId);
    // rest() ends a slide that closeDuiBai may have begun and makes him opaque, so the opacity for
    // the fade must be set after it.
    mSpeaker.rest();
    mSpeaker->setOpacity(0);
    mSpeaker->runAction(fadeIn(SlidingWidget::kEnterSeconds));
    auto* words = mRoot->need<Text>("Lab_duibai");
    animationTalkOut(words, "");
    mTalkBox.waitOutside();
    // The line is captured by value, because the box arrives after this function has returned.
    mTalkBox.enter([words, line] { animationTalkOut(words, *line); });
}

void LoveTreasureLayer::closeDuiBai() {
    mSpeaker.leave();
    // The panel is hidden once the box is out. If the hero speaks again before that, waitOutside()
    // in setDuiBai stops this slide, and its callback can't hide the new words.
    mTalkBox.leave([this] { setShown(mRoot, "duibai", false); });
}

// --- leaving

void LoveTreasureLayer::askToLeave() {
    if (!mCanLeave) return;
    if (mGameOver) return leave();
    auto answered = [this](CustomPop*, CustomRetType answer) {
        if (answer == CUSTOM_RET_OK) leave();  // also when the server hangs
    };
    CustomPop::ask(this, "返回后探宝任务将失败，确认要返回么？", answered, CUSTOM_POP_OK_CANCEL);
}

void LoveTreasureLayer::leave() {
    // Lets one call through: a second would pop the scene below as well.
    if (!std::exchange(mCanLeave, false)) return;
    mAwaitsMove = false;
    Director::getInstance().popScene();
    treasure().mapReturned = true;
    LoveController::playMap(mPetId);
}
