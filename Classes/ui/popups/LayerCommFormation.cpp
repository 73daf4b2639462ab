#include "ui/popups/LayerCommFormation.h"

#include "Utils/ResourceLoader.h"
#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

constexpr size_t kCells = 9;
constexpr float kNameWidth = 190;

UIToolHeader* createHead(int resId) {
    return UIToolHeader::create(ResourceUtils::getSmallIconPath(resId), UIToolHeader::kNoTool);
}

/// Null for one whom the tables don't know.
UIToolHeader* createCellIcon(matrixData cell, bool isMonster) {
    if (cell.id < 0) return UIToolHeader::create();
    auto* tables = DataManager::getInstance();
    int templateId = cell.id / 100;
    RowData* row =
        isMonster ? tables->searchMonsterById(cell.id) : tables->searchStarUpById(templateId, cell.stars);
    if (!row) return nullptr;
    UIToolHeader* icon = createHead(isMonster ? row->getIntData("resID") : templateId);
    icon->setStarsNum(isMonster ? row->getIntData("qua") : cell.stars, kStarsInsideBottom);
    icon->setQuaCornerIcon(cell.id, isMonster);
    return icon;
}

}  // namespace

bool LayerCommFormation::init(const PVP_PLAYER_DATA& data) {
    if (!initPopup("Image/UICommFormation/UICommFormation.ExportJson", "details", "Button_close"))
        return false;
    Panel* root = getRoot();
    putIcon(root->need<Widget>("Panel_hero_1"), createHead(data.resID))->setLvl(data.level);
    setPlainText(root, "Label_name", data.name, kNameWidth);
    setPlainText(root, "Label_faction_1", data.group, kNameWidth);
    setText(root, "Label_force_1", data.atk);

    auto* name = root->need<Widget>("Label_name");
    auto* vip = root->need<Picture>("Image_VIP");
    vip->loadTexture("Image/Icon/vip/btn_VIP" + std::to_string(data.vipLevel) + ".png");
    vip->setPositionX(name->getPositionX() + name->getContentSize().width + 10);

    for (size_t i = 0; i < std::min(data.matrixIds.size(), kCells); ++i)
        putIcon(root->need<Widget>("Panel_hero_" + std::to_string(i + 2)),
                createCellIcon(data.matrixIds[i], data.id < 0));
    return true;
}

void LayerCommFormation::onExit() {
    ResourceLoader::removeUIResource("UICommFormation");
}
