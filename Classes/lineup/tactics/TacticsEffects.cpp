/*
 * Plays the effects for a fed row and for an activated or refined tactics. Figures and words ride
 * on short-lived holders that rise over the panel and remove themselves, while flashes are
 * armatures played once. The caller's callback is handed down to one of these animations, which
 * runs it at its end.
 */
#include "lineup/tactics/TacticsEffects.h"

#include "Utils/DisplayConstants.h"
#include "Utils/ResourceUtils.h"
#include "engine/scene/Actions.h"
#include "lineup/tactics/TacticsRules.h"
#include "ui/Kit.h"
#include "ui/kit/Armatures.h"

using namespace engine;

namespace {

using Done = std::function<void()>;

constexpr float kMiddle = 235;  // of the upper panel
constexpr int kAbove = 99;
// Covers the label's swelling and shrinking, 0.2 seconds each, so that the first line appears when
// the label is back to its own size.
constexpr float kSwellSeconds = 0.4f;
constexpr float kLineInterval = 0.24f;

void playOnce(Node* parent, const char* name, const char* movement, Done done) {
    playArmatureOnce(parent, name, movement, std::move(done))->setZOrder(kAbove);
}

/// An empty holder that appears after `wait`, swells, rises and fades.
Node* addRisingHolder(
    Node* panel, float width, float y, float wait, float settleSeconds, Done done = [] {}) {
    Panel* holder = Panel::create();
    holder->setContentSize({width, 50});
    holder->setAnchorPoint({0.5f, 0.5f});
    holder->setPosition(kMiddle, y);
    holder->setVisible(false);
    panel->addChild(holder, kAbove);
    // The four moves add up to a rise of 150: 21 while swelling, 5 while settling, 102 at full
    // size and 22 while fading. The holder is removed before `done` runs, so `done` must not count
    // on it.
    holder->runAction(sequence(
        {delay(wait), show(), easeSineOut(together({scaleTo(0.2f, 1.5f), moveBy(0.2f, {0, 21})})),
         easeSineIn(together({scaleTo(0.2f, 1), moveBy(settleSeconds, {0, 5})})), moveBy(0.8f, {0, 102}),
         together({fadeOut(0.2f), moveBy(0.2f, {0, 22})}), removeSelf(), call(std::move(done))}));
    return holder;
}

Text* addWords(Node* holder, const std::string& words, float size, Rgb color, Rgb outline) {
    Text* text = Text::create(words, kCommonFont, size);
    text->setTextColor(color);
    text->setOutline(outline, 1);
    holder->addChild(text);
    return text;
}

// The number is anchored at its left edge, so a larger `overlap` pulls it further left, towards
// the picture: 24 for a refine, 0 for row levels.
void showRisingLabel(Node* panel, const char* path, int number, float size, float overlap) {
    Node* holder = addRisingHolder(panel, 255, 380, 0, 0.2f);
    const Size image =
        addPicture(holder, path, holder->getContentSize().middle() - Vec2{20, 0})->getContentSize();
    Text* text = addWords(holder, std::to_string(number), size, {243, 222, 152}, {227, 28, 3});
    text->setAnchorPoint({0, 0.5f});
    text->setPosition(image.width - overlap, image.height / 2);
}

/// The lines follow the label one by one, each below the one before, so that none swells into another.
void showGainLine(
    Node* panel, int index, const std::string& iconPath, const std::string& words, Done done = [] {}) {
    const auto place = static_cast<float>(index);
    Node* holder = addRisingHolder(panel, 200, 360 - 38 * place, kSwellSeconds + kLineInterval * place, 0.04f,
                                   std::move(done));
    Picture* icon = addPicture(holder, iconPath, {});
    icon->setAnchorPoint({0, 0});
    Text* text = addWords(holder, words, 24, {142, 239, 63}, {0, 0, 0});
    text->setAnchorPoint({0, 0});
    text->setPosition(45, 4);

    // The lines rise over the panel's own words.
    Picture* band = addPicture(holder, ResourceUtils::getIconGlobalPath("img_tishi_di.png"), {110, 19});
    band->setContentSize({320, 30});
    // Puts the band behind the icon and the words, although it is added after them.
    band->setZOrder(-1);
}

}  // namespace

void playRowProgressBarAni(Node* bar, Done done) {
    playOnce(bar, "Anizhenxingqianghua", "Animation1", std::move(done));
}

void playUpgradeRowAni(Node* panel, const curRowData& before, const curRowData& after, Done done) {
    // A feeding that brought experience but no level has nothing to show, yet the caller still
    // gets its callback.
    if (after.level <= before.level) return done();
    showRisingLabel(panel, "Image/UIEquip/icon/img_qianghuadengji+.png", after.level - before.level, 30, 0);

    // Must keep the order of getRowValues, because the loop below uses one index for both.
    constexpr std::pair<const char*, const char*> kLines[] = {{"img_xueliang.png", "血量"},
                                                              {"img_gongji.png", "攻击"},
                                                              {"img_wufang.png", "物防"},
                                                              {"img_mofang.png", "法防"}};
    for (int i = 0; i < std::ssize(kLines); ++i) {
        const auto [icon, name] = kLines[i];
        const int gain = getRowValues(after)[i] - getRowValues(before)[i];
        showGainLine(
            panel, i, ResourceUtils::getIconGlobalPath(icon), format("%s +  %d", name, gain),
            i == 0 ? done : [] {});
    }
}

void startNewTacActiviedAni(Node* title, Node* icon, Done done) {
    // The burst is started by the end of the words, so the icon has to exist until then.
    playOnce(title, "Anizhenfajihuo", "JiHuoWenZi",
             [icon, done = std::move(done)] { playOnce(icon, "Anizhenfajihuo_Za", "Ani_1", done); });
}

void playUpgradeTacAni(Node* panel, const tacticsData& tactics) {
    constexpr char kRefine[] = "refine";
    // Label and lines hang under one named node, so that removing it clears everything a previous
    // refine still has in the air. Otherwise the old figures would rise through the new ones. The
    // node itself stays, empty, until the next refine.
    panel->removeChild(panel->getChildByName(kRefine));
    Node* gains = Node::create();
    panel->addChild(gains, kAbove, kRefine);
    // A refine brings a single level, hence the fixed 1.
    showRisingLabel(gains, "Image/UiZhenFa/icon/img_zhenfajinglian.png", 1, 40, 24);
    const std::string bonus = " +  " + writePercent(tactics.attrValue) + "%";
    // A defence tactics raises both defences by the same share. It therefore gets two lines with
    // the same bonus, named one by one in place of the text of its attribute.
    const bool both = tactics.attrType == ATTR_DEFENCE;
    showGainLine(gains, 0, tactics.attrName.icon, (both ? "物防" : tactics.attrName.text) + bonus);
    if (both) showGainLine(gains, 1, ResourceUtils::getIconGlobalPath("img_mofang.png"), "法防" + bonus);
}
