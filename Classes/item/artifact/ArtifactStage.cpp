/*
 * Draws the chosen artifact with its name, its gems and its light. initUI() runs once and creates
 * the pictures and all gems; after that each show() only swaps textures, toggles visibility and
 * replaces the lights. Nodes are found again by the names they were given here, so a name has to
 * change in both places.
 */
#include "item/artifact/ArtifactStage.h"

#include "engine/scene/Actions.h"
#include "item/artifact/ArtifactParam.h"
#include "ui/Kit.h"
#include "ui/kit/Armatures.h"

using namespace engine;

namespace {

const std::string kPictures = "Image/UIArtifacts/image/";
constexpr int kFloating = 999;  // the action's tag

Picture* addCentred(Node* parent, const std::string& name, const std::string& path, int zOrder = 0) {
    Picture* picture = addPicture(parent, path, parent->getContentSize().middle(), zOrder);
    picture->setName(name);
    return picture;
}

Armature* addLight(Node* stage, const std::string& name, const std::string& armature, int zOrder) {
    Armature* light = playArmature(stage, armature, "Animation1");
    light->setName(name);
    light->setZOrder(zOrder);
    return light;
}

// Does nothing when no such light is there, so callers needn't know what was shown before.
void removeLight(Node* stage, const std::string& name) {
    if (Node* light = stage->getChildByName(name)) light->removeFromParent();
}

}  // namespace

std::string ArtifactStage::getPicturePath(int order) {
    return kPictures + format("img_shenqi1000%d.png", order);
}

std::string ArtifactStage::getGemPath(int order) {
    return kPictures + format("img_baoshi_%d.png", order);
}

void ArtifactStage::initUI(Widget* window) {
    mBorn = window->need("Pnl_Born");
    mName = addCentred(window->need("Img_Name"), "ArtifactName", "");
    mName->setAnchorPoint({0.5f, 0.4f});
    mPicture = addCentred(mBorn, "ImgArtifact", "", -1);
    mPicture->setAnchorPoint({0.5f, 0.55f});
    for (int order = 1; order <= kMost; ++order)
        for (int gem = 1; gem <= kMost; ++gem) {
            // The gem goes in before its cover, which showGems() hides once the condition is met.
            addCentred(getGemSlot(order, gem), "Image_Gem", getGemPath(gem));
            addCentred(getGemSlot(order, gem), "Image_ZheZhao", kPictures + "img_baoshi_zhezhao.png");
        }
}

Widget* ArtifactStage::getGemSlot(int order, int gem) const {
    // Artifact 2 with gem 3 gives "Pnl_10002/Img_10003". The pattern fits single digits only,
    // which kMost keeps to.
    return mBorn->need(format("Pnl_1000%d/Img_1000%d", order, gem));
}

void ArtifactStage::show(const ArtifactParam& artifact) {
    mName->loadTexture(kPictures + format("img_name1000%d.png", artifact.id));
    mPicture->loadTexture(getPicturePath(artifact.id));
    setImageGray(mPicture, !artifact.actived);
    showGems(artifact);
    doArtifactAni(artifact);
}

void ArtifactStage::showGems(const ArtifactParam& artifact) {
    // Gems are shown for a sleeping artifact only; the panels of the others are hidden.
    for (int order = 1; order <= kMost; ++order)
        setShown(mBorn, format("Pnl_1000%d", order), order == artifact.id && !artifact.actived);
    for (int gem = 1; gem <= kMost; ++gem) {
        Widget* slot = getGemSlot(artifact.id, gem);
        // With three conditions, slots 4 and 5 are hidden. The visibility test on the next line
        // also keeps the index within the conditions.
        slot->setVisible(gem <= std::ssize(artifact.activeCondition));
        if (slot->isVisible()) setShown(slot, "Image_ZheZhao", !artifact.activeCondition[gem - 1].done());
    }
}

void ArtifactStage::doArtifactAni(const ArtifactParam& artifact) {
    // The bobbing may have been stopped halfway, so the picture is put back in the middle;
    // otherwise it would drift a little with each change of artifact.
    mPicture->stopActionByTag(kFloating);
    mPicture->setPosition(mBorn->getContentSize().middle());
    removeLight(mBorn, "Ani_Back");
    removeLight(mBorn, "Ani_Front");
    if (!artifact.actived) return removeLight(mBorn, "Ani_Common");

    // The circle is the same for all artifacts, so it keeps turning from one awake artifact to the
    // next. The depths stack up as circle -3, back light -2, picture -1, front light 0.
    if (!mBorn->getChildByName("Ani_Common"))
        addLight(mBorn, "Ani_Common", "AniSQ_CIRCLE", -3)->setSpeed(0.5f);
    addLight(mBorn, "Ani_Back", format("AniSQ_1000%d_Back", artifact.id), -2);
    addLight(mBorn, "Ani_Front", format("AniSQ_1000%d_Front", artifact.id), 0);
    // Up 6, down 12 and up 6 add up to 0, so each round ends where it began and can repeat
    // forever.
    Action* bob = sequence({moveBy(1.5f, {0, 6}), moveBy(3, {0, -12}), moveBy(1.5f, {0, 6})});
    mPicture->runAction(repeatForever(bob)->setTag(kFloating));
}
