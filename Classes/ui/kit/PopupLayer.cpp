/*
 * Builds a popup from one layout and puts finished popups on the running scene. A subclass calls
 * initPopup in its own init and may use getRoot only after that has succeeded. Showing is a
 * separate step, which does nothing without a popup or a running scene.
 */
#include "ui/kit/PopupLayer.h"

#include "engine/scene/Director.h"
#include "engine/ui/LayoutReader.h"
#include "ui/boxes/Asker.h"
#include "ui/controls/ButtonUtils.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/AskServer.h"
#include "ui/kit/Layouts.h"

bool PopupLayer::initPopup(const std::string& layout, const std::string& board, const std::string& close) {
    mRoot = engine::LayoutReader::load(layout);
    if (!mRoot || !ModalLayer::init()) return false;
    renewWhenOld();
    fitToScreen(mRoot);
    addChild(mRoot);
    if (!board.empty()) ActionCreator::runCommDlgAction(mRoot->need<engine::Widget>(board), nullptr);
    if (!close.empty()) bindButton(mRoot->need<engine::Widget>(close), [this] { dispose(); });
    return true;
}

void showPopup(engine::Node* popup, int zOrder) {
    engine::Scene* scene = engine::Director::getInstance().getRunningScene();
    if (popup && scene) scene->addChild(popup, zOrder);
}

void showPopupFor(engine::Node* asker, engine::Node* popup, int zOrder) {
    showPopup(popup, zOrder);
    if (popup) goWithAsker(popup, asker);
}
