#include "affection/window/LoveMainView.h"

#include "Utils/ResourceUtils.h"
#include "affection/LoveModel.h"
#include "affection/LoveRules.h"
#include "engine/scene/Actions.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

constexpr int kFirstNpcTalk = 10001;
constexpr int kNpcLines = 10;
constexpr char kNextLineTimer[] = "showNpcTalk";

}  // namespace

LoveMainView::LoveMainView(LoveStage& stage, std::function<void(int)> onBtnVisitFriend)
    : mStage(stage),
      mOnVisit(std::move(onBtnVisitFriend)),
      mPanel(stage.getRoot()->need("Pnl_main")),
      mGrid(mPanel->need("Pnl_heroItem"), SlidingWidget::kRight),
      mHostess(mPanel->need("Img_laobanniang"), SlidingWidget::kLeft) {
    CustomScrollBar::addTo(mPanel->need<ScrollView>("List_hero"), mPanel->need("Img_di2"));
    mGrid.waitOutside();
    mGrid->runAction(easeSineOut(moveTo(SlidingWidget::kEnterSeconds, mGrid.getHome())));
}

void LoveMainView::addHeroList() {
    LoveModel* model = LoveModel::getInstance();
    const auto& heroes = model->getHeroes();
    setText(mPanel, "Lab_count1", model->getGuessing().drinkHero);
    setText(mPanel, "Lab_count2", model->getTreasure().playNum);
    const auto unlocked = std::ranges::count_if(heroes, &LOVE_HERO_INFO::isUnlocked);
    setText(mPanel, "Lab_unlock", format("已解锁%td/%zu", unlocked, heroes.size()));
    auto* list = mPanel->need<ScrollView>("List_hero");
    fillGrid(list, {{140, 148}, 5}, heroes.size(), [&](int index) { return createHeroIcon(heroes[index]); });
    list->jumpToTop();
}

Node* LoveMainView::createHeroIcon(const LOVE_HERO_INFO& hero) {
    UIToolHeader* icon = UIToolHeader::create(hero.petId);
    if (!icon) return nullptr;
    icon->setName(format("Hero_%d", hero.petId));
    icon->setMaskFlag(!hero.isUnlocked(), false);
    bindButton(icon, [this, petId = hero.petId] { mOnVisit(petId); });

    const Size size = icon->getContentSize();
    auto addMark = [icon](const std::string& file, Vec2 place) {
        return addPicture(icon, ResourceUtils::getIconGlobalPath(file), place, 10);
    };
    addMark(format("img_haogan1_%d.png", hero.loveType), {12, size.height - 20});
    const Vec2 corner{size.width - 12, size.height - 12};
    if (LoveModel::getInstance()->findNewPetId(hero.petId)) {
        Node* mark = addMark("img_new.png", corner);
        mark->setOpacity(0);
        mark->runAction(repeatForever(sequence({fadeIn(1), delay(0.2f), fadeOut(1), delay(0.2f)})));
    } else if (hero.guessTyp) {
        addMark("img_icon_caiquan.png", corner);
    }
    addText(icon, getItemName(hero.petId), 24, {255, 192, 70}, {size.width / 2, -20}, 10);

    // The name hangs below the icon, so the icon stands high in its cell.
    Widget* cell = Widget::create();
    cell->setContentSize({size.width, size.height + 32});
    placeMiddle(icon, {size.width / 2, size.height / 2 + 32});
    cell->addChild(icon);
    return cell;
}

void LoveMainView::showNpcTalk(int line) {
    if (line >= kNpcLines) return;
    mStage.say(love::getTalk(kFirstNpcTalk + line), [this, line] {
        mPanel->scheduleOnce(
            kNextLineTimer, [this, line](float) { showNpcTalk(line + 1); }, 5);
    });
}

void LoveMainView::enterMain() {
    mGrid.enter();
    mHostess.enter();
    mStage.getTalkBox().enter();
}

void LoveMainView::exitMain() {
    mPanel->unschedule(kNextLineTimer);
    mGrid.leave();
    mHostess.leave();
}
