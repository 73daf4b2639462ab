/*
 * Builds an icon button out of named child nodes: a setter looks its mark up by name, makes it
 * when it is first needed, then loads, places, hides or removes it. No pointers to marks are kept,
 * so the child list is the state, and two setters that use one name share one mark. Places are
 * worked out from the icon's content size at the time of the call, so background and frame come
 * first and marks after them. The setters for counts end in keepNumbersLegible, which runs again
 * when the icon enters the scene and so sees a scale set in between.
 */
#include "ui/icons/UIToolHeader.h"

#include "Utils/DisplayConstants.h"
#include "Utils/DisplayUtils.h"
#include "Utils/ResourceUtils.h"
#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "engine/scene/Actions.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "hero/HeroParam.h"
#include "ui/kit/Armatures.h"

using namespace engine;

namespace {

constexpr char kBackground[] = "Image/Icon/global/bg_tongyong.png";
constexpr char kNormalFrameFile[] = "Image/Icon/global/btn_kuang_zhuangbei_1.png";
constexpr char kSelectedFrameFile[] = "Image/Icon/global/btn_kuang_zhuangbei_2.png";

// The names of the marks.
constexpr char kMain[] = "ICON_MAIN";
constexpr char kNormalFrame[] = "ICON_FRAME";
constexpr char kSelectedFrame[] = "ICON_SELECTED";
constexpr char kChip[] = "ICON_CHIP";
constexpr char kMask[] = "MASK_ICON";
constexpr char kTick[] = "ICON_TICK";
constexpr char kLock[] = "ICON_LOCK";
constexpr char kSkill[] = "ICON_SKILL";
constexpr char kUse[] = "ICON_USE";
constexpr char kRed[] = "ICON_RED";
constexpr char kRedDot[] = "ICON_RED_DOT";
constexpr char kTiedFate[] = "ICON_TIED_FATE";
constexpr char kPlus[] = "ICON_PLUS";
constexpr char kFate[] = "ICON_FATE";
constexpr char kArrow[] = "ICON_ARROW";
constexpr char kDead[] = "ICON_DEAD";
constexpr char kHeroBadge[] = "ICON_QUALITY";
constexpr char kEquipBadge[] = "ICON_ADVANCE";
// One plate for three uses: setNumEx, setCurNumAndNeedNum and setBottomNum all take the plate
// under this name. Whichever comes first decides its picture, and keepNumbersLegible tells the
// uses apart by the text that is present.
constexpr char kCountBack[] = "ICON_COUNT_BACK";
constexpr char kCount[] = "ICON_COUNT";
constexpr char kNeeded[] = "ICON_NEEDED";
constexpr char kBottom[] = "ICON_BOTTOM";
constexpr char kLevelBack[] = "ICON_LEVEL_BACK";
constexpr char kLevel[] = "ICON_LEVEL";
// Lies directly on the icon, while ICON_LEVEL is a child of its plate and is hidden with it.
constexpr char kBareLevel[] = "LvText";
constexpr char kTitle[] = "ICON_TITLE";
constexpr char kBloodBack[] = "ICON_BLOOD_BACK";
constexpr char kBlood[] = "ICON_BLOOD";
// This and the next two are prefixes; a number from 1 up is put behind them, as in ICON_STAR_1.
constexpr char kStar[] = "ICON_STAR_";
constexpr char kEquipStar[] = "ICON_RANK_";
constexpr char kQuench[] = "cl_level_img_";
constexpr char kEquipGlow[] = "AniZhuangbeiEffe";
constexpr char kMaterialGlow[] = "AniCailiaoEffe";

// From back to front: picture, darkening mask, frame, hero badge, other marks, what must lie over
// marks, glow. The lock shares the frame's order, so it stays above the mask.
constexpr int kZMain = 1, kZMask = 4, kZFrame = 5, kZBadge = 8, kZMark = 9, kZOverMarks = 10, kZGlow = 19;
constexpr int kMaxEquipStars = 4, kMaxQuench = 5, kMaxAdvance = 4;
constexpr Rgb kLevelColor{255, 252, 34};

std::string global(const std::string& file) {
    return ResourceUtils::getIconGlobalPath(file);
}

std::string numbered(const char* name, int number) {
    return name + std::to_string(number);
}

// Size, colour and z order count only when the text is made; a later call gets the old text as it
// is. The cast relies on the name belonging to a Text and to no other kind of node.
Text* needText(Node* parent, const char* name, float size, Rgb color, int zOrder) {
    if (Node* text = parent->getChildByName(name)) return static_cast<Text*>(text);
    auto* text = Text::create("", kCommonFont, size);
    text->setTextColor(color);
    parent->addChild(text, zOrder, name);
    return text;
}

// Uses find and not getChildByName, because the count and the level are children of their plates
// and not of the icon itself.
void clearText(Widget* icon, const char* name) {
    if (auto* text = static_cast<Text*>(icon->find(name))) text->setString("");
}

}  // namespace

