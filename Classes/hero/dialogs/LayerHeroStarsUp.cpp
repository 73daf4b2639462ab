#include "hero/dialogs/LayerHeroStarsUp.h"

#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "hero/HeroWidgets.h"
#include "ui/Kit.h"
#include "ui/kit/Armatures.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10064;

}  // namespace

bool LayerHeroStarsUp::init(int heroId) {
    if (!initResult("Panel_starsUp")) return false;
    setClickEmptyDispose(true);
    updateUI(heroId);
    return true;
}

void LayerHeroStarsUp::onEnter() {
    GuideManager::getInstance()->startGuideNextFrame(kGuideInterface);
}

void LayerHeroStarsUp::updateUI(int heroId) {
    const HeroParam* hero = HeroModel::getInstance()->searchHeroById(heroId);
    if (!hero || hero->stars < 1) return;
    const RowData* before = DataManager::getInstance()->searchStarUpById(hero->templateId, hero->stars - 1);
    const RowData* after = DataManager::getInstance()->searchStarUpById(hero->templateId, hero->stars);
    if (!before || !after) return;

    showHero(*hero);
    showStars(getPanel()->need("Panel_star_1"), before->getIntData("stars"));
    showStars(getPanel()->need("Panel_star_2"), hero->stars);

    const HeroBaseAttriParam& snapshot = HeroModel::getInstance()->getBaseAttriParam();
    Widget* amounts = getPanel()->need("Panel_upStars");
    showAttackGrowthCaption(amounts, hero->atkTyp);
    for (const HeroAttribute& attribute : kHeroAttributes) {
        const int gain =
            truncateToInt(static_cast<double>(hero->*attribute.value) - snapshot.*attribute.before);
        setText(amounts, attribute.labelNo(1), before->getStringData(attribute.growthColumn));
        setText(amounts, attribute.labelNo(2), after->getStringData(attribute.growthColumn));
        setText(amounts, attribute.labelNo(3), format("（%s+%d）", attribute.name, gain));
    }
    setText(getPanel(), "Label_zhandouli1", snapshot.battlePower);
    setText(getPanel(), "Label_zhandouli2", hero->battlePower);

    playLight("Anijuexing", "Anijuexingxunhuan", [this] { startStarAni(); });
}

void LayerHeroStarsUp::startStarAni() {
    playArmatureOnce(getPanel()->need("Image_dajiantou"), "Anitupo2", "Animation1")->setScale(1.8f);

    int place = 0;
    for (const char* row : {"Panel_star_1", "Panel_star_2"})
        for (int slot = 0; slot < kMaxHeroStars; ++slot) {
            Widget* star = getStarImage(getPanel()->need(row), slot);
            star->setScale(2);
            star->setOpacity(0);
            star->runAction(
                sequence({delay(0.03f * place++), together({fadeIn(0.12f), scaleTo(0.12f, 0.7f)})}));
        }
}
