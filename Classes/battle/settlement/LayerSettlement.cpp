/*
 * Plays the outcome of a battle as a chain in which the end of one animation starts the next step.
 * A victory runs from countStars through showScore and showGains to the icons, which appear one by
 * one; a defeat plays a single armature. Both end in showTouchContinue, whose tap goes through
 * onLayerTouched to goOn and out of the battle. The steps read the copy of the result in mInfo and
 * hang their nodes on mRoot, measured by mSize. The layer must be a direct child of the SceneFight
 * by the time the gains or the tap are handled.
 */
#include "battle/settlement/LayerSettlement.h"

#include <cstdio>
#include <cstdlib>

#include "Utils/DisplayConstants.h"
#include "Utils/ResourceUtils.h"
#include "Utils/SoundUtils.h"
#include "battle/SceneFight.h"
#include "battle/rules/FightModel.h"
#include "battle/stage/BattleArmature.h"
#include "battle/stage/LayerFighter.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "maincity/LevelUpController.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/icons/UIToolHeader.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/LayerGetCard.h"

using namespace engine;

namespace {

const std::string kFolder = "Image/UIChapter/Settlement/";
constexpr int kRareQuality = 3;  // the "itemQua" from which an item sparkles
constexpr int kSparkles = 3;

// An item that the table lacks gives -1, which lies below kRareQuality, so such an item never
// sparkles.
int getItemNumber(int itemId, const char* column) {
    const RowData* row = DataManager::getInstance()->searchToolById(itemId);
    return row ? row->getIntData(column) : -1;
}

// Near both ends the cast cuts off the fraction: 99.95 reads "99%", where rounding to one digit
// could claim "100.0%" for an unfinished fight. Between them 45.68 reads "45.7%", which fits the
// buffer easily.
std::string formatCompletion(float percent) {
    if (percent > 99.9 || percent < 0.1) return std::to_string(static_cast<int>(percent)) + "%";
    char text[16];
    std::snprintf(text, sizeof text, "%0.1f%%", static_cast<double>(percent));
    return text;
}

// Rises by 36 in 0.9 seconds, then by 12 more while fading for 0.3, and takes its node away: 48
// upwards in 1.2 seconds.
Action* floatAway() {
    return sequence({moveBy(0.9f, {0, 36}), together({moveBy(0.3f, {0, 12}), fadeOut(0.3f)}), removeSelf()});
}

// A whole number from 0 to one less than the limit: 10 gives 0 to 9. A limit below 1 would be cut
// to 0 and divide by zero, hence the early answer.
float drawBelow(float limit) {
    return limit < 1 ? 0 : static_cast<float>(lrand48() % static_cast<long>(limit));
}

}  // namespace

bool LayerSettlement::init(const tagSettlementInfo& info) {
    mInfo = info;
    mRoot = Panel::create();
    fitToScreen(mRoot);
    mRoot->setTouchEnabled(true);
    // Read after the panel has been fitted, because the places of the later steps are reckoned
    // from this size.
    mSize = mRoot->getContentSize();
    addChild(mRoot);
    SoundUtils::playSoundEffect(info.win ? "shengli" : "shibai");
    info.win ? countStars() : showDefeat();
    return true;
}

// The cast is unchecked. During init the layer has no parent yet, so this works only in the later
// steps.
SceneFight* LayerSettlement::getScene() const {
    return static_cast<SceneFight*>(getParent());
}

Armature* LayerSettlement::addArmature(const std::string& name, const std::string& movement, int zOrder) {
    Armature* armature = loadBattleArmature(name);
    armature->setPosition(mSize.middle());
    armature->play(movement);
    mRoot->addChild(armature, zOrder, name);
    return armature;
}

Node* LayerSettlement::addPicture(const std::string& path, Vec2 place, int zOrder) {
    auto* picture = Sprite::create(path);
    picture->setPosition(place);
    // The node is named after the file without folder and extension: ".../img_meiqiangdao.png"
    // becomes "img_meiqiangdao". Without a slash rfind gives npos, and adding 1 wraps it to 0, the
    // start of the path.
    const size_t name = path.rfind('/') + 1;
    mRoot->addChild(picture, zOrder, path.substr(name, path.rfind('.') - name));
    return picture;
}

Text* LayerSettlement::addText(const std::string& words, float size, Rgb color, Vec2 place) {
    auto* text = Text::create(words, kCommonFont, size);
    text->setTextColor(color);
    // The place is the lower left corner of the words; callers that want them centred set another
    // anchor afterwards.
    text->setAnchorPoint({0, 0});
    text->setPosition(place);
    mRoot->addChild(text, 3);
    return text;
}

