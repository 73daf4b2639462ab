/// The creation of a role: one of two heroes, and a name for him or her.
#pragma once

#include <string>
#include <vector>

#include "core/Observer.h"
#include "engine/scene/Layer.h"

namespace engine {
class Armature;
class Picture;
class Scene;
class Widget;
}  // namespace engine
class EditBoxEx;
class SpineAnimation;

class LayerCreateRole : public engine::Layer, public Observer {
public:
    static engine::Scene* createScene();
    static LayerCreateRole* create() { return engine::create<LayerCreateRole>(); }
    LayerCreateRole();

    bool init() override;
    /// New random names have come.
    void updateSelf(void* param) override;

private:
    /// What the screen knows of each of the two heroes.
    struct Hero {
        int id;
        std::string pictures;
        std::vector<std::string> actions = {};
        engine::Widget* button = nullptr;
        SpineAnimation* figure = nullptr;
        size_t nextAction = 0;
        std::vector<std::string> names = {};
        size_t nextName = 0;
    };

    ~LayerCreateRole() override = default;

    void initUI();
    void initAnimation();
    void initSkeleton();
    /// The chosen hero shows the next thing that he or she can do.
    void setSkeletonAction();
    void selectMaleHero(bool withEffects) { selectHero(true, withEffects); }
    void selectFemaleHero(bool withEffects) { selectHero(false, withEffects); }
    void selectHero(bool male, bool withEffects);
    void playSelectAni();
    void setRoleName();
    void onBtnStart();
    Hero& chosen() { return mMaleSelected ? mMale : mFemale; }

    Hero mMale;
    Hero mFemale;
    bool mMaleSelected = false;
    engine::Widget* mMain = nullptr;
    engine::Widget* mHeroPanel = nullptr;
    engine::Armature* mChoiceEffect = nullptr;
    engine::Armature* mAppearEffect = nullptr;
    engine::Picture* mPortrait = nullptr;
    std::vector<engine::Picture*> mInformation;
    std::vector<engine::Vec2> mInformationPlaces;
    EditBoxEx* mName = nullptr;
};
