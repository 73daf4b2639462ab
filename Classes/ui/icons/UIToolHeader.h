/// The square icon of an item, a piece of equipment, a hero or a monster, with the marks that it can carry.
/// Each mark is made when it is first asked for. ItemIcons.h has the common uses in one line.
#pragma once

#include <string>

#include "engine/ui/Button.h"

namespace engine {
class Picture;
class Text;
}  // namespace engine

/// Where an icon's row of stars stands.
enum EnumStarContain { kStarsInsideTop = 0, kStarsAbove = 1, kStarsInsideBottom = 2, kStarsBelow = 3 };

class UIToolHeader : public engine::Button {
public:
    static constexpr int kNoTool = -1;

    /// An item on its quality, not touchable; null when it has no row in "ALLITEM.d".
    static UIToolHeader* create(int itemId);
    /// An empty slot.
    static UIToolHeader* create();
    /// Any picture on the common background; touchable when it has a tool id.
    static UIToolHeader* create(const std::string& iconPath, int toolId);
    static UIToolHeader* create(const std::string& iconPath, const std::string& normalFrame,
                                const std::string& selectedFrame, const std::string& unused = "");
    static UIToolHeader* createEx(const std::string& pressed, const std::string& normal,
                                  const std::string& normalFrame, const std::string& selectedFrame,
                                  const std::string& unused = "");

    // Picture and frames.
    void setMainIcon(const std::string& path);
    void setMainIconVisible(bool visible);
    void setGray(bool gray);
    void setIconQua(int quality);
    void setStateImg(const std::string& normal, const std::string& selected, const std::string& unused = "");
    void setSelectedImg(const std::string& path);
    void setSelected(bool selected);
    bool isSelected() const { return mSelected; }
    /// Fragments have a broken corner.
    void checkChip(int itemId);
    void setChipMaskIcon(int itemType, int quality);
    void setMaskIcon(const std::string& path);
    /// Darkens the icon, and ticks it off.
    void setMaskFlag(bool show, bool tick);
    /// A locked icon can't be touched, an unlocked one can.
    void lock(bool locked);

    // Marks in the corners.
    void setSkillIcon(const std::string& path);
    void setUseIcon(const std::string& path);
    void setUseText(const std::string&) {}
    void setRedIcon(const std::string& path);
    void setRedIconFlag(bool show);
    void setRedDot(bool show);
    void setTiedFateIcon(const std::string& path);
    void setTiedFateIconFlag(bool show);
    void setAddCornerIcon(bool show);
    void showTianMingFlag(bool show);
    void setAdvFlag(bool show);
    void setDiedFlag(bool show);
    /// The advance badge of a monster by its id, or of a hero by template id × 100 + advance level.
    void setQuaCornerIcon(int key, bool isMonster);
    void setQuaCornerIcon(int templateId, int advanceLevel, bool isMonster);
    /// The advance badge of a piece of equipment.
    void setJJLvl(int quality, int level);

    // Numbers and texts.
    /// A negative count shows none. The colour of the first call stays.
    void setNumEx(int count, engine::Rgb color = {255, 255, 255});
    int getNum() const { return mCount; }
    void setCurNumAndNeedNum(int current, int needed);
    void setCurNumAndNeedNumColor(engine::Rgb color);
    void setBottomNum(const std::string& text);
    void setBottomNumColor(engine::Rgb color);
    /// A level below 1 changes nothing.
    void setLvl(int level);
    void setLvlWithoutBg(int level);
    void setTitle(const std::string& title);
    void setStarsNum(int stars, EnumStarContain place);
    void setEquipStars(int stars);
    void setCLLevel(int quenchLevel);
    void setBlood(float percent);

    // Glows.
    void showEquipEffe();
    void removeEquipEffe();
    void showMatEffect(bool show);

    // The tooltip, shown while a finger rests on an icon with a tool id and tips enabled.
    void setToolId(int itemId) { mToolId = itemId; }
    int getToolId() const { return mToolId; }
    /// Also switches touch on or off.
    void setTipsEnabled(bool enabled);
    void showTips(bool show);
    void showTipsNow(bool show, engine::Vec2 point);

    /// A number for the caller's own use.
    void setToolDisIndex(int index) { mDisIndex = index; }
    int getToolDisIndex() const { return mDisIndex; }

    /// Takes off what tells of one particular hero or item, so that the icon can show another.
    void reset();
    /// Leaves stars, skill icon and use icon as they are for good; later calls make new ones.
    void initUI();

    static std::string getFilenameByQua(int quality);
    static engine::Rgb getItemQuaColor(int quality);
    static std::string getPartTypeStr(int part);
    /// Equipment is called by the part that the tool id names.
    std::string getItemTypeStr(int itemType) const;

    void onEnter() override { keepNumbersLegible(); }
    void onExit() override;

protected:
    engine::Widget* createFresh() const override { return engine::create<UIToolHeader>(); }
    void copyFrom(const engine::Widget& other) override;
    void onPressStateChangedToNormal() override;
    void onPressStateChangedToPressed() override;
    void onPressStateChangedToDisabled() override;

private:
    // Marks are children with names of their own, so that a clone has them too.
    template <class T = engine::Picture>
    T* findMark(const std::string& name) const {
        return static_cast<T*>(getChildByName(name));
    }
    /// Made in the middle when it is missing; one that is there keeps its picture.
    engine::Picture* needMark(const std::string& name, const std::string& path, int zOrder);
    /// The same, but it takes the picture and is shown.
    engine::Picture* loadMark(const std::string& name, const std::string& path, int zOrder);
    /// Shows a mark of the common folder and gives it, or hides it and gives null.
    engine::Picture* switchMark(const std::string& name, bool show, const char* file, int zOrder);
    void showMark(const std::string& name, bool show);
    void removeMark(const std::string& name);
    void placeTopRight(engine::Node* mark, float beyond = 10);
    void showFrame(bool selected);

    /// The numbers of a small icon are larger on it.
    void keepNumbersLegible();

    engine::Node* createTips() const;
    void removeTips();

    engine::Weak<engine::Node> mTips;
    int mCount = 0;
    int mToolId = kNoTool;
    int mDisIndex = 0;
    bool mSelected = false;
    bool mTipsEnabled = false;
};
