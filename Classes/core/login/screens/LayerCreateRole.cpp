/*
 * Lets a new player choose between two heroes, take or type a name, and create the role. Each Hero
 * holds its own pictures, actions, figure and names, and selectHero switches the screen from one
 * to the other. The names come first from the login. Once a list is used up, setRoleName asks for
 * more, and the reply returns through MainModel's event to updateSelf.
 */
#include "core/login/screens/LayerCreateRole.h"

#include "Utils/StringFormat.h"
#include "core/MainModel.h"
#include "core/login/LoginController.h"
#include "core/net/LoginCommand.h"
#include "core/tables/ItemIds.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Scene.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Picture.h"
#include "ui/boxes/CustomPop.h"
#include "ui/controls/ButtonUtils.h"
#include "ui/controls/EditBoxEx.h"
#include "ui/kit/Armatures.h"
#include "ui/skeleton/SpineAnimation.h"

using engine::Widget;

namespace {

constexpr int kWidestName = 10;

}  // namespace

engine::Scene* LayerCreateRole::createScene() {
    auto* scene = engine::Scene::create();
    scene->addChild(create());
    return scene;
}

LayerCreateRole::LayerCreateRole()
    : mMale{kMaleProtagonist, "Image/UICreat/MainHero/male", {"wait", "atk", "atks3", "manuSkl2", "victory"}},
      mFemale{kFemaleProtagonist,
              "Image/UICreat/MainHero/female",
              {"wait", "atk", "atks", "manuSkl", "victory"}} {
    // Through this the reply with new random names reaches updateSelf.
    MainModel::getInstance()->addObserver(this);
}

bool LayerCreateRole::init() {
    if (!Layer::init()) return false;
    auto* background = engine::Sprite::create("Image/Bg/img_chuangjian_bg.jpg");
    background->setPosition(getContentSize().middle());
    addChild(background);
    initUI();
    // The names, effects and figures must all be there before the first selection below, because
    // selectHero shows a figure and fills in a name at once.
    mMale.names = LoginController::getInstance()->getNameParam().first;
    mFemale.names = LoginController::getInstance()->getNameParam().second;
    initAnimation();
    initSkeleton();
    selectMaleHero(false);
    return true;
}

void LayerCreateRole::initUI() {
    auto* root = engine::LayoutReader::need("Image/UICreat/UICreat.ExportJson");
    addChild(root);
    mMain = root->need<Widget>("Pnl_main");
    mMale.button = root->need<Widget>("Button_male");
    mFemale.button = root->need<Widget>("Button_female");
    mPortrait = root->need<engine::Picture>("Img_yuanhua");
    auto* heroPanel = root->need<engine::Panel>("Pnl_hero");
    heroPanel->setClippingEnabled(true);
    mHeroPanel = heroPanel;
    // The order counts: it gives each picture its number in the file name and its time in
    // playSelectAni.
    for (const char* name : {"Img_1st", "Img_2nd", "Img_3rd"}) {
        mInformation.push_back(root->need<engine::Picture>(name));
        // The places from the layout are kept, because playSelectAni moves the pictures away from
        // them.
        mInformationPlaces.push_back(mInformation.back()->getPosition());
    }

    auto* field = root->need<engine::TextBox>("TextField_name");
    mName = EditBoxEx::create(field);
    field->getParent()->addChild(mName);

    const std::pair<Widget*, std::function<void()>> buttons[] = {
        {mMale.button, [this] { selectMaleHero(true); }},
        {mFemale.button, [this] { selectFemaleHero(true); }},
        {root->need<Widget>("Btn_roll"), [this] { setRoleName(); }},
        {root->need<Widget>("Btn_go"), [this] { onBtnStart(); }},
    };
    for (auto& [button, action] : buttons)
        bindButton(button, action);
    setRepeating(root, {"Btn_roll"});
}

void LayerCreateRole::initAnimation() {
    // The effects sit in the middle of the main panel, moved left by shiftLeft. Those with z-order
    // 10 lie in front of those with 0.
    auto add = [this](const std::string& name, float shiftLeft, int zOrder, bool plays) {
        auto* armature = loadArmature(name);
        armature->setPosition(mMain->getContentSize().middle() - engine::Vec2{shiftLeft, 0});
        if (plays) armature->play(0);
        mMain->addChild(armature, zOrder, name);
        return armature;
    };
    add("AniPiao", 0, 0, true);
    mChoiceEffect = add("AniChoice", 0, 0, true);
    mChoiceEffect->setVisible(false);
    add("AniGotoPlay", 0, 10, true);
    mAppearEffect = add("AniJHCS", 5, 10, false);
    mAppearEffect->setVisible(false);
}

