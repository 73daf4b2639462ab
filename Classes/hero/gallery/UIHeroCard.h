/// One card of the gallery: an own hero as he is now, or a veiled one with the fragments collected of him.
#pragma once

#include "engine/ui/Widget.h"

namespace engine {
class Armature;
}
class HeroParam;

class UIHeroCard : public engine::Widget {
public:
    /// `cardLayout` is a fresh "Card_hero".
    static UIHeroCard* create(int templateId, engine::Widget* cardLayout) {
        return engine::create<UIHeroCard>(templateId, cardLayout);
    }
    bool init(int templateId, engine::Widget* cardLayout);

    /// Reads the hero, or his fragments, anew.
    void updateUI();

    int getTemplateId() const { return mTemplateId; }
    /// His attribute class, "tagTyp". Like the job it is −1 for a template that the tables lack.
    int getHeroType() const { return mHeroType; }
    int getHeroJobType() const { return mJobType; }
    int getDebrisNum() const;
    bool isRecruitable() const;
    bool isMainHero() const;
    /// Null when the player doesn't own him.
    HeroParam* getHeroParam() const;
    engine::Widget* getCardRoot() const { return mRoot; }

private:
    using Widget::init;

    void showOwned(const HeroParam& hero);
    void showUnowned();

    void setHeroName(const std::string& name);
    void setHeroJobType(int job);
    void setQuality(int quality);
    void setStars(int stars);
    void setResId(int resId);
    void setLevel(int level);
    /// A negative number hides both.
    void setDebrisNum(int owned, int needed);
    void setRecruitVisible(bool visible);
    void setPointVisible(bool visible);
    void setGray(bool gray);

    engine::Widget* mRoot = nullptr;
    engine::Armature* mRecruitLight = nullptr;
    int mTemplateId = -1;
    int mHeroType = -1;
    int mJobType = -1;
};