// --- creation

UIToolHeader* UIToolHeader::createEx(const std::string& pressed, const std::string& normal,
                                     const std::string& normalFrame, const std::string& selectedFrame,
                                     const std::string&) {
    // The frame comes after the background, since setStateImg looks at the size that the
    // background gave. Touch is off until a caller turns it on.
    auto* icon = engine::create<UIToolHeader>();
    icon->loadTextures(normal, pressed, "");
    icon->setStateImg(normalFrame, selectedFrame);
    icon->setTouchEnabled(false);
    return icon;
}

UIToolHeader* UIToolHeader::create() {
    return createEx("", kBackground, kNormalFrameFile, kSelectedFrameFile);
}

UIToolHeader* UIToolHeader::create(int itemId) {
    RowData* item = DataManager::getInstance()->searchToolById(itemId);
    if (!item) return nullptr;
    int quality = item->getIntData("itemQua");
    UIToolHeader* icon = create();
    icon->setMainIcon(ResourceUtils::getSmallIconPath(item->getIntData("resId")));
    icon->setChipMaskIcon(item->getIntData("itemTyp"), quality);
    icon->setIconQua(quality);
    return icon;
}

UIToolHeader* UIToolHeader::create(const std::string& iconPath, int toolId) {
    UIToolHeader* icon = create(iconPath, kNormalFrameFile, kSelectedFrameFile);
    icon->setToolId(toolId);
    // Touch alone brings no tooltip; showTips also wants setTipsEnabled(true).
    icon->setTouchEnabled(toolId != kNoTool);
    return icon;
}

UIToolHeader* UIToolHeader::create(const std::string& iconPath, const std::string& normalFrame,
                                   const std::string& selectedFrame, const std::string&) {
    UIToolHeader* icon = createEx("", kBackground, normalFrame, selectedFrame);
    icon->setMainIcon(iconPath);
    return icon;
}

void UIToolHeader::copyFrom(const Widget& other) {
    // The marks are children and not fields, so just the plain values are left to copy here. The
    // tooltip isn't taken over: it belongs to the icon under the finger.
    Button::copyFrom(other);
    auto& icon = static_cast<const UIToolHeader&>(other);
    mCount = icon.mCount;
    mToolId = icon.mToolId;
    mDisIndex = icon.mDisIndex;
    mSelected = icon.mSelected;
    mTipsEnabled = icon.mTipsEnabled;
}

// --- what all marks share

Picture* UIToolHeader::needMark(const std::string& name, const std::string& path, int zOrder) {
    // The path is ignored for a mark that exists. A picture given through setTiedFateIcon
    // therefore stays when setTiedFateIconFlag(true) shows the mark again.
    if (Picture* mark = findMark(name)) return mark;
    auto* mark = Picture::create(path);
    mark->setPosition(getContentSize().middle());
    addChild(mark, zOrder, name);
    return mark;
}

Picture* UIToolHeader::loadMark(const std::string& name, const std::string& path, int zOrder) {
    Picture* mark = needMark(name, "", zOrder);
    mark->loadTexture(path);
    mark->setVisible(true);
    return mark;
}

Picture* UIToolHeader::switchMark(const std::string& name, bool show, const char* file, int zOrder) {
    // Null when hiding, so callers can use the result both as a test and as the mark to place. A
    // hidden mark stays a child and keeps its place and picture.
    Picture* mark = show ? needMark(name, global(file), zOrder) : nullptr;
    showMark(name, show);
    return mark;
}

void UIToolHeader::showMark(const std::string& name, bool show) {
    if (Node* mark = getChildByName(name)) mark->setVisible(show);
}