void LayerCreateRole::initSkeleton() {
    // Both figures are made at once and stand on the same spot; selectHero shows one and hides the
    // other.
    for (Hero* hero : {&mMale, &mFemale}) {
        hero->figure = SpineAnimation::createFighterWithResId(hero->id);
        hero->figure->setAnimation(0, "wait", true);
        hero->figure->setPosition(mHeroPanel->getContentSize().width / 2, 0);
        mHeroPanel->addChild(hero->figure);
    }
}

// Each call loops the chosen hero's next action. The position is kept per hero, so each goes on
// where it stopped. After the last action, one call only goes back to the start of the list and
// leaves the animation as it is.
void LayerCreateRole::setSkeletonAction() {
    Hero& hero = chosen();
    if (hero.nextAction < hero.actions.size())
        hero.figure->setAnimation(0, hero.actions[hero.nextAction++], true);
    else
        hero.nextAction = 0;
}

void LayerCreateRole::selectHero(bool male, bool withEffects) {
    // Choosing the selected hero again changes nothing and uses up no name.
    if (male == mMaleSelected) return;
    mMaleSelected = male;
    // The button that isn't bright is the chosen one.
    mMale.button->setBright(!male);
    mFemale.button->setBright(male);
    mPortrait->loadTexture(chosen().pictures + ".png");
    // The files count from 1: for the male hero "male_info1.png" to "male_info3.png".
    for (size_t i = 0; i < mInformation.size(); ++i)
        mInformation[i]->loadTexture(chosen().pictures + "_info" + std::to_string(i + 1) + ".png");
    mMale.figure->setVisible(male);
    mFemale.figure->setVisible(!male);
    if (withEffects) playSelectAni();
    // The name box always follows the choice, and this may send a request if the hero's names are
    // used up.
    setRoleName();
}

void LayerCreateRole::playSelectAni() {
    for (auto* effect : {mChoiceEffect, mAppearEffect}) {
        effect->setVisible(true);
        effect->play(0);
    }
    for (size_t i = 0; i < mInformation.size(); ++i) {
        // A slide still under way is stopped first, or two would pull at the same picture.
        // Starting from the kept place, not the current one, stops quick changes from shifting the
        // pictures bit by bit.
        mInformation[i]->stopAllActions();
        mInformation[i]->setPosition(mInformationPlaces[i] + engine::Vec2{450, 0});
        // Each picture takes a little longer than the one before, so they arrive in turn: 0.25,
        // 0.33 and 0.41 seconds.
        mInformation[i]->runAction(engine::easeBackInOut(
            engine::moveTo(0.25f + 0.08f * static_cast<float>(i), mInformationPlaces[i])));
    }
}

void LayerCreateRole::setRoleName() {
    Hero& hero = chosen();
    // An empty list means that there are no names or that a request is on its way. Returning here
    // keeps repeated presses of the roll button from sending more requests.
    if (hero.names.empty()) return;
    if (hero.nextName < hero.names.size()) {
        mName->setString(hero.names[hero.nextName++]);
        return;
    }
    // With three names, three calls show them, and the fourth empties the list and asks for new
    // ones. The old name stays in the box until updateSelf has filled the list and calls
    // setRoleName again.
    hero.names.clear();
    hero.nextName = 0;
    LoginController::getInstance()->sendGetRandomNameMsg(mMaleSelected);
}

void LayerCreateRole::updateSelf(void* param) {
    const auto& event = eventOf(param);
    // MainModel's other events come here too and are passed over.
    if (event.id != kRandomNames || !event.data) return;
    auto& [male, female] = *event.data.as<RandomNames>();
    // A reply brings names for one hero only, so an empty list must not wipe out the other's. The
    // position needs no reset here, as setRoleName set it to 0 before asking.
    if (!male.empty()) mMale.names = male;
    if (!female.empty()) mFemale.names = female;
    setRoleName();
}

void LayerCreateRole::onBtnStart() {
    const std::string& name = mName->getString();
    // A length of 10 still passes, 11 is refused and nothing is sent. The typed name stays in the
    // box to be shortened.
    if (StringFormat::getStringLenth(name) > kWidestName)
        CustomPop::show("昵称太长，请重新输入");
    else
        LoginController::getInstance()->createRole(name, chosen().id);
}
