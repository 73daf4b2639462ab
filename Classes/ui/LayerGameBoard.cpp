#include "ui/LayerGameBoard.h"

#include "Utils/SystemUtils.h"
#include "core/GameSettings.h"
#include "engine/scene/Director.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/WebView.h"
#include "ui/ButtonUtils.h"

bool LayerGameBoard::init() {
    return ModalLayer::init() && initUI();
}

bool LayerGameBoard::initUI() {
    auto* root = engine::LayoutReader::load("Image/UILoginnew/UILoginnew_gonggao.ExportJson");
    if (!root) return false;  // without its button it could never be closed
    root->setContentSize(engine::Director::getInstance().getVisibleSize());
    root->setPosition(engine::Director::getInstance().getVisibleOrigin());
    addChild(root);
    bindButton(root->need<engine::Widget>("Button_guanbi"), [this] { dispose(); });

    auto* frame = root->need<engine::Widget>("webViewP");
    auto* page = engine::WebView::create();
    page->setContentSize(frame->getContentSize());
    page->setPosition(frame->getContentSize().middle());
    page->loadUrl(GameSettings::getInstance().accountHost +
                  "/userver/game/notice?sid=" + std::to_string(SystemUtils::getChannelId()));
    frame->addChild(page);
    return true;
}