// --- a victory

void LayerSettlement::countStars() {
    Armature* word = addArmature("AniWin_1", "win", 1);
    // The number of stars picks the movement: 2 stars play "AniCountingStars2".
    Armature* stars = addArmature("AniCountingStars", "AniCountingStars" + std::to_string(mInfo.stars), 3);
    stars->onFrameEvent = [](const std::string& event) {
        if (event == "sound") SoundUtils::playSoundEffect("xingxing1");
    };
    // The end of the count leads to showScore, and clearing the handler keeps a later movement
    // event from starting it again. The word goes because "AniWin_2" takes its place, while the
    // stars stay and are handed on.
    stars->onMovement = [this, word, stars](MovementEvent, const std::string&) {
        stars->onMovement = nullptr;
        word->removeFromParent();
        showScore(stars);
    };
}

void LayerSettlement::showScore(Armature* stars) {
    // Builds a new action at each call, since the word and the stars both need one. They travel to
    // the same point in the same time and so stay together.
    auto stepAside = [this] { return easeSineInOut(moveTo(0.3f, {mSize.width - 200, mSize.height - 170})); };
    addArmature("AniWin_2", "win", 2)->runAction(stepAside());
    stars->runAction(sequence({stepAside(), call([] { SoundUtils::playSoundEffect("shengli"); })}));

    Armature* score = addArmature("AniWin_3", "aniwinjifen", 1);
    // It keeps its distance from the lower right corner, as the numbers on it do.
    score->setPosition(mSize.width / 2 - mRoot->getPositionX(), getContentSize().height / 2);
    // The label has to match the second number of showGains: the trial counts a score there
    // instead of experience, and FIGHT_LOVE shows no second number, so its label is emptied.
    if (mInfo.fightType == FIGHT_TRAIL)
        score->getBone("img_jifen.png")->setPicture(ResourceUtils::getIconGlobalPath("img_jifen.png"));
    if (mInfo.fightType == FIGHT_LOVE) score->getBone("img_jifen.png")->setDisplay(nullptr);
    // Both the frame event and the end of the movement can lead here. Whichever comes first clears
    // both handlers, so that the gains are not added twice.
    auto show = [this, score] {
        score->onFrameEvent = nullptr;
        score->onMovement = nullptr;
        showGains();
    };
    score->onFrameEvent = [show](const std::string& event) {
        if (event == "point1") show();
    };
    score->onMovement = [show](MovementEvent, const std::string&) { show(); };  // where the event is missing
}

void LayerSettlement::showGains() {
    constexpr Rgb kSilver{234, 233, 226};
    Text* coin = addText(std::to_string(mInfo.getCoin), 35, kSilver, {mSize.width - 125, 265});
    coin->setName("Lab_Coin");
    coin->setMaxWidth(115);
    if (mInfo.fightType != FIGHT_LOVE) {
        // The trial shows its score here, other fights the experience. FIGHT_LOVE leaves the place
        // empty.
        const int second = mInfo.fightType == FIGHT_TRAIL ? mInfo.getScore : mInfo.getExp;
        Text* gain = addText(std::to_string(second), 35, kSilver, {mSize.width - 250, 265});
        gain->setName("Lab_Exp");
        gain->setMaxWidth(80);
    }
    if (SceneFight::isScoredByDamage(mInfo.fightType)) showCompletion();
    showGlobalExp();

    // Created without a place, because its own width decides where it goes: 200 wide on a panel of
    // 960, its x is 960 - 100 = 860, flush with the right edge.
    Node* heading = addPicture(kFolder + "img_zhandoujiangli.png", {}, 5);
    const Vec2 place{mSize.width - heading->getContentSize().width / 2, 155};
    heading->setPosition(place);
    if (mInfo.fightType == FIGHT_ROB)
        addPicture(kFolder + (mInfo.robbed ? "img_lveduochenggong.png" : "img_meiqiangdao.png"),
                   place + Vec2{0, 65}, 5);
    showItems();
    // Can be asked only after showItems, which fills mIcons. It holds for an empty list and also
    // when no icon could be made.
    if (mIcons.empty()) addPicture(kFolder + "img_wudaojujiangli.png", place + Vec2{-33, -60}, 5);
}

void LayerSettlement::showCompletion() {
    Node* caption = addPicture(kFolder + "img_guanqiawanchengdu.png", {mSize.width - 240, 220}, 5);
    // The share begins where the right half of the caption ends, hence the left anchor. addText
    // puts it at order 3, so it is raised to the caption's 5.
    Text* share = addText(formatCompletion(mInfo.completion), 35, {245, 223, 77},
                          caption->getPosition() + Vec2{caption->getContentSize().width / 2, -2});
    share->setAnchorPoint({0, 0.5f});
    share->setZOrder(5);
}

