/*
 * Fills the break-through panel from two neighbouring advance rows, then runs a chain in which
 * each stage is started by the callback of the one before: the opening light, the shrinking skill
 * icon, a flash on it, and unlock(). The member mSkillIcon, set by showSkill, decides whether the
 * middle stages are played. Missing data or no new skill shorten the chain, but those paths end in
 * unlock() too, so that the dialog can be closed.
 */
#include "hero/dialogs/LayerHeroAdvance.h"

#include "Utils/ResourceUtils.h"
#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "hero/HeroWidgets.h"
#include "hero/dialogs/SkillChange.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/icons/SkillIcon.h"
#include "ui/kit/Armatures.h"
#include "ui/text/SimpleRichText.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10037;
/// By a skill's "sklTyp", from 1 on.
constexpr const char* kSkillKinds[] = {"atkID.png", "a_sklID.png", "p1_sklID.png", "p2_sklID.png",
                                       "p3_sklID.png"};

}  // namespace

bool LayerHeroAdvance::init(int heroId, const HeroBaseAttriParam& before, std::function<void()> onUnlocked) {
    // Stored before all else, since unlock() already runs within init when updateUI fails.
    mOnUnlocked = std::move(onUnlocked);
    if (!initResult("Panel_quaUp")) return false;
    if (updateUI(heroId, before))
        playLight("Aniyupo1", "Aniyupo1xunhuan", [this] { startSkillAni(); });
    else
        unlock();
    return true;
}

void LayerHeroAdvance::onEnter() {
    GuideManager::getInstance()->startGuide(kGuideInterface);
}

// The hero already carries his new step: at advLvl 3 the rows of 2 and 3 are compared, and at 0
// there is no earlier step. The rows are checked before any label is set, so a false return leaves
// the panel as it was.
bool LayerHeroAdvance::updateUI(int heroId, const HeroBaseAttriParam& amountsBefore) {
    const HeroParam* hero = HeroModel::getInstance()->searchHeroById(heroId);
    if (!hero || hero->advLvl < 1) return false;
    const RowData* before =
        DataManager::getInstance()->searchHeroAdvanceById(hero->templateId, hero->advLvl - 1);
    const RowData* after = DataManager::getInstance()->searchHeroAdvanceById(hero->templateId, hero->advLvl);
    if (!before || !after) return false;

    for (auto [name, step] : {std::pair{"Label_mingzi1", before}, {"Label_mingzi2", after}}) {
        setText(getPanel(), name, step->getStringData("name"));
        setHeroNameColor(getPanel()->need<Text>(name), step->getIntData("qua"));
    }
    showHero(*hero);
    showAmounts(*hero, amountsBefore);
    // An empty SkillChange carries the skill id -1; when the lookup yields no row for it,
    // showSkill takes its no-skill path.
    showSkill(hero->isMainHero() ? SkillChange{} : getSkillUpdateParam(*before, *after));
    return true;
}

void LayerHeroAdvance::showAmounts(const HeroParam& hero, const HeroBaseAttriParam& before) {
    Widget* amounts = getPanel()->need("Image_dadi/Panel_upQua");
    // Each entry holds a member pointer into both structs, so one loop can put the old amount in
    // label 1 and the new one in label 2.
    for (const HeroAttribute& attribute : kHeroAttributes) {
        setText(amounts, attribute.labelNo(1), truncateToInt(before.*attribute.before));
        setText(amounts, attribute.labelNo(2), hero.*attribute.value);
    }
    showAttackCaption(amounts, hero.atkTyp);
}

void LayerHeroAdvance::showSkill(const SkillChange& change) {
    Widget* box = getPanel()->need("Image_xiaodi");
    const RowData* skill = DataManager::getInstance()->searchSkillById(change.skillId);
    setShown(box, "Label_noskill", !skill);
    // Leaves mSkillIcon null, which sends startSkillAni straight to unlock().
    if (!skill) return;

    setShown(box, change.kind == SkillChange::Opened ? "Image_jinengkaiqi" : "Image_jinengqianghua", true);
    setText(box, "Label_jineng", skill->getStringData("name"));
    // Kinds count from 1 and the array from 0: kind 1 takes "atkID.png", kind 5 "p3_sklID.png".
    // Any other kind leaves the layout's picture.
    if (const int kind = skill->getIntData("sklTyp"); kind >= 1 && kind <= std::ssize(kSkillKinds))
        setPicture(box, "Image_zhuangtaiji", ResourceUtils::getIconGlobalPath(kSkillKinds[kind - 1]));

    Widget* place = box->need("Panel_richText");
    auto* description = SimpleRichText::create();
    description->setContentSize(place->getContentSize());
    description->setString(skill->getStringData("capTxt"), 20, {255, 255, 255});
    putInto(place, description);

    mSkillIcon = putSkillIcon(box->need("Panel_jinengtubiao"), change.skillId);
    // Hidden until the opening light has ended and startSkillAni shows it.
    mSkillIcon->setVisible(false);
}

void LayerHeroAdvance::startSkillAni() {
    if (!mSkillIcon) return unlock();
    auto flash = [this] {
        auto* light = loadArmature("anitupo5");
        light->onMovement = [this, light](MovementEvent, const std::string&) {
            light->removeFromParent();
            unlock();
        };
        light->play("Animation1");
        mSkillIcon->addChild(light, 1);
    };
    // Starts at four times its size and shrinks to normal in 0.4 seconds; only then does the flash
    // appear, as a child of the icon.
    mSkillIcon->setScale(4);
    mSkillIcon->setVisible(true);
    mSkillIcon->runAction(sequence({easeSineIn(scaleTo(0.4f, 1)), call(flash)}));
}

// The base step comes first, so the dialog can already be closed when the callback runs. The
// callback may be empty.
void LayerHeroAdvance::unlock() {
    LayerHeroResult::unlock();
    if (mOnUnlocked) mOnUnlocked();
}
