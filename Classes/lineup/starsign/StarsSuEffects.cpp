// How the star sign's screen replays the step that a reply brought.
#include <algorithm>

#include "Utils/SoundUtils.h"
#include "core/tables/RowData.h"
#include "engine/scene/Actions.h"
#include "engine/ui/LoadingBar.h"
#include "lineup/starsign/StarsSuLayer.h"
#include "lineup/starsign/StarsSuModel.h"
#include "ui/Kit.h"
#include "ui/kit/Armatures.h"

using namespace engine;

namespace {

const StarsSuInfo& info() {
    return *StarsSuModel::getInstance()->getStarssSuInfo();
}

/// 0 while the player stands nowhere on the chain.
int getFinishedStarId() {
    return std::max(info().sId, 1) - 1;
}

/// The line swells and rises; `onRisen` is told when there is room for the next.
void showGainPopup(Node* holder, const StarGain& gain, Vec2 place, std::function<void()> onRisen) {
    Panel* popup = LayoutReader::need("Image/UINewstar/UINewstarAtrrChange.ExportJson");
    setPicture(popup, "Img_gongji_0", getStarAttributeIcon(gain.attribute));
    setText(popup, "Lab_gongji", getStarAttributeName(gain.attribute));
    setText(popup, "Lab_shuzhi1", gain.text);
    popup->setPosition(place);
    holder->addChild(popup);
    popup->need("Lab_gongji")
        ->runAction(sequence({easeSineOut(together({scaleTo(0.2f, 1.5f), moveBy(0.2f, {0, 21})})),
                              easeSineIn(together({scaleTo(0.2f, 1), moveBy(0.2f, {0, 5})})),
                              moveBy(0.2f, {0, 25.5f}), call(std::move(onRisen)), moveBy(0.6f, {0, 76.5f}),
                              together({fadeOut(0.2f), moveBy(0.2f, {0, 22})}),
                              call([popup] { popup->removeFromParent(); })}));
}

}  // namespace

void StarsSuLayer::playProgress(const std::vector<ProgressLeg>& legs) {
    auto* bar = mRoot->need<LoadingBar>("ProgressBar_11");
    const auto fill = [this, bar, run = ++mProgressRun](float percent) {
        if (run == mProgressRun) bar->setPercent(percent);
    };
    std::vector<Action*> steps;
    for (const ProgressLeg& leg : legs) {
        steps.push_back(progress(leg.seconds, leg.from, leg.to, fill));
        if (leg.lightsStar) steps.push_back(call([this] { playStarLit(); }));
    }
    bar->runAction(sequence(std::move(steps)));
}

void StarsSuLayer::playStarLit() {
    animationChontOut();
    setAtrChangeAnimat();
}

void StarsSuLayer::playResult() {
    if (mLastOpType != ASTROLOGY_BREAK_OUT) return animationAstrology();
    animationBreakOut();
    animationChongpoOut();
    SoundUtils::playSoundEffect("yangcheng_1");
}

void StarsSuLayer::animationChontOut() {
    const RowData* star = findStar(getFinishedStarId());
    if (!star || isBreakOutNode(*star)) return;
    if (Widget* image = findStarImage(star->getIntData("resType"), star->getIntData("position")))
        playArmatureOnce(image, "Anichongpo", "Animation1");
}

void StarsSuLayer::setAtrChangeAnimat() {
    const std::vector<StarGain> gains = getStarGains(getFinishedStarId());
    if (gains.empty()) return;
    Node* holder = mRoot->need("Panel_cankao");
    showGainPopup(holder, gains[0], {-100, -70}, [holder, gains] {
        if (gains.size() > 1) showGainPopup(holder, gains[1], {-100, -60}, [] {});
    });
}

void StarsSuLayer::animationAstrology() {
    Widget* place = mRoot->need("baoji");
    place->removeAllChildren();  // who taps on sees one at a time
    Text* points = addText(place, "+" + std::to_string(getPointsWon(info())), 40, {255, 255, 255}, {40, 0});
    points->setOutline({127, 16, 16}, 2);
    const float scale = info().criPrb >= 2 ? 2 : 1;
    points->setScale(scale);
    points->runAction(sequence({moveBy(0.5f, {0, 100}), scaleTo(0.1f, scale * 1.5f), scaleTo(0.1f, scale),
                                delay(0.3f), fadeOut(0.2f), removeSelf()}));
}

void StarsSuLayer::animationBreakOut() {
    Widget* chart = mRoot->need("Pnl_star");
    Armature* rays = playArmatureOnce(chart, "Anitupo1", "Aniyupo1");
    rays->setScale(0.8f);
    rays->setPosition(chart->getContentSize().width / 2 + 100, 0);
}

void StarsSuLayer::animationChongpoOut() {
    Widget* track = mRoot->need("Pnl_jindu");
    Armature* spark = playArmatureOnce(track, "Anidianliang", "Animation1");
    spark->setPosition(track->getContentSize().width / 2 - 46, 18);
    spark->setZOrder(2);
}