// Lines the icons up from the right edge: on a panel of 960 they stand at 895, 780, 665. Each is
// inserted at the front, so mIcons runs from left to right and the icons appear in that order.
// They stay hidden until their turn.
void LayerSettlement::showItems() {
    for (auto [itemId, amount] : mInfo.itemList) {
        UIToolHeader* icon = UIToolHeader::create(itemId);
        // The place depends on the number of icons made so far, so an item without an icon leaves
        // no gap.
        if (!icon) continue;
        icon->setToolId(itemId);
        icon->setNumEx(amount);
        icon->setPosition(mSize.width - 65 - 115 * static_cast<float>(mIcons.size()), 65);
        icon->setVisible(false);
        mRoot->addChild(icon, 3, "Item_" + std::to_string(itemId));
        mIcons.insert(mIcons.begin(), icon);
    }
    // Called for an empty list too, since the end of this chain brings the hint to tap.
    runItemAnimation(0);
}

// Shows one icon and calls itself for the next when that one has shrunk to its size, 0.2 seconds
// later. With three icons the call with index 3 ends the chain and lets the player go on.
void LayerSettlement::runItemAnimation(size_t index) {
    if (index >= mIcons.size()) return showTouchContinue();
    UIToolHeader* icon = mIcons[index];
    // A later icon lies above its left neighbour, which it may overlap while it is still enlarged.
    icon->setZOrder(static_cast<int>(index) + 1);
    icon->setScale(1.5f);
    icon->setVisible(true);
    icon->runAction(
        sequence({easeSineIn(scaleTo(0.2f, 1)), call([this, index] { runItemAnimation(index + 1); })}));
    shiningStar(icon);
}

void LayerSettlement::shiningStar(UIToolHeader* icon) {
    if (getItemNumber(icon->getToolId(), "itemQua") < kRareQuality) return;
    for (int number = 0; number < kSparkles; ++number) {
        Armature* sparkle = loadBattleArmature("AniDaojujiangli");
        sparkle->setVisible(false);
        icon->addChild(sparkle, 99);
        // After a movement event the sparkle jumps to another random point within the icon's size.
        sparkle->onMovement = [sparkle, size = icon->getContentSize()](MovementEvent, const std::string&) {
            sparkle->setPosition({drawBelow(size.width), drawBelow(size.height)});
        };
        // The seed is the sparkle's number, so its wait is the same on any icon: none for the
        // first, 0 to 0.9 seconds in tenths for the others.
        srand48(number);
        const float wait = number == 0 ? 0 : drawBelow(10) / 10;
        sparkle->runAction(sequence({delay(wait), show(), call([sparkle] {
                                         sparkle->play("Animation1", Armature::Loop::Forever);
                                     })}));
    }
}

void LayerSettlement::showGlobalExp() {
    // Without experience there is neither a text nor the level-up picture that follows it.
    if (mInfo.getExp < 1) return;
    const LayerFighter* stage = getScene()->getLayerFighter();
    for (auto [cell, feet] : stage->getAllAliveFighterIndex(SIDE_MINE)) {
        // Feet are given within the stage: adding the stage's position leads to the scene,
        // subtracting the root's leads into the root. With the stage at 0, feet at (300, 225) and
        // the root at (60, 0), the text stands at (240, 395).
        const Vec2 place = stage->getPosition() + feet + Vec2{0, 170} - mRoot->getPosition();
        Text* gain = addText("EXP+" + std::to_string(mInfo.getExp), 22, {136, 255, 20}, place);
        gain->setAnchorPoint({0.5f, 0.5f});
        gain->setOutline({9, 34, 127}, 3);
        // The level-up check waits until the text has floated away, so that its picture can rise
        // from the same place.
        gain->runAction(
            sequence({floatAway(), call([this, cell = cell, place] { showGlobalLevelUp(cell, place); })}));
    }
}

void LayerSettlement::showGlobalLevelUp(int cell, Vec2 place) {
    // Relies on HeroModel already holding the values after the gain. With 50 gained, a hero of
    // level 7 who has 30 has just risen, one who has 50 or more has not. Level 1 cannot have been
    // reached by rising, and heroes above the main hero's level are passed over.
    const Fighter* fighter = FightModel::getInstance()->getAliveFighter(SIDE_MINE, cell);
    const HeroModel* heroes = HeroModel::getInstance();
    const HeroParam* hero = fighter ? heroes->searchHeroById(fighter->getHeroID()) : nullptr;
    // Who has less experience than he has just gained has begun a new level with it.
    if (!hero || hero->level < 2 || hero->level > heroes->getMainHeroLevel() || hero->exp >= mInfo.getExp)
        return;
    addPicture(ResourceUtils::getIconGlobalPath("img_shengji2.png"), place, 3)->runAction(floatAway());
}

