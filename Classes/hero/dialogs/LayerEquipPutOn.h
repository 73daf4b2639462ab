/// Offers a hero a piece of equipment that nobody wears. The hero screen's controller applies the reply.
#pragma once

#include "core/Observer.h"
#include "ui/kit/PopupLayer.h"

struct tagTOOL_INFO;

class LayerEquipPutOn : public PopupLayer, public Observer {
public:
    /// The item by its own id.
    static LayerEquipPutOn* create(int heroId, int itemId) {
        return engine::create<LayerEquipPutOn>(heroId, itemId);
    }
    bool init(int heroId, int itemId);
    void updateSelf(void* param) override;

private:
    using PopupLayer::init;

    void showItem(const tagTOOL_INFO& item);
    void showAttributes(const tagTOOL_INFO& item);
};
