#include "ui/CustomGoldTips.h"

#include "engine/scene/Director.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/Text.h"
#include "ui/ActionCreator.h"
#include "ui/ButtonUtils.h"
#include "ui/Screens.h"

bool CustomGoldTips::init() {
    if (!ModalLayer::init()) return false;
    auto* root = engine::LayoutReader::load("Image/UImall/UImall_notenough.ExportJson");
    if (!root) return false;
    root->setContentSize(engine::Director::getInstance().getVisibleSize());
    root->setPosition(engine::Director::getInstance().getVisibleOrigin());
    addChild(root);

    ActionCreator::runCommDlgAction(root->need<engine::Widget>("img_di"), nullptr);
    root->need<engine::Text>("lab_chongzhitishi")->setFontName("fonts/FZZhengHeiS-B-GB.ttf");
    bindButton(root->need<engine::Widget>("btn_kaolv"), [this] { dispose(); });
    bindButton(root->need<engine::Widget>("btn_chongzhi"), [this] {
        setVisible(false);
        dispose();
        Screens::pushVip(VipPanel::Recharge);
    });
    return true;
}