void UIToolHeader::removeMark(const std::string& name) {
    removeChild(getChildByName(name));
}

// Lets the mark stick out over the corner by the given distance. With an icon of 100 × 100, a mark
// of 30 × 30 and 10 beyond, the middle of the mark is at 95, 95 and its edges reach 110. Null is
// accepted so that a switchMark result can be passed straight in.
void UIToolHeader::placeTopRight(Node* mark, float beyond) {
    if (!mark) return;
    auto [width, height] = getContentSize();
    mark->setPosition(Vec2{width + beyond, height + beyond} - mark->getContentSize().middle());
}

// --- picture and frames

void UIToolHeader::setMainIcon(const std::string& path) {
    // An empty path leaves the present picture alone.
    if (!path.empty()) needMark(kMain, "", kZMain)->loadTexture(path);
}

void UIToolHeader::setMainIconVisible(bool visible) {
    showMark(kMain, visible);
}

void UIToolHeader::setGray(bool gray) {
    setSpriteGray(findMark(kMain), gray);
}

std::string UIToolHeader::getFilenameByQua(int quality) {
    constexpr const char* kFromGreen[] = {"bg_green.png", "bg_blue.png", "bg_purple.png", "bg_yellow.png",
                                          "bg_red.png"};
    // Quality 2 is the first entry, so 4 gives index 2, bg_purple.png. Qualities outside 2 to 6
    // get the common background.
    return quality >= 2 && quality <= 6 ? global(kFromGreen[quality - 2]) : kBackground;
}

void UIToolHeader::setIconQua(int quality) {
    std::string background = getFilenameByQua(quality);
    loadTextureNormal(background);
    loadTexturePressed(background);
    // A background of another size moves the middle of the icon, so both frames are centred again.
    for (const char* name : {kNormalFrame, kSelectedFrame})
        if (Picture* frame = findMark(name)) frame->setPosition(getContentSize().middle());
}

void UIToolHeader::setStateImg(const std::string& normal, const std::string& selected, const std::string&) {
    Picture* frame = needMark(kNormalFrame, "", kZFrame);
    frame->loadTexture(normal);
    // Without a background picture the icon has no size, and every place worked out from it would
    // be wrong; the frame's size stands in.
    if (getContentSize().width == 0 || getContentSize().height == 0) setContentSize(frame->getContentSize());
    frame->setPosition(getContentSize().middle());
    if (selected.empty()) return;
    // Makes the selected frame, hidden, if it is missing, so the lookup in the next line can't
    // give null. The empty path is replaced there at once.
    setSelectedImg("");
    findMark(kSelectedFrame)->loadTexture(selected);
}

void UIToolHeader::setSelectedImg(const std::string& path) {
    // Only the first call has an effect: a frame that exists keeps its picture and its visibility.
    if (!findMark(kSelectedFrame)) needMark(kSelectedFrame, path, kZFrame)->setVisible(false);
}

void UIToolHeader::setSelected(bool selected) {
    // Both frames must exist before showFrame, which merely switches what is there. mSelected is
    // kept because a press shows the selected frame for a while, and the release goes back to this
    // value.
    needMark(kNormalFrame, kNormalFrameFile, kZFrame);
    setSelectedImg(kSelectedFrameFile);
    mSelected = selected;
    showFrame(selected);
}

void UIToolHeader::showFrame(bool selected) {
    showMark(kNormalFrame, !selected);
    showMark(kSelectedFrame, selected);
}

void UIToolHeader::checkChip(int itemId) {
    if (RowData* item = DataManager::getInstance()->searchToolById(itemId))
        setChipMaskIcon(item->getIntData("itemTyp"), item->getIntData("itemQua"));
}

void UIToolHeader::setChipMaskIcon(int itemType, int quality) {
    if (itemType != kItemHeroChip && itemType != kItemTreasureChip) return showMark(kChip, false);
    // Hero fragments have one look, 3. Treasure fragments go by quality, with anything below 2
    // taken as 2: quality 4 gives look 2, quality 1 gives look 0.
    int look = itemType == kItemHeroChip ? 3 : std::max(quality, 2) - 2;
    loadMark(kChip, global(numbered("btn_kuang_juese_suipian", look) + ".png"), kZMask);
}

