/*
 * Opens a popup layout and fills its frame widget with the notice page for this channel. The page
 * is the frame's child, so its position is in the frame's own coordinates.
 */
#include "ui/pages/LayerGameBoard.h"

#include "Utils/SystemUtils.h"
#include "core/GameSettings.h"
#include "engine/ui/WebView.h"

bool LayerGameBoard::init() {
    if (!initPopup("Image/UILoginnew/UILoginnew_gonggao.ExportJson", "", "Button_guanbi")) return false;
    auto* frame = getRoot()->need("webViewP");
    auto* page = engine::WebView::create();
    page->setContentSize(frame->getContentSize());
    page->setPosition(frame->getContentSize().middle());
    page->loadUrl(GameSettings::getInstance().accountHost +
                  "/userver/game/notice?sid=" + std::to_string(SystemUtils::getChannelId()));
    frame->addChild(page);
    return true;
}
