/// The base of popups that are made of one layout.
#pragma once

#include "engine/ui/Panel.h"
#include "ui/boxes/ModalLayer.h"
#include "ui/kit/StackingOrder.h"

class PopupLayer : public ModalLayer {
protected:
    /// Loads and fits the layout, lets the widget `board` pop in, and has the button `close` dispose of the
    /// popup; either may be "". False when the layout is missing: a bare sheet could never be closed.
    bool initPopup(const std::string& layout, const std::string& board = "", const std::string& close = "");
    engine::Panel* getRoot() const { return mRoot; }

private:
    engine::Panel* mRoot = nullptr;
};

/// Adds a popup to the running scene. Null, as from a `create` that failed, is ignored.
void showPopup(engine::Node* popup, int zOrder = stacking::kPopup);
/// One by which a page or window asks for something, and which goes with it.
void showPopupFor(engine::Node* asker, engine::Node* popup, int zOrder = stacking::kPopup);
