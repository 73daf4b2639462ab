/*
 * Shows the two opponents of an arena battle on a black sheet and lets their heroes walk in from
 * opposite corners. Control runs in one line: init finds the widgets, setVsInfo fills both sides
 * and notes where each hero is to stand, and setVsAction moves the heroes out of sight and starts
 * them towards those places. The versus mark stays hidden until the player's hero has arrived.
 */
#include "ui/pages/LayerPvpLoading.h"

#include <algorithm>

#include "Utils/DisplayUtils.h"
#include "Utils/ResourceUtils.h"
#include "core/MainModel.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "hero/HeroModel.h"
#include "modes/arena/PvpModel.h"
#include "ui/kit/Layouts.h"

using engine::Director;

bool LayerPvpLoading::init() {
    if (!ColorLayer::init()) return false;
    setColor({0, 0, 0});
    setOpacity(255);
    const engine::Size visible = Director::getInstance().getVisibleSize();
    engine::Widget* root = loadLayout(this, "Image/UIPvp/UIPvp_Loading.ExportJson");

    // Both plates hold labels of the same names, so each side looks for its own inside its plate
    // and not from the root.
    auto findSide = [root](const char* hero, const char* plate) {
        auto* texts = root->need<engine::Widget>(plate);
        return Side{root->need<engine::Picture>(hero),
                    texts->need<engine::Text>("Label_name"),
                    texts->need<engine::Text>("Label_force"),
                    {}};
    };
    mPlayer = findSide("Image_70", "Image_di_1");
    mEnemy = findSide("Image_70_0", "Image_di_2");
    auto* enemyPlate = root->need<engine::Widget>("Image_di_2");
    // Half the plate's width from the right edge: with 1136 visible and a plate of 300, x becomes
    // 986.
    enemyPlate->setPositionX(visible.width - enemyPlate->getContentSize().width / 2);
    mVersus = root->need<engine::Widget>("Image_vs");
    mVersus->setPosition(visible.middle());
    mVersus->setVisible(false);
    setVsInfo();
    return true;
}

void LayerPvpLoading::onExit() {
    engine::LayoutReader::destroyInstance();
}

void LayerPvpLoading::Side::show(int picture, const std::string& playerName, int fightingForce) const {
    hero->loadTexture(ResourceUtils::getHeroCompleteCardPath(picture));
    name->setString(playerName);
    force->setString(std::to_string(fightingForce));
    for (engine::Text* text : {name, force})
        setTextAddStroke(text, {125, 63, 28}, 2);
}

void LayerPvpLoading::setVsInfo() {
    HeroModel* model = HeroModel::getInstance();
    const HeroModel::HeroList& heroes = model->getHeroList();
    auto stronger = std::find_if(heroes.begin(), heroes.end(),
                                 [&](auto& hero) { return hero->battlePower > heroes.front()->battlePower; });
    const HeroParam* hero = stronger != heroes.end() ? *stronger : heroes.empty() ? nullptr : heroes.front();
    // A player without heroes gets picture 0. The force shown is the model's total, not the power
    // of the hero in the picture.
    mPlayer.show(hero ? hero->resId : 0, MainModel::getInstance()->getMainParam().name,
                 model->getTotalFighting());
    // Read while the hero still stands where the layout put him; setVsAction moves him away.
    mPlayer.place = mPlayer.hero->getPosition();

    const PVP_PLAYER_DATA& enemy = PvpModel::getInstance()->curEnemy;
    mEnemy.show(enemy.resID, enemy.name, enemy.atk);
    // Worked out after show has loaded the picture, so that the width is that of the picture now
    // held. Only x is computed, and the height stays as in the layout.
    mEnemy.place = {Director::getInstance().getVisibleSize().width - mEnemy.hero->getContentSize().width / 2,
                    mEnemy.hero->getPositionY()};
    setVsAction();
}

void LayerPvpLoading::setVsAction() {
    const engine::Size visible = Director::getInstance().getVisibleSize();
    const engine::Size left = mPlayer.hero->getContentSize(), right = mEnemy.hero->getContentSize();
    // Easing in starts slowly and ends fast, so the heroes seem to rush at each other.
    auto walkIn = [](const Side& side) { return engine::easeIn(engine::moveTo(0.3f, side.place), 5); };
    // From the upper left corner, and from the lower right one.
    mPlayer.hero->setPosition(-left.width / 2, visible.height + left.height / 2);
    // Both walks start together and last 0.3 seconds, so the mark appears as the two meet, at
    // double size, and shrinks to its own within 0.15 seconds.
    mPlayer.hero->runAction(engine::sequence({walkIn(mPlayer), engine::call([this] {
                                                  mVersus->setVisible(true);
                                                  mVersus->setScale(2);
                                                  mVersus->runAction(engine::scaleTo(0.15f, 1));
                                              })}));
    // Half its own size beyond the corner: a picture of 400 by 600 in a view of 1136 by 640 starts
    // at 1336, -300.
    mEnemy.hero->setPosition(visible.width + right.width / 2, -right.height / 2);
    mEnemy.hero->runAction(walkIn(mEnemy));
}
