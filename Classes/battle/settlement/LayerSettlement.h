/// The outcome of a battle over its stage: stars and loot after a victory, ways to grow stronger after a
/// defeat. A tap leads on: to a new hero, to a new level, and out of the battle.
#pragma once

#include <vector>

#include "battle/tagSettlementInfo.h"
#include "engine/scene/Layer.h"

namespace engine {
class Armature;
class Bone;
class Panel;
class Text;
}  // namespace engine
class SceneFight;
class UIToolHeader;

class LayerSettlement : public engine::Layer {
public:
    /// To be added to the battle's scene.
    static LayerSettlement* create(const tagSettlementInfo& info) {
        return engine::create<LayerSettlement>(info);
    }
    bool init(const tagSettlementInfo& info);

private:
    using Node::init;
    SceneFight* getScene() const;
    engine::Armature* addArmature(const std::string& name, const std::string& movement, int zOrder);
    engine::Node* addPicture(const std::string& path, engine::Vec2 place, int zOrder);
    engine::Text* addText(const std::string& words, float size, engine::Rgb color, engine::Vec2 place);

    // A victory.
    void countStars();
    void showScore(engine::Armature* stars);
    void showGains();
    void showCompletion();
    void showItems();
    void runItemAnimation(size_t index);
    void shiningStar(UIToolHeader* icon);
    void showGlobalExp();
    void showGlobalLevelUp(int cell, engine::Vec2 place);

    // A defeat.
    void showDefeat();
    void enableTouch(engine::Bone* bone, void (*enter)());

    void showTouchContinue();
    void onLayerTouched();
    void goOn();

    tagSettlementInfo mInfo;
    engine::Panel* mRoot = nullptr;
    engine::Size mSize;
    std::vector<UIToolHeader*> mIcons;  // from the left
};