void UIToolHeader::setMaskIcon(const std::string& path) {
    needMark(kMask, "", kZMask)->loadTexture(path);
}

void UIToolHeader::setMaskFlag(bool show, bool tick) {
    Picture* mask = switchMark(kMask, show, "btn_kuang_juese_4.png", kZMask);
    // The tick is shown only together with the mask, so mask isn't null in here. The tick stands
    // on the lower edge, its right side 20 short of the mask's right side.
    if (Picture* mark = switchMark(kTick, show && tick, "img_xuanzhong.png", kZOverMarks)) {
        Vec2 half = mark->getContentSize().middle();
        mark->setPosition(mask->getContentSize().width - half.x - 20, half.y);
    }
}

void UIToolHeader::lock(bool locked) {
    // Uses the same mask as setMaskFlag, so locking takes off a tick and unlocking takes off the
    // darkening as well.
    setMaskFlag(locked, false);
    if (!switchMark(kLock, locked, "img_lock.png", kZFrame)) removeMark(kLock);
    setTouchEnabled(!locked);
}

// --- marks in the corners

void UIToolHeader::setSkillIcon(const std::string& path) {
    Picture* mark = loadMark(kSkill, path, kZMark);
    Vec2 half = mark->getContentSize().middle();
    // Upper left corner, 10 beyond the icon on both sides.
    mark->setPosition(half.x - 10, getContentSize().height - half.y + 10);
}

void UIToolHeader::setUseIcon(const std::string& path) {
    // An empty path removes the mark instead of hiding it.
    if (path.empty()) return removeMark(kUse);
    Picture* mark = loadMark(kUse, path, kZMark);
    auto [width, height] = getContentSize();
    mark->setPosition(width - 10, height - mark->getContentSize().height / 2 + 15);
}

void UIToolHeader::setRedIcon(const std::string& path) {
    placeTopRight(needMark(kRed, path, kZMark));
    showMark(kRed, true);
}

void UIToolHeader::setRedIconFlag(bool show) {
    Picture* mark = switchMark(kRed, show, "img_gantanhao2.png", kZMark);
    // Placed afresh on each call, so the step down below starts from the corner and doesn't add
    // up. On an icon 100 high, a mark 30 high is at 95, and a visible badge 24 high brings it to
    // 71. The badge counts as it is at this moment, so set it first.
    placeTopRight(mark);
    // A hero's badge has that corner already.
    if (Picture* badge = findMark(kHeroBadge); mark && badge && badge->isVisible())
        mark->setPositionY(mark->getPositionY() - badge->getContentSize().height);
}

void UIToolHeader::setRedDot(bool show) {
    placeTopRight(switchMark(kRedDot, show, "img_dian.png", kZMark));
}

void UIToolHeader::setTiedFateIcon(const std::string& path) {
    placeTopRight(loadMark(kTiedFate, path, kZMark));
}

void UIToolHeader::setTiedFateIconFlag(bool show) {
    placeTopRight(switchMark(kTiedFate, show, "img_yijieyuan.png", kZMark));
}

void UIToolHeader::setAddCornerIcon(bool show) {
    removeMark(kPlus);
    if (!switchMark(kPlus, show, "btn_kuang_zhuangbei_jia2.png", kZMain)) return;
    // Order 0 puts the count's plate behind both the plus and the main picture. This reaches a
    // plate that exists already, not one made later.
    if (Picture* back = findMark(kCountBack)) back->setZOrder(0);
}

void UIToolHeader::showTianMingFlag(bool show) {
    if (!show) return removeMark(kFate);
    needMark(kFate, global("img_tianming.png"), kZMark)->setPosition(15, getContentSize().height / 2);
}

void UIToolHeader::setAdvFlag(bool show) {
    if (!show) return removeMark(kArrow);
    // An arrow that is there is already moving; a second action on it would add to the first.
    if (findMark(kArrow)) return;
    Picture* arrow = needMark(kArrow, global("img_jiantou3.png"), kZMark);
    arrow->setScale(1.5f);
    // Up 6 and down 6 cancel out, so the arrow doesn't drift however long it runs.
    arrow->runAction(repeatForever(sequence({moveBy(0.5f, {0, 6}), moveBy(0.5f, {0, -6})})));
}

