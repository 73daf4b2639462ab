/*
 * Shows hero cards in a lazy list and keeps each made card in mCards by hero, so it outlives the
 * place it is shown in. Updates reach the cards already made; what later ones need is kept in
 * mHeroes, mSelected and mMarkedTemplates, from which fill makes them.
 */
#include "lineup/formation/FormationHeroList.h"

#include "ui/Kit.h"

using namespace engine;

FormationHeroList::FormationHeroList(Widget* root, Formation_Mode mode, std::function<void(int)> onTapped)
    : mMode(mode), mOnTapped(std::move(onTapped)) {
    Widget* frame = root->need("Pnl_HeroList");
    mList = LazyList::createIn(frame, {{frame->getContentSize().width / 3, 185}, 3}, nullptr,
                               [this](Widget* place, int index) { fill(place, index); });
    mList->setName("ScrollView_HeroList");
    CustomScrollBar::addTo(mList, root->need("Pnl_Scroll_Bar"));
}

void FormationHeroList::updateHeroList(std::vector<tagUI_HERO_LIST_PARAM> heroes) {
    mHeroes = std::move(heroes);
    for (auto& hero : mHeroes)
        hero.mode = mMode;
    mList->setCount(mHeroes.size());
}

void FormationHeroList::updateSelected(int heroId) {
    // Visits the card that loses the mark and the one that gets it. If both are the same hero, he
    // is marked twice and stays marked.
    for (int id : {std::exchange(mSelected, heroId), heroId})
        if (auto card = mCards.find(id); card != mCards.end()) card->second->updateSelected(id == heroId);
}

void FormationHeroList::updateCombo(const tagUI_HERO_LIST_PARAM& hero) {
    for (auto& listed : mHeroes) {
        if (listed.heroId != hero.heroId) continue;
        listed.preState = hero.preState;
        listed.postState = hero.postState;
    }
    if (auto card = mCards.find(hero.heroId); card != mCards.end()) card->second->updateCombo(&hero);
}

void FormationHeroList::updateActivityFlag(std::vector<int> templateIds) {
    mMarkedTemplates = std::move(templateIds);
    for (auto& [id, card] : mCards)
        card->updateActivityFlag(mMarkedTemplates);
}

void FormationHeroList::fill(Widget* place, int index) {
    const tagUI_HERO_LIST_PARAM& hero = mHeroes[index];
    const int id = hero.heroId;
    if (!mCards.contains(id)) {
        HeroListNode* made = HeroListNode::create(&hero);
        // Nothing is stored for a card that couldn't be made, so the next fill tries again.
        if (!made) return putInto(place, nullptr);
        made->updateSelected(id == mSelected);
        made->updateActivityFlag(mMarkedTemplates);
        bindButton(
            made, [this, id] { mOnTapped(id); }, "");
        mCards[id] = made;
    }
    HeroListNode* card = mCards[id];
    card->updateOnfieldState(hero.onField);
    // The card may still hang in a place it filled before; mCards owns it, so taking it out
    // doesn't destroy it.
    card->removeFromParent();
    putInto(place, card);
}
