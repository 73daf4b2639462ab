/*
 * Shows how far a chapter's stars reach along three reward boxes and decides what a tap on a box
 * does. bind must come first, since the other methods use the widgets it finds. updateStarReward
 * then draws the boxes and keeps the parameters, from which later taps and showClaimed take the
 * chapter and the star count.
 */
#include "campaign/barrier/StarBoxes.h"

#include "Utils/SoundUtils.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "engine/ui/LoadingBar.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Armatures.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

// The shine is a sibling of the box, not its child, so that `above` can put it behind (-1) or in
// front (1). It plays from the start but stays hidden until the box is ready.
Armature* addShine(Node* box, const char* movement, int above) {
    auto* shine = loadArmature("AniXingjijiangli");
    shine->setPosition(box->getPosition());
    shine->setVisible(false);
    shine->play(movement);
    box->getParent()->addChild(shine, box->getZOrder() + above);
    return shine;
}

}  // namespace

float StarBoxes::getProgress(int stars, const std::array<int, kCount>& needed) {
    int before = 0;
    for (int box = 0; box < kCount; ++box) {
        // With needs of 6, 12 and 20, 9 stars fill the first third and 3 of the 6 stars of the
        // second: 100 * 1.5 / 3 = 50. The divisor is positive here, because the stars have reached
        // `before` but not needed[box].
        if (stars < needed[box]) return 100 * (box + share(stars - before, needed[box] - before)) / kCount;
        before = needed[box];
    }
    return 100;
}

void StarBoxes::bind(Widget* root) {
    mRoot = root;
    for (int index = 1; index <= kCount; ++index) {
        auto* button = root->need<Button>(format("Btn_Box_%d", index));
        bindButton(button, [this, index] { onBoxClicked(index); });
        mBoxes[index - 1] = {button, addShine(button, "back", -1), addShine(button, "front", 1)};
    }
    Widget* preview = root->need("Pnl_Star");
    // Stretched to the size of the whole page, so that a tap beside the preview closes it too.
    preview->setContentSize(root->getContentSize());
    bindButton(preview, [preview] { preview->setVisible(false); });
}

void StarBoxes::updateStarReward(const tagUI_STAR_REWARD_PARAM& param) {
    mStars = param;
    setText(mRoot, "AtlasLab_Num1", param.stars);
    setText(mRoot, "AtlasLab_Num2", param.maxStars);
    const ChapterModel* model = ChapterModel::getInstance();
    std::array<int, kCount> thresholds{};
    for (int index = 1; index <= kCount; ++index) {
        ItemAmounts rewards;
        const int needed = thresholds[index - 1] = model->getStarRewardsByLv(param.chapterId, index, rewards);
        setText(mRoot, format("AtlasLabel_star_%d", index + 1), needed);

        const bool claimed = model->isGetStarReward(param.chapterId, index);
        const bool ready = !claimed && param.stars >= needed;
        const Box& box = mBoxes[index - 1];
        // The last number is the state: 1 out of reach, 2 ready, 3 claimed. A ready second box
        // uses img_baoxiang2_2_1.png and, pressed, img_baoxiang2_2_2.png; a claimed one has the
        // single picture img_baoxiang2_3.png for both.
        const std::string picture = format("Image/UIChapter/Btn/img_baoxiang%d_%d", index,
                                           claimed ? 3
                                           : ready ? 2
                                                   : 1);
        box.button->loadTextureNormal(picture + (claimed ? ".png" : "_1.png"));
        box.button->loadTexturePressed(picture + (claimed ? ".png" : "_2.png"));
        box.back->setVisible(ready);
        box.front->setVisible(ready);
    }
    mRoot->need<LoadingBar>("ProgressBar_1")->setPercent(getProgress(param.stars, thresholds));
}

// The claim is looked up in the model at each tap, while the stars are those of the last
// updateStarReward.
void StarBoxes::onBoxClicked(int index) {
    const ChapterModel* model = ChapterModel::getInstance();
    if (model->isGetStarReward(mStars.chapterId, index)) return CustomTips::show("已领取");
    ItemAmounts rewards;
    const int needed = model->getStarRewardsByLv(mStars.chapterId, index, rewards);
    if (mStars.stars >= needed)
        ChapterController::getInstance()->handleStarReward(index);
    else
        showPreview(rewards, needed);
}

void StarBoxes::showPreview(const ItemAmounts& rewards, int needed) {
    setShown(mRoot, "Pnl_Star", true);
    SoundUtils::playSoundEffect(kPopupSound);
    ActionCreator::runCommDlgAction(mRoot->need("Img_Star_Bg"), nullptr);
    setText(mRoot, "AtlasLab_Num3", needed);

    Widget* content = mRoot->need("Pnl_Star_Content");
    content->removeAllChildren();
    const Size size = content->getContentSize();
    int shown = 0;
    for (auto [id, count] : rewards) {
        UIToolHeader* icon = createItemIcon({id, count});
        if (!icon) continue;
        // Three columns centred at 1/6, 3/6 and 5/6 of the width, in rows at 3/4 and 1/4 of the
        // height, so six icons fit. The column must be taken before `shown` is raised, and skipped
        // items do not raise it, so they leave no gap.
        const int column = shown % 3, row = shown++ / 3;
        icon->setPosition(size.width / 6 * (2 * column + 1), size.height * 3 / 4 - size.height / 2 * row);
        content->addChild(icon);
        const Vec2 below = icon->getPosition() - Vec2{0, icon->getContentSize().height / 2 + 10};
        addText(content, getItemName(id), 18, {255, 255, 255}, below)->setOutline({121, 3, 3}, 2);
    }
}

void StarBoxes::showClaimed(int index) const {
    ItemAmounts rewards;
    ChapterModel::getInstance()->getStarRewardsByLv(mStars.chapterId, index, rewards);
    std::vector<PopRewardItem> items;
    // PopRewardItem_Tool takes the count before the id, the reverse of the pair's order.
    for (auto [id, count] : rewards)
        items.push_back(PopRewardItem_Tool(count, id));
    PopReward::show(std::move(items));
}
