/*
 * Lays a framed web page over the middle of the screen, with a close button as the only control
 * made here. All places are reckoned from the visible area, origin included.
 */
#include "ui/pages/LayerCustomerService.h"

#include "core/login/platform/HttpPublisher.h"
#include "engine/scene/Director.h"
#include "engine/ui/Button.h"
#include "engine/ui/Picture.h"
#include "engine/ui/WebView.h"
#include "ui/controls/ButtonUtils.h"

bool LayerCustomerService::init() {
    if (!ModalLayer::init()) return false;
    initUI();
    return true;
}

void LayerCustomerService::initUI() {
    engine::Size size = engine::Director::getInstance().getVisibleSize();
    engine::Vec2 origin = engine::Director::getInstance().getVisibleOrigin();
    constexpr float kRim = 26;
    auto* window = engine::Picture::create("Image/Look/window_small.png");
    window->setNineSlice(true, {76, 76, 76, 76});
    // The frame is 26 points larger than the page on each side: at a visible width of 1000 the
    // page takes 800 and the window 852.
    window->setContentSize({0.8f * size.width + 2 * kRim, 0.8f * size.height + 2 * kRim});
    window->setPosition(origin + size.middle());
    addChild(window);

    auto* page = engine::WebView::create();
    page->setContentSize(size * 0.8f);
    page->setPosition(origin + size.middle());
    page->loadUrl(HttpPublisher::getInstance()->getCustomerServiceSystemUrl());
    addChild(page);

    // On the page's top edge, at its right end, but never beyond the screen's.
    auto* close = engine::Button::create("Image/Icon/global/btn_close.png");
    const float half = close->getContentSize().height / 2;
    // The centred page ends at 0.5 + 0.4 = 0.9 of the screen. At height 640, a button 100 high
    // would want 626 and is held at 590.
    close->setPosition(origin.x + 0.9f * size.width,
                       origin.y + std::min(0.9f * size.height + half, size.height - half));
    bindButton(close, [this] { dispose(); });
    addChild(close, 0, "Button_guanbi");
}
