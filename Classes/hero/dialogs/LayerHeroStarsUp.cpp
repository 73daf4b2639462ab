/*
 * Sets a hero's star level against the one below it, then plays the opening light, an effect on
 * the arrow and the stars popping in, and unlocks after the last of them. When the hero or a row
 * is missing, the show is skipped and the dialog unlocks at once. The earlier amounts come from
 * HeroModel's snapshot, which must still hold the old values when this dialog is created.
 */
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
    if (updateUI(heroId))
        playLight("Anijuexing", "Anijuexingxunhuan", [this] { startStarAni(); });
    else
        unlock();
    return true;
}

void LayerHeroStarsUp::onEnter() {
    GuideManager::getInstance()->startGuideNextFrame(kGuideInterface);
}

bool LayerHeroStarsUp::updateUI(int heroId) {
    const HeroParam* hero = HeroModel::getInstance()->searchHeroById(heroId);
    // The hero already has his new star: with 4 stars the rows of 3 and 4 are compared, and with 0
    // there is no row below.
    if (!hero || hero->stars < 1) return false;
    const RowData* before = DataManager::getInstance()->searchStarUpById(hero->templateId, hero->stars - 1);
    const RowData* after = DataManager::getInstance()->searchStarUpById(hero->templateId, hero->stars);
    if (!before || !after) return false;

    showHero(*hero);
    showStars(getPanel()->need("Panel_star_1"), before->getIntData("stars"));
    showStars(getPanel()->need("Panel_star_2"), hero->stars);

    const HeroBaseAttriParam& snapshot = HeroModel::getInstance()->getBaseAttriParam();
    Widget* amounts = getPanel()->need("Panel_upStars");
    showAttackGrowthCaption(amounts, hero->atkTyp);
    for (const HeroAttribute& attribute : kHeroAttributes) {
        // Subtracts first and truncates afterwards: 1250 against a snapshot of 1200.4 is 49.6 and
        // shows as +49, where truncating both sides first would give 50.
        const int gain =
            truncateToInt(static_cast<double>(hero->*attribute.value) - snapshot.*attribute.before);
        setText(amounts, attribute.labelNo(1), before->getStringData(attribute.growthColumn));
        setText(amounts, attribute.labelNo(2), after->getStringData(attribute.growthColumn));
        setText(amounts, attribute.labelNo(3), format("（%s+%d）", attribute.name, gain));
    }
    setText(getPanel(), "Label_zhandouli1", snapshot.battlePower);
    setText(getPanel(), "Label_zhandouli2", hero->battlePower);
    return true;
}

void LayerHeroStarsUp::startStarAni() {
    playArmatureOnce(getPanel()->need("Image_dajiantou"), "Anitupo2", "Animation1")->setScale(1.8f);

    constexpr float kInterval = 0.03f, kPopIn = 0.12f;
    // Counts on across both rows, so the second row starts popping in where the first left off.
    int place = 0;
    for (const char* row : {"Panel_star_1", "Panel_star_2"})
        for (int slot = 0; slot < kMaxHeroStars; ++slot) {
            Widget* star = getStarImage(getPanel()->need(row), slot);
            // Each star starts at double size and invisible, then fades in while it shrinks to
            // 0.7.
            star->setScale(2);
            star->setOpacity(0);
            star->runAction(
                sequence({delay(kInterval * place++), together({fadeIn(kPopIn), scaleTo(kPopIn, 0.7f)})}));
        }
    // By now place is the number of all stars. With ten of them the last starts at 0.27 seconds
    // and is done at 0.39, and unlock() follows at 0.42.
    getPanel()->runAction(sequence({delay(kInterval * place + kPopIn), call([this] { unlock(); })}));
}
