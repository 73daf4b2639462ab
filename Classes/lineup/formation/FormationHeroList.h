/// The cards of the player's heroes on the line-up screen, three a row. A card is made when it is first seen.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "lineup/formation/HeroListNode.h"

class LazyList;

class FormationHeroList {
public:
    FormationHeroList(engine::Widget* root, Formation_Mode mode, std::function<void(int heroId)> onTapped);
    FormationHeroList(const FormationHeroList&) = delete;

    /// For a line-up that is loaded anew: levels and wounds may be others.
    void forgetCards() { mCards.clear(); }
    void updateHeroList(std::vector<tagUI_HERO_LIST_PARAM> heroes);
    void updateSelected(int heroId);
    void updateCombo(const tagUI_HERO_LIST_PARAM& hero);
    void updateActivityFlag(std::vector<int> templateIds);

private:
    void fill(engine::Widget* place, int index);

    Formation_Mode mMode;
    std::function<void(int)> mOnTapped;
    LazyList* mList = nullptr;
    std::vector<tagUI_HERO_LIST_PARAM> mHeroes;
    std::map<int, engine::Own<HeroListNode>> mCards;  // by hero
    std::vector<int> mMarkedTemplates;
    int mSelected = -1;
};
