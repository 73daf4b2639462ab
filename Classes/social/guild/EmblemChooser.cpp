#include "social/guild/EmblemChooser.h"

#include "social/guild/MyGroupModel.h"
#include "ui/Kit.h"

using namespace engine;

bool EmblemChooser::init(int current, const std::string& frame, OnChosen onChosen) {
    if (!initPopup("Image/UIGang/UIGang_Flag.ExportJson", "Img_Flag", "Btn_Close")) return false;
    mOnChosen = std::move(onChosen);
    auto* view = getRoot()->need<ScrollView>("ScrollView_Icon");
    CustomScrollBar::addTo(view);
    fillGrid(view, {{130, 130}, 4}, MyGroupModel::getFlagNum(), [&](int index) {
        const int emblemId = index + 1;
        auto* button = Button::create(MyGroupModel::getGroupIconPath(emblemId));
        button->setName(format("Btn_Emblem%d", emblemId));
        button->setScale(0.5f);
        bindButton(button, [this, emblemId] {
            if (mOnChosen(emblemId)) dispose();
        });
        if (emblemId == current) {
            auto* mark = Picture::create(frame);
            mark->setScale(2);
            mark->setPosition(button->getContentSize().width / 2, button->getContentSize().height / 2);
            button->addChild(mark, -1, "flagTempBg");
        }
        return button;
    });
    return true;
}
