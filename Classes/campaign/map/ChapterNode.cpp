#include "campaign/map/ChapterNode.h"

#include <algorithm>

#include "engine/scene/Actions.h"
#include "engine/ui/DigitText.h"
#include "ui/Kit.h"

using namespace engine;

namespace {

const std::string kFolder = "Image/UIChapter/Title/";
constexpr float kNumberScale = 0.8f;

DigitText* addNumber(Node* plate) {
    auto* number = DigitText::create("0", kFolder + "img_number1.png", {26, 31});
    number->setAnchorPoint({0, 0});
    number->setPosition(15, 9);
    number->setScale(kNumberScale);
    plate->addChild(number);
    return number;
}

}  // namespace

bool ChapterNode::init(int chapterId) {
    mChapterId = chapterId;
    mButton = addPicture(this, kFolder + "btn_zhangjiedian_1.png", {0, 0});
    mTitle = addPicture(this, "", {-90, 40}, 2);
    mTitle->setName(format("Chapter_%d", chapterId));
    mBoxMark = addPicture(this, "Image/UIChapter/Btn/img_baoxiang3_2_1.png",
                          mTitle->getPosition() + Vec2{0, 190}, 3);
    mBoxMark->setName("Img_Box");
    mBoxMark->setVisible(false);

    Picture* plate = addPicture(mButton, kFolder + "img_di1.png", {70, -15});
    addPicture(plate, kFolder + "img_star3.png", {-5, 21})->setScale(0.6f);
    mEarned = addNumber(plate);
    mSlash = addPicture(plate, kFolder + "img_number1_xiehao.png", {0, 22});
    mSlash->setScale(kNumberScale);
    mPossible = addNumber(plate);
    return true;
}

void ChapterNode::setEnabled(bool enabled) {
    mEnabled = enabled;
    mTitle->loadTexture(kFolder + format("%d_%d.png", mChapterId, enabled ? 1 : 3));
    mButton->setVisible(enabled);
}

void ChapterNode::updateStarCount(int earned, int possible) {
    mEarned->setString(std::to_string(std::min(earned, possible)));
    mPossible->setString(std::to_string(possible));
    mSlash->setPositionX(mEarned->getPositionX() + mEarned->getContentSize().width);
    mPossible->setPositionX(mSlash->getPositionX() + 5);
}

void ChapterNode::updateStarReward(bool ready) {
    mBoxMark->setVisible(ready);
}

bool ChapterNode::takesTouch(Vec2 stagePoint) const {
    return mEnabled && (mButton->containsPoint(stagePoint) || mTitle->containsPoint(stagePoint));
}

void ChapterNode::onChapterClicked(bool pressed) {
    for (Picture* part : {mButton, mTitle}) {
        part->stopAllActions();
        part->runAction(pressed ? scaleTo(0.1f, 0.9f) : scaleTo(0.05f, 1));
    }
}
