#include "maincity/tasks/MainTaskNode.h"

#include <cmath>

#include "Utils/ResourceUtils.h"
#include "Utils/StringFormat.h"
#include "item/backpack/ToolModel.h"
#include "maincity/tasks/MainTaskParam.h"
#include "ui/Kit.h"
#include "ui/icons/UIToolHeader.h"

using namespace engine;

bool MainTaskNode::init(const std::string& normal, const std::string& pressed) {
    loadTextures(normal, pressed, "");
    addChild(LayoutReader::need("Image/UITask/UITask_info.ExportJson"));
    return true;
}

void MainTaskNode::setTask(const MainTaskParam& task) {
    const bool claimable = task.isActivedTask();
    setName(format("Task_%d", task.id));
    putInto(need<Widget>("Panel_renwutubiao"),
            UIToolHeader::create(ResourceUtils::getTaskIconPath(task.resId), UIToolHeader::kNoTool));
    setText(this, "Label_renwuming", task.missName);
    setText(this, "Label_miaoshu", task.missInfo);

    auto* progress = need<Text>("Label_jindukuohao1");
    progress->setVisible(task.hasProgress());
    progress->setString(format("(%d/%d)", task.progress, task.amount1));
    progress->setTextColor(claimable ? Rgb{53, 240, 43} : Rgb{195, 195, 195});

    setShown(this, "Button_qianwang", task.hasGoto() && !claimable);
    setShown(this, "Image_lingjiangli", claimable && !task.isGetPowerTask());
    setShown(this, "Image_lingtili", claimable && task.isGetPowerTask());
    setShown(this, "Image_shijianweidao", !claimable && task.isGetPowerTask());
    addRewardInfo(task);
}

void MainTaskNode::addRewardInfo(const MainTaskParam& task) {
    auto* strip = need<Widget>("Panel_jiangli");
    const float y = std::floor(strip->getContentSize().height / 2);
    float x = 5;
    auto add = [&](Node* icon, float scale, int amount) {
        icon->setScale(scale);
        icon->setAnchorPoint({0, 0.5f});
        icon->setPosition(x, y);
        strip->addChild(icon);
        x = std::floor(x + icon->getContentSize().width * scale + 5);
        Text* label = addText(strip, StringFormat::formatNumber(amount, false), 22, {255, 255, 255}, {x, y});
        label->setAnchorPoint({0, 0.5f});
        x = std::floor(x + label->getContentSize().width + 30);
    };
    auto addResource = [&](const char* file, float scale, int amount) {
        if (amount > 0) add(Picture::create(ResourceUtils::getIconGlobalPath(file)), scale, amount);
    };

    addResource("img_tili.png", 1, task.strength);
    for (const auto& [toolId, count] : task.rewards) {
        auto* icon =
            UIToolHeader::create(ToolModel::getInstance()->GetToolImgFilename(toolId), UIToolHeader::kNoTool);
        icon->checkChip(toolId);
        add(icon, 0.35f, count);
    }
    addResource("img_yuanbao.png", 1, task.gold);
    addResource("img_yinbi.png", 1, task.coin);
    addResource("img_exp.png", 0.7f, task.exp);
}
