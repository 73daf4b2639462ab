/// The large card of a hero: picture, name, stars, class and five skills that tell of themselves when pressed.
#pragma once

#include <array>
#include <string>

#include "engine/scene/Node.h"

namespace engine {
class CheckBox;
class Picture;
class Widget;
}  // namespace engine
class HeroParam;
class RowData;

class UICardHead : public engine::Node {
public:
    /// `showOwned`: stars, skills and their locks are those of the player's own hero. `showTemplateName`: the
    /// plain name, even when he has the hero.
    static UICardHead* create(int templateId, bool showOwned, bool showTemplateName) {
        return engine::create<UICardHead>(templateId, showOwned, showTemplateName);
    }
    bool init(int templateId, bool showOwned, bool showTemplateName);

    /// Fills the card anew, after the hero has changed.
    void updataUi();

    engine::Picture* getStarImgByStarLevel(int star) const;   ///< 1 to 6
    engine::Picture* getSkillImgBySkillType(int type) const;  ///< 1 to 5
    /// All that is seen of the card, standing on its middle.
    engine::Widget* getFace() const;

private:
    using Node::init;
    static constexpr int kSlots = 5;

    struct Slot {
        int iconSkillId = -1;
        int skillId = -1;  ///< the one that the panel describes: an own hero's may have grown
        bool veiled = false;
        std::string condition;  ///< what opens it; empty when it is open
    };

    void showPicture();
    void showName(const RowData* base, const HeroParam* hero);
    Slot readSlot(int slot, const RowData* base, const HeroParam* hero) const;
    Slot readProtagonistSlot(int slot, const HeroParam& hero) const;
    void setSkill(int slot, Slot skill);
    engine::CheckBox* getSkillButton(int slot) const;
    void selectSkill(int slot);  ///< -1: none
    void showSkillPanel(int slot, const RowData& skill);

    engine::Widget* mRoot = nullptr;
    engine::Widget* mPanel = nullptr;
    std::array<Slot, kSlots> mSlots;
    int mTemplateId = 0;
    bool mShowOwned = false;
    bool mShowTemplateName = false;
};