void UIToolHeader::setDiedFlag(bool show) {
    if (Picture* stamp = switchMark(kDead, show, "img_zhenwang.png", kZMark))
        stamp->setPositionY((getContentSize().height - stamp->getContentSize().height) / 2);
}

void UIToolHeader::setQuaCornerIcon(int key, bool isMonster) {
    auto* tables = DataManager::getInstance();
    RowData* row = isMonster ? tables->searchMonsterById(key) : tables->searchHeroAdvanceById(key);
    // No row, or a quality below 2, means no badge, and one from an earlier hero is hidden. A row
    // with quality 4 and mark 2 gives the name img_juexing_3_2.
    if (!row || row->getIntData("qua") < 2) return showMark(kHeroBadge, false);
    std::string name =
        numbered("img_juexing_", row->getIntData("qua") - 1) + numbered("_", row->getIntData("mark"));
    auto [width, height] = getContentSize();
    loadMark(kHeroBadge, ResourceUtils::getCornerIconPatn(name), kZBadge)
        ->setPosition(width - 15, height - 15);
}

void UIToolHeader::setQuaCornerIcon(int templateId, int advanceLevel, bool isMonster) {
    // Template 1203 at level 7 becomes key 120307. Two digits are left for the level, so it must
    // stay below 100 or it would run into the next template. The product is taken in 64 bits.
    setQuaCornerIcon(static_cast<int>(templateId * 100LL + advanceLevel), isMonster);
}

void UIToolHeader::setJJLvl(int quality, int level) {
    // The two checks differ: a quality without a badge hides the old one, while a level outside 0
    // to 4 leaves the icon as it was. Quality 5 at level 3 loads img_juexing_4_3.png.
    if (quality < 2 || quality > 6) return showMark(kEquipBadge, false);
    if (level < 0 || level > kMaxAdvance) return;
    std::string file = numbered("img_juexing_", quality - 1) + numbered("_", level) + ".png";
    placeTopRight(loadMark(kEquipBadge, global(file), kZMark), 12);
}

// --- numbers and texts

void UIToolHeader::setNumEx(int count, Rgb color) {
    Picture* back = switchMark(kCountBack, count >= 0, "img_shuliang_di.png", kZMask);
    // The plate is hidden and its text emptied, but mCount isn't touched, so getNum still gives
    // the last count that was shown.
    if (!back) return clearText(this, kCount);
    mCount = count;
    constexpr float kFontSize = 20, kBlank = 6, kLeastWidth = 36;
    Text* text = needText(back, kCount, kFontSize, color, 0);
    text->setString(StringFormat::formatNumber(count, false));
    // Measured after the text is set. A text 50 wide gets a plate of 56, one 20 wide gets the
    // least width of 36. Nine slices let the plate stretch without bending its corners.
    Size size{std::max(text->getContentSize().width + kBlank, kLeastWidth), back->getContentSize().height};
    back->setNineSlice(true);
    back->setContentSize(size);
    text->setPosition(size.middle());
    keepNumbersLegible();
}

void UIToolHeader::keepNumbersLegible() {
    constexpr float kLeastScale = 0.85f;
    // Makes up for the icon's own scale, so that numbers appear at 0.85 of their size or more, as
    // far as they fit the width. An icon 100 wide at scale 0.5 allows 0.85 / 0.5 = 1.7; a text 40
    // wide gets that, one 70 wide only 100 / 75 = 1.33. The result is never below 1 or above 1.7,
    // and it is set, not multiplied, so repeated calls don't add up.
    auto growthOf = [this](const Node* text) {
        const float toFit = getContentSize().width / std::max(1.0f, text->getContentSize().width + 5);
        return std::max(1.0f, std::min(kLeastScale / std::max(0.5f, getScale()), toFit));
    };
    Picture* back = findMark(kCountBack);
    if (const Node* count = back ? back->getChildByName(kCount) : nullptr) {
        // The count is a child of the plate and grows with it. The middle is moved so that the
        // plate still ends in the lower right corner: 56 × 24 at growth 1.5 is 84 × 36, placed at
        // 58, 18 on an icon 100 wide.
        const float growth = growthOf(count);
        const Size size = back->getContentSize() * growth;
        back->setScale(growth);
        back->setPosition(getContentSize().width - size.width / 2, size.height / 2);
    }
    if (Text* bottom = findMark<Text>(kBottom); bottom && back && !back->getChildByName(kCount)) {
        // Here text and plate are siblings, so each needs its own scale. The plate grows in height
        // alone and keeps the width that setBottomNum gave it.
        const float growth = growthOf(bottom);
        bottom->setScale(growth);
        back->setScaleY(growth);
    }
    if (Text* needed = findMark<Text>(kNeeded); needed && back) {
        // The plate is also widened to hold the text: for a text of 95 on a plate of 50 it is (95
        // + 5) / 50 = 2 times the growth. A plate without width keeps scale 1, which avoids a
        // division by zero.
        const float growth = growthOf(needed), width = back->getContentSize().width;
        needed->setScale(growth);
        back->setScale(width > 0 ? std::max(1.0f, (needed->getContentSize().width + 5) / width) * growth : 1,
                       growth);
    }
}

