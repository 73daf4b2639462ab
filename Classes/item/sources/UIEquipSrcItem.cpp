/*
 * Builds a button row out of named child pictures, which are made on first use and found again by
 * name, so a setter can be called repeatedly on one row. create() loads the base image and both
 * state images; after that the press callbacks just switch which state image is visible. The
 * setters place their parts by the row's content size, which setStateImg() settles first.
 */
#include "item/sources/UIEquipSrcItem.h"

#include "Utils/DisplayConstants.h"
#include "Utils/Format.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace {

constexpr char kAtRest[] = "Img_Normal";
constexpr char kPressed[] = "Img_Pressed";
constexpr char kName[] = "Lab_Barrier";

}  // namespace

UIEquipSrcItem* UIEquipSrcItem::create(const std::string& image, const std::string& normalStateImage,
                                       const std::string& pressedStateImage) {
    auto* row = engine::create<UIEquipSrcItem>();
    row->loadTextures(image, image, "");
    row->setStateImg(normalStateImage, pressedStateImage);
    return row;
}

void UIEquipSrcItem::setStateImg(const std::string& normal, const std::string& pressed) {
    Picture* atRest = needPicture(kAtRest, normal, 5);
    // A row that got no width from its base image takes the resting picture's size; offsets from
    // the right edge would otherwise start from zero.
    if (getContentSize().width <= 0) setContentSize(atRest->getContentSize());
    atRest->setPosition(getContentSize().middle());
    needPicture(kPressed, pressed, 5)->setPosition(getContentSize().middle());
    showState(false);
}

void UIEquipSrcItem::setBarrierName(const std::string& name) {
    if (Node* old = getChildByName(kName)) removeChild(old);
    auto* label = Text::create(name, kCommonFont, 30);
    label->setTextColor({229, 240, 52});
    const Size size = label->getContentSize();
    // Half the label's width is taken off so that names of different lengths end at the same
    // distance from the right edge: in a row 600 wide, a label of 200 stands at 450.
    label->setPosition(getContentSize().width - 50 - size.width / 2, size.height);
    addChild(label, 9, kName);
}

std::string UIEquipSrcItem::getChapterImgName(int chapterId) {
    // The last four digits pick the picture, so 10012 and 20012 both use number 12.
    return chapterId < 1 ? "" : format("Image/UIEquip/icon/img_zhuangjie_%d.png", chapterId % 10000);
}

void UIEquipSrcItem::setChapterId(int chapterId) {
    if (chapterId < 1) return;
    const Size size = getContentSize();
    needPicture("Img_Chapter", getChapterImgName(chapterId), 4)->setPosition(size.width / 4, size.height / 3);
}

void UIEquipSrcItem::setBarrierOpenFlag(bool open) {
    mBarrierOpen = open;
    Picture* mark = needPicture("Img_Barred", "Image/Icon/global/img_weikaiqi.png", 4);
    mark->setPosition(getContentSize().width - 100, getContentSize().height * 2 / 3);
    mark->setVisible(!open);
}

void UIEquipSrcItem::onPressStateChangedToNormal() {
    Button::onPressStateChangedToNormal();
    showState(false);
}

void UIEquipSrcItem::onPressStateChangedToPressed() {
    Button::onPressStateChangedToPressed();
    showState(true);
}

void UIEquipSrcItem::showState(bool pressed) {
    if (Node* picture = getChildByName(kAtRest)) picture->setVisible(!pressed);
    if (Node* picture = getChildByName(kPressed)) picture->setVisible(pressed);
}

Picture* UIEquipSrcItem::needPicture(const std::string& name, const std::string& path, int zOrder) {
    if (!getChildByName(name)) addChild(Picture::create(), zOrder, name);
    // The cast holds because the names passed here belong to pictures; the text label's name is
    // never among them.
    auto* picture = static_cast<Picture*>(getChildByName(name));
    picture->loadTexture(path);
    return picture;
}