// --- a defeat

void LayerSettlement::showDefeat() {
    // FIGHT_LOVE plays another armature, on which no buttons are wired up. The four buttons are
    // bones of "AniLost", looked up by name.
    const bool advises = mInfo.fightType != FIGHT_LOVE;
    Armature* defeat = addArmature(advises ? "AniLost" : "AniLost2", "lost", 1);
    if (advises) {
        enableTouch(defeat->getBone("btn_huobanzhaomu_1.png"), Screens::enterTakeCard);
        enableTouch(defeat->getBone("btn_huobanyangcheng_1.png"), Screens::enterAllHero);
        enableTouch(defeat->getBone("btn_zhuangbeiyangcheng_1.png"), Screens::enterAllHero);
        enableTouch(defeat->getBone("btn_zhenxingqianghua_1.png"), Screens::enterFormation);
    }
    // The buttons respond while the armature still plays, but the tap that leads on is offered
    // only after its movement. The tower first adds the reason for the failure.
    defeat->onMovement = [this, defeat](MovementEvent, const std::string&) {
        defeat->onMovement = nullptr;
        if (mInfo.fightType == FIGHT_TOWER) {
            Text* reason = addText(mInfo.failureText, 33, {129, 140, 175}, mSize.middle() + Vec2{0, 24});
            reason->setAnchorPoint({0.5f, 0.5f});
            reason->setOutline({13, 15, 71}, 2);
        }
        showTouchContinue();
    };
}

void LayerSettlement::enableTouch(Bone* bone, void (*enter)()) {
    // The bone is named after its picture, "…_1.png"; pressed it shows "…_2.png".
    auto showPressed = [bone](bool pressed) {
        std::string file = bone->getName();
        // Replaces the last '1', so the name must contain one. It starts from the bone's unchanged
        // name each time, which lets the same code switch the picture back.
        file[file.rfind('1')] = pressed ? '2' : '1';
        bone->setPicture(kFolder + file);
    };
    TouchListener* listener = bone->addTouchListener(TouchListener::create());
    listener->swallows = true;
    listener->onBegan = [bone, showPressed](const Touch& touch) {
        // A bone can be without a display at some moment of the animation. Refusing the touch then
        // leaves it to others.
        if (!bone->getDisplay() || !bone->getDisplay()->containsPoint(touch.position)) return false;
        SoundUtils::playSoundEffect(kClickSound);
        showPressed(true);
        return true;
    };
    listener->onCancelled = [showPressed](const Touch&) { showPressed(false); };
    listener->onEnded = [showPressed, enter](const Touch&) {
        showPressed(false);
        SoundUtils::playSoundMusic("main_1");  // the heroes' screen has none of its own to end the battle's
        // The battle is cleared away first, so that the new screen opens above the root scene.
        Director::getInstance().popToRootScene();
        enter();
    };
}

// --- leading on

void LayerSettlement::showTouchContinue() {
    Node* hint = addPicture(ResourceUtils::getIconGlobalPath("img_dianjipingmu.png"),
                            {mSize.width * (mInfo.win ? 0.25f : 0.75f), 100}, 3);
    ActionCreator::inviteTap(mRoot, hint, [this] { onLayerTouched(); });
}

// Shows the card of the first hero among the items and goes on when it closes; a hero whose card
// cannot be made is skipped. Without a card the way leads straight to goOn.
void LayerSettlement::onLayerTouched() {
    for (auto [itemId, amount] : mInfo.itemList) {
        if (getItemNumber(itemId, "itemTyp") != kItemHero) continue;
        // The card may outlast this layer, hence the weak reference.
        Node* card = LayerGetCard::create(itemId, false, amount, [self = Weak(this)] {
            if (self) self->goOn();
        });
        if (card) return getScene()->addChild(card, stacking::kCelebration);
    }
    goOn();
}

void LayerSettlement::goOn() {
    auto leave = [scene = Weak(getScene())] {
        if (scene) scene->jumpScene();
    };
    // After a defeat the level is not checked at all. When the check answers true, nothing here
    // calls leave: it rests with the controller that was given it, and the screen only hides
    // meanwhile.
    if (mInfo.win && LevelUpController::getInstance()->checkLevelUp(leave))
        mRoot->setVisible(false);
    else
        leave();
}
