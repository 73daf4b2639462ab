/// A chooser of two pages: the male hero, and the female one.
#pragma once

#include "engine/scene/Layer.h"

namespace engine {
class CheckBox;
class PageView;
class Widget;
enum class TouchEventType;
}  // namespace engine

class LayerRoleSelect : public engine::Layer {
public:
    static LayerRoleSelect* create() { return engine::create<LayerRoleSelect>(); }
    bool init() override;

    /// 0 is the male hero, 1 the female one; others change nothing.
    void selectRole(int role);
    void selectRoleMale();
    void selectRoleFemale();

private:
    /// The widgets of one hero.
    struct Role {
        engine::CheckBox* box = nullptr;
        engine::Widget* button = nullptr;

        void setChosen(bool chosen) const;
    };

    void onPageRole(engine::PageView* sender, int page);
    void onSelectRole(engine::CheckBox* sender, bool selected);
    void onBtnRole(engine::Widget* sender, engine::TouchEventType type);
    void turnTo(int role);

    engine::PageView* mPages = nullptr;
    Role mMale;
    Role mFemale;
};
