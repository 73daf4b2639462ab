#include "modes/tower/trial/LayerTrailHero.h"

#include "Utils/SoundUtils.h"
#include "hero/HeroParam.h"
#include "modes/tower/TowerModel.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

bool LayerTrailHero::init(OnSelect onSelect) {
    if (!initPopup("Image/UINewtower/UINewtower_hero.ExportJson", "Img_Bg", "Btn_Close")) return false;
    mOnSelect = std::move(onSelect);
    std::vector<HeroParam*> wounded;
    TowerModel::getInstance()->getBuffDstHeros(wounded);
    setShown(getRoot(), "Lab_Nobody", wounded.empty());

    auto* list = getRoot()->need<ScrollView>("ScrollView_Content");
    fillGrid(list, {{list->getContentSize().width / 3, 87}, 3}, wounded.size(), [&](int index) {
        Panel* node = LayoutReader::need("Image/UINewtower/UINewtower_choose.ExportJson");
        fillHeroNode(node, *wounded[index]);
        return node;
    });
    CustomScrollBar::addTo(list);
    SoundUtils::playSoundEffect(kPopupSound);
    return true;
}

void LayerTrailHero::fillHeroNode(Widget* node, const HeroParam& hero) {
    if (hero.tagTyp == 1) setPicture(node, "Img_Type", "Image/Icon/global/img_shuxing11_li.png");
    if (hero.tagTyp == 2) setPicture(node, "Img_Type", "Image/Icon/global/img_shuxing33_zhi.png");
    setText(node, "Lab_Name", hero.getName());
    setText(node, "Lab_Fc", hero.battlePower);
    putIcon(node->need("Img_Hero"),
            createHeroIcon(hero.resId, hero.templateId, hero.advLvl, hero.stars, hero.level));
    setBar(node, "ProgressBar_12", hero.trialHp, hero.hp);
    bindButton(node->need("Btn_Hero"), [this, id = hero.id] { onSelectHero(id); });
    setDeliberate({node->need("Btn_Hero")});
}

void LayerTrailHero::onSelectHero(int petId) {
    dispose();
    mOnSelect(petId);
}
