#include "modes/tower/trial/BuffNode.h"

#include "ui/Kit.h"

using namespace engine;

bool BuffNode::init(const tagUI_BUFF_PARAM& buff, std::function<void()> onTap) {
    Panel* root = LayoutReader::need("Image/UINewtower/UINewtower_buff.ExportJson");
    setName("BuffNode_" + std::to_string(buff.buffId));
    setContentSize(root->getContentSize());
    addChild(root);

    auto* card = need<Button>("Btn_Buff_Card");
    const std::string look = format("Image/UINewtower/Icon/btn_buff%d", buff.index % 3 + 1);
    card->loadTextureNormal(look + "_1.png");
    card->loadTexturePressed(look + "_2.png");
    bindButton(card, std::move(onTap));
    setDeliberate({card});
    setPicture(this, "Img_Icon", format("Image/Icon/Buff/%d.png", buff.buffId));
    setText(this, "Lab_Name", buff.name);
    setText(this, "Lab_Desc", buff.capTxt);
    setText(this, "Lab_Cost", buff.cost);
    return true;
}

void BuffNode::updateState(bool available) {
    setShown(this, "Img_Bought", !available);
    need("Btn_Buff_Card")->setTouchEnabled(available);
}