void UIToolHeader::setCurNumAndNeedNum(int current, int needed) {
    auto placeLowerRight = [this](Node* node) {
        // Anchored at the lower right, so both plate and text grow inwards from the corner when
        // they are scaled.
        node->setAnchorPoint({1, 0});
        node->setPosition(getContentSize().width, 0);
    };
    if (!findMark(kCountBack)) placeLowerRight(needMark(kCountBack, global("img_shuliang_di.png"), kZMark));
    Text* text = needText(this, kNeeded, 20, kQualityWhite, kZMark);
    text->setString(std::to_string(current) + "/" + std::to_string(needed));
    placeLowerRight(text);
    keepNumbersLegible();
}

void UIToolHeader::setCurNumAndNeedNumColor(Rgb color) {
    if (auto* text = findMark<Text>(kNeeded)) text->setTextColor(color);
}

void UIToolHeader::setBottomNum(const std::string& words) {
    Picture* back = findMark(kCountBack);
    // A plate that is there keeps its picture, place and scale; the text simply follows it.
    if (!back) {
        back = needMark(kCountBack, global("img_icon_di.png"), kZMark);
        back->setPositionY(back->getContentSize().height / 2 + 5);
        back->setScaleX(1.5f);
    }
    Text* text = needText(this, kBottom, 20, {84, 221, 81}, kZOverMarks);
    text->setPosition(back->getPosition() - Vec2{0, 2});
    text->setString(words);
    keepNumbersLegible();
}

void UIToolHeader::setBottomNumColor(Rgb color) {
    if (auto* text = findMark<Text>(kBottom)) text->setTextColor(color);
}

void UIToolHeader::setLvl(int level) {
    if (level < 1) return;
    Picture* back = switchMark(kLevelBack, true, "img_dengji_di.png", kZMark);
    back->setPosition(10, getContentSize().height - 10);
    Text* text = needText(back, kLevel, 20, kLevelColor, kZMark);
    text->setPosition(back->getContentSize().middle());
    text->setString(std::to_string(level));
    // The two ways to show a level exclude each other: this one removes the bare number, and
    // setLvlWithoutBg hides the plate together with the number on it.
    removeMark(kBareLevel);
}

void UIToolHeader::setLvlWithoutBg(int level) {
    if (level < 1) return;
    showMark(kLevelBack, false);
    Text* text = needText(this, kBareLevel, 25, kLevelColor, kZMark);
    text->setFontName("fonts/PHATGUY.ttf");
    text->setAnchorPoint({0, 0.8f});  // within the frame
    text->setPosition(10, getContentSize().height - 10);
    text->setString(std::to_string(level));
    setTextAddStroke(text, {23, 0, 0}, 3);
}

void UIToolHeader::setTitle(const std::string& title) {
    Text* text = needText(this, kTitle, 22, {229, 240, 52}, kZMark);
    text->setString(title);
    auto [width, height] = getContentSize();
    // Needs the text's height, so it comes after setString. The title's upper edge is 3 below that
    // of the icon.
    text->setPosition(width / 2, height - text->getContentSize().height / 2 - 3);
}

