/*
 * Gives the smithy's pages their lazy drawing, their row of materials and their effects. The
 * effects are laid over mPanel at one depth and report their progress through callbacks, which the
 * pages chain to decide when to draw anew. Whatever floatUp puts there shares one name, by which
 * sweepFloating finds it again. The derived page must set mPanel before it is shown or plays an
 * effect.
 */
#include "item/smithy/window/SmithyPage.h"

#include "Utils/DisplayConstants.h"
#include "engine/scene/Actions.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/window/EquipLooks.h"
#include "item/smithy/window/LayerSmithy.h"
#include "ui/Kit.h"
#include "ui/icons/UIToolHeader.h"
#include "ui/kit/Armatures.h"

using namespace engine;

namespace {

constexpr int kEffectZ = 9;
constexpr char kFloating[] = "Floating";

// A sequence takes an action at each place, so a missing callback becomes a wait of no length.
Action* callIfAny(std::function<void()> function) {
    return function ? call(std::move(function)) : delay(0);
}

}  // namespace

void SmithyPage::show(bool shown) {
    mPanel->setVisible(shown);
    // A hidden page keeps its flag, so however often it was made stale, it is drawn once when it
    // is next shown.
    if (shown && std::exchange(mStale, false)) redraw();
}

void SmithyPage::showMaterials(Widget* place, const SmithyMaterials& materials) {
    place->removeAllChildren();
    place->stopAllActions();
    place->setScale(1);
    place->setOpacity(255);
    constexpr float kStep = 116;
    // Centres the row: with three materials the first lies 116 * 2 / 2 = 116 left of the middle.
    // std::ssize is signed, so an empty list doesn't wrap around.
    Vec2 at = place->getContentSize().middle() - Vec2{kStep * (std::ssize(materials) - 1) / 2, 0};
    for (auto [templateId, material] : materials) {
        auto* icon = UIToolHeader::create(templateId);
        if (!icon) continue;
        const bool lacking = material.held < material.needed;
        icon->setPosition(at);
        icon->setAddCornerIcon(lacking);
        icon->setBottomNum(format("%d/%d", material.held, material.needed));
        icon->setBottomNumColor(lacking ? kLacking : Rgb{84, 221, 81});
        if (lacking) bindButton(icon, [this, id = templateId] { mSmithy.onGetTools(id); });
        place->addChild(icon, 0, format("Material_%d", templateId));
        at.x += kStep;
    }
}

Armature* SmithyPage::playOver(const char* widget, const std::string& name, const std::string& movement,
                               std::function<void()> done) {
    const Widget* below = mPanel->need(widget);
    auto* armature = loadArmature(name);
    armature->setPosition(
        mPanel->convertToNodeSpace(below->convertToWorldSpace(below->getContentSize().middle())));
    armature->onMovement = [armature, done = std::move(done)](MovementEvent, const std::string&) {
        if (done) done();
        armature->removeFromParent();
    };
    mPanel->addChild(armature, kEffectZ);
    armature->play(movement, Armature::Loop::Once);
    return armature;
}

void SmithyPage::floatUp(Node* node, Vec2 from, std::function<void()> risen, std::function<void()> gone) {
    node->setAnchorPoint({0.5f, 0.5f});
    node->setPosition(from);
    mPanel->addChild(node, kEffectZ, kFloating);
    // Rises 21 + 5 + 102 + 22 = 150 in 1.4 seconds; `risen` is called after the first 0.4.
    node->runAction(
        sequence({easeSineOut(together({scaleTo(0.2f, 1.5f), moveBy(0.2f, {0, 21})})),
                  easeSineIn(together({scaleTo(0.2f, 1), moveBy(0.2f, {0, 5})})), callIfAny(std::move(risen)),
                  moveBy(0.8f, {0, 102}), together({fadeOut(0.2f), moveBy(0.2f, {0, 22})}), removeSelf(),
                  callIfAny(std::move(gone))}));
}

bool SmithyPage::sweepFloating() {
    bool swept = false;
    // Loops because several nodes can float at once under the same name, such as the picture of a
    // critical strengthening and the line with the levels.
    for (; Node* node = mPanel->findChild(kFloating); swept = true)
        node->removeFromParent();
    return swept;
}

void SmithyPage::floatGain(const std::vector<tagAttrParam>& attrs, int times, std::function<void()> gone) {
    if (attrs.empty()) {
        if (gone) gone();
        return;
    }
    const tagAttrParam& attr = attrs.front();
    auto* line = Widget::create();
    line->setContentSize({220, 50});
    if (const std::string icon = mSmithy.getAttrIcon(attr.attrType); !icon.empty())
        addPicture(line, icon, {20, 25});
    // The gain is that of one level: 12 over 5 levels is formatted as 60.
    auto* text =
        Text::create(attr.name + " +" + formatAttribute(attr.attrType, attr.gain * times), kCommonFont, 30);
    text->setTextColor({142, 239, 63});
    text->setOutline({0, 0, 0}, 2);
    text->setAnchorPoint({0, 0.5f});
    text->setPosition(45, 25);
    line->addChild(text);
    floatUp(line, {305, 350}, nullptr, std::move(gone));
}

int SmithyPage::getTemplateId() const {
    return ToolModel::getInstance()->getToolTemplateId(mSmithy.getItemId());
}
