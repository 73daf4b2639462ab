/// The popup that lists where an item can be had; a tap on a row leads there.
#pragma once

#include "ui/kit/PopupLayer.h"

struct EquipSourceItem;

class LayerEquipSource : public PopupLayer {
public:
    static LayerEquipSource* create() { return engine::create<LayerEquipSource>(); }
    bool init() override;

    void showSrc(int templateId);
    /// Empty for a kind that isn't known.
    static std::string getSrcImgName(int kind);

private:
    engine::Node* createRow(const EquipSourceItem& source);
    void onBtnSrcItem(const EquipSourceItem& source, bool barrierOpen);
};