void UIToolHeader::setStarsNum(int stars, EnumStarContain place) {
    float height = getContentSize().height;
    float y = height - 15;
    if (place == kStarsAbove) y = height + 15;
    if (place == kStarsInsideBottom) y = 10;
    if (place == kStarsBelow) y = -10;
    // Goes through all places and not just the first few, so that stars left from a higher number
    // are hidden. More stars than kMaxHeroStars shows none at all.
    for (int i = 0; i < kMaxHeroStars; ++i) {
        Picture* star =
            switchMark(numbered(kStar, i + 1), i < stars && stars <= kMaxHeroStars, "img_star1.png", kZMark);
        if (!star) continue;
        star->setScale(0.5f);
        // At half scale a star is drawn half as wide, and neighbours overlap by 9. Stars 40 wide
        // step by 11 and stand at 14, 25 and 36.
        star->setPosition(14 + i * (star->getContentSize().width / 2 - 9), y);
    }
}

void UIToolHeader::setEquipStars(int stars) {
    for (int i = 0; i < kMaxEquipStars; ++i) {
        // More than four shows none, as with hero stars. The marks stand side by side from the
        // lower left corner.
        bool shown = i < stars && stars <= kMaxEquipStars;
        Picture* mark = switchMark(numbered(kEquipStar, i + 1), shown, "img_icon_jieshu.png", kZMark);
        if (!mark) continue;
        auto [width, height] = mark->getContentSize();
        mark->setPosition(width / 2 + i * width, height / 2 + 2);
    }
}

void UIToolHeader::setCLLevel(int quenchLevel) {
    for (int i = 0; i < kMaxQuench; ++i) {
        std::string name = numbered(kQuench, i + 1);
        // Unlike stars, a level above five still shows all five marks, and surplus marks are
        // removed instead of hidden.
        if (i >= quenchLevel) {
            removeMark(name);
            continue;
        }
        Picture* mark = needMark(name, global("img_icon_jieshu.png"), kZMark);
        mark->setScale(0.8f);
        // Counted from the right: on an icon 100 wide the marks are at 93.5, 76.5 and 59.5.
        mark->setPosition(getContentSize().width - 6.5f - 17 * i, 2);
    }
}

void UIToolHeader::setBlood(float percent) {
    Picture* back = needMark(kBloodBack, global("img_tiao_xueliang_2.png"), kZMark);
    // No bar yet means that the plate is new too, so both are placed once; later calls just change
    // the percentage.
    if (!back->getChildByName(kBlood)) {
        back->setPosition(63, getContentSize().height - 15);
        auto* bar = LoadingBar::create(global("img_tiao_xueliang_1.png"));
        bar->setPosition(back->getContentSize().middle());
        back->addChild(bar, 0, kBlood);
    }
    static_cast<LoadingBar*>(back->getChildByName(kBlood))->setPercent(percent);
    // The bar runs through the corner of a hero's badge, which steps below it.
    if (Picture* badge = findMark(kHeroBadge))
        badge->setPositionY(back->getBoundingBox().y - badge->getContentSize().height / 2);
}

// --- glows

void UIToolHeader::showEquipEffe() {
    // Takes off a running glow first, so there is one at most and it starts from the beginning.
    removeEquipEffe();
    auto* glow = loadArmature("AniZhuangbeiEffe");
    glow->play(0);
    glow->setPosition(getContentSize().middle());
    addChild(glow, kZGlow, kEquipGlow);
}

void UIToolHeader::removeEquipEffe() {
    removeMark(kEquipGlow);
}

void UIToolHeader::showMatEffect(bool show) {
    removeMark(kMaterialGlow);
    if (!show) return;
    auto* glow = loadArmature("AniCailiaoEffe");
    glow->setScale(1.3f);
    glow->setPosition(getContentSize().middle());
    addChild(glow, kZGlow, kMaterialGlow);
}

// --- starting over

void UIToolHeader::reset() {
    // Hidden and not removed, so the setters find these marks again for the next hero or item. The
    // main picture, background and frames stay until the caller sets others.
    for (const char* name : {kUse, kLevelBack, kHeroBadge, kPlus})
        showMark(name, false);
    // The place doesn't matter here, since no star is shown.
    setStarsNum(0, kStarsInsideTop);
    setEquipStars(0);
    clearText(this, kTitle);
    clearText(this, kLevel);
    setAdvFlag(false);
    mCount = 0;
}

void UIToolHeader::initUI() {
    for (auto& child : getChildren()) {
        const std::string& name = child->getName();
        if (name == kSkill || name == kUse || name.starts_with(kStar) || name.starts_with(kEquipStar))
            child->setName("");
    }
}
