/*
 * Holds the pieces that the star camp's screens share: the camp emblem, the camp title, and the
 * labels for stones and totals. The emblem is cloned from a layout and filled from StarsCampModel,
 * so the list must be loaded before one is made. The other helpers write into widgets the caller
 * owns and can be called again when the model changes.
 */
#include "lineup/camp/CampWidgets.h"

#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "lineup/camp/StarsCampController.h"
#include "ui/Kit.h"

using namespace engine;

namespace {

constexpr int kEmblemPatterns = 5;

// Labels count from 1 and the array from 0: numbers[2] goes into the label whose name ends in 3.
void showFour(Widget* root, const std::string& prefix, std::array<int, 4> numbers, const std::string& before,
              const std::string& after) {
    for (size_t i = 0; i < numbers.size(); ++i)
        setText(root, prefix + std::to_string(i + 1), before + std::to_string(numbers[i]) + after);
}

}  // namespace

void askForCamps(Node* screen) {
    askServer(screen, [] {
        if (!StarsCampModel::getInstance()->isLoaded())
            StarsCampController::getInstance()->sendGetStarsCampInfo();
    });
}

Widget* createCampEmblem(int position, bool isOpen) {
    const One_StarsCamp_Attribute& camp = StarsCampModel::getInstance()->getOndeStarCampInfoByWz(position);
    // The layout has five patterns used in turn: position 7 gives 7 % 5 + 1, panel 3. A clone is
    // filled, so the pattern stays unchanged for the next emblem.
    Widget* emblem = LayoutReader::need("Image/UIAstrolabe2/UIAstrolabe2_2.ExportJson")
                         ->need(format("BPanel_Hero_%d", position % kEmblemPatterns + 1))
                         ->clone();
    emblem->setVisible(true);
    emblem->setAnchorPoint({0.5f, 0.5f});
    // The chosen picture serves for both the pressed and the disabled state, so a caller can mark
    // a camp as selected through either.
    const std::string chosen = ResourceUtils::getStarCampDiPathByStr(std::to_string(camp.type) + "a");
    emblem->need<Button>("Button_Astrolabe")
        ->loadTextures(ResourceUtils::getStarCampDiPathById(camp.type), chosen, chosen);
    setShown(emblem, "Image_New", false);
    setShown(emblem, "Image_Open", !isOpen);
    setShown(emblem, "Label_Number", !isOpen);
    setText(emblem, "Label_Number", camp.level);

    for (int place = 0; place < kHeroesInCamp; ++place) {
        const int templateId = camp.heroes[place].templateId;
        Widget* panel = getHeroPanel(emblem, place);
        // Touch is off because nothing is bound here; StarsCampLayerOne turns it on again where it
        // binds the heroes.
        panel->need("Button_Hero")->setTouchEnabled(false);
        Picture* head = addPicture(panel, ResourceUtils::getStarCampPathById(templateId),
                                   panel->getContentSize().middle(), -1);
        head->setScale(0.65f);
        setImageGray(head, !isOpen || !HeroModel::getInstance()->searchHeroByTemplateId(templateId));
    }
    return emblem;
}

Widget* getHeroPanel(Widget* emblem, int place) {
    return emblem->need(format("Panel_Hero_%d", place + 1));
}

Node* putCampTitle(Widget* holder, int type, Vec2 place) {
    // Clearing first lets a caller change the title without stacking pictures.
    holder->removeAllChildren();
    return addPicture(holder, ResourceUtils::getStarCampBuffPathById(type), place);
}

void showStoneName(Widget* root, const std::string& label, const One_Hero_Attribute& hero,
                   const std::string& without) {
    const bool inlaid = hero.hasStone();
    Text* name = root->need<Text>(label);
    // Text, colour and outline are set in both cases, so a label used again keeps nothing of its
    // former look.
    name->setString(inlaid ? hero.stoneName : without);
    name->setTextColor(inlaid ? Rgb{255, 241, 25} : kCampGrey);
    name->setOutline({121, 3, 3}, inlaid ? 2 : 0);
}

void showStoneNumbers(Widget* root, const std::string& prefix, StoneNumbers numbers) {
    showFour(root, prefix, {numbers.atk, numbers.hp, numbers.pdd, numbers.mdd}, "+", "");
}

void showCampNumbers(Widget* root, const std::string& prefix, StoneNumbers numbers, const std::string& before,
                     const std::string& after) {
    showFour(root, prefix, {numbers.atk, numbers.hp, numbers.mdd, numbers.pdd}, before, after);
}

std::string getTemplateName(int templateId) {
    const RowData* row = DataManager::getInstance()->searchCharacterById(templateId);
    return row ? row->getStringData("name") : "";
}
