/// The player's backpack, as the game server last reported it.
///
/// Replies bring an "itemList" of changes, not a state: apply each exactly once.
#pragma once

#include <json/value.h>

#include <map>
#include <string>
#include <vector>

#include "core/Observer.h"
#include "core/Singleton.h"
#include "item/backpack/tagTOOL_INFO.h"

class RowData;

/// Besides its own events it tells that items were used, sold or opened (ToolController::Command; data: the amount).
/// Other changes are told by whoever has applied the reply.
class ToolModel : public Singleton<ToolModel>, public Observable {
public:
    enum Event {
        kHoldsCardTicket = 3,
        kHoldsShopTicket = 10088,  ///< data: a true bool
    };

    /// By the items' own ids. Among items of one template the first is the one that counts.
    using ToolList = std::map<int, tagTOOL_INFO>;

    /// Replaces the backpack by the list of the reply 12001.
    void processToolJsonData(const Json::Value& itemList);
    void setIsInit(bool init) { mInit = init; }
    bool isInit() const { return mInit; }
    /// Applies a reply's changes. Callers ask for the changed items, for the new ones, or for neither.
    void updateToolJsonData(const Json::Value& itemList, std::vector<tagTOOL_Change_INFO>* changes = nullptr,
                            std::vector<tagTOOL_New_INFO>* gains = nullptr);

    // The steps of a change.
    void addToolInfo(const int& id, tagTOOL_INFO& info, const int& amount);
    void updateToolInfo(const int& id, tagTOOL_INFO& info, std::vector<tagTOOL_Change_INFO>* changes,
                        std::vector<tagTOOL_New_INFO>* gains);
    void deleteToolInfo(const int& id, const int& amount);
    /// Fills in what the tables know of the item's template.
    void addLocalInfo(tagTOOL_INFO* info);
    void removeTool(int id);
    void clearToolInfo();

    const ToolList& getToolList() const { return mTools; }
    /// Null when it isn't held.
    tagTOOL_INFO* GetToolInfo(const int& id);
    /// The one with the lowest id.
    tagTOOL_INFO* GetToolInfoBytemplateId(const int& templateId);
    /// How many the player has, in all stacks.
    int searchNumByTemplateId(int templateId) const;
    int getToolTemplateId(const int& id);
    int getToolResidById(const int& id);
    int getToolResidByTemplateId(const int& templateId);
    std::string GetToolImgFilename(const int& templateId);
    std::string GetToolImgFilenameById(const int& id);
    std::string GetToolImgFilenameByResId(const int& resId);

    // Equipment that nobody wears.
    int searchPutOnEquipNum(int templateId) const;
    /// The id of the first for that part, or −1.
    int searchPutOnEquip(EQUIP_ITEM_TYPE part) const;

    // The chips of a hero, by his template: how many are held, and how many he takes (−1: he has none).
    int searchHeroDebrisNum(int heroTemplateId);
    int searchHeroDebrisMaxNum(int heroTemplateId);

    /// Whether all materials of the equipment's next advance are held.
    bool equipCanAdv(const int& id);
    bool equipAdvMatNumIsFull(const std::string& matColumn, const std::string& amountColumn, RowData* row);

    // The rewards of the chest that was opened last.
    std::vector<BOX_TOOL_INFO>& getUsedBoxInfo() { return mUsedBox; }
    void setUsedBoxInfo(const Json::Value& showItem);
    void clearBoxInfo() { mUsedBox.clear(); }
    bool getIsUsedBox() const { return mIsUsedBox; }
    void setIsUsedBox(bool used) { mIsUsedBox = used; }

    // Slots.
    void updateBackpackUsedCount(const int& used, const int& total);
    int getBackpackUsedCount() const { return mPkgUsesize; }
    int getBackpackTotleCount() const { return mPkgsize; }
    bool backpackIsUsable() const { return true; }  ///< the server alone counts the slots

    // The orders in which the backpack's window lists items.
    static void sortAllTools(std::vector<tagTOOL_INFO*>& tools);
    static void sortConsumeTools(std::vector<tagTOOL_INFO*>& tools);
    static void sortMaterialTools(std::vector<tagTOOL_INFO*>& tools) { sortConsumeTools(tools); }
    static void sortHeroToolsChip(std::vector<tagTOOL_INFO*>& tools);
    static void sortEquipTools(std::vector<tagTOOL_INFO*>& tools);
    /// The place of an equipment's part in the list; 999 for no part.
    static int getEquipPRI(int partTyp);

private:
    friend class Singleton<ToolModel>;
    ToolModel() = default;

    void insertTool(int id, tagTOOL_INFO& info);
    const std::map<int, tagTOOL_INFO*>& toolsOf(int templateId) const;
    bool holdsItemOfSystemRow(int row);
    void searchShopCardOder();
    void searchCommonShopOder();

    ToolList mTools;
    /// The same items by template: the red dots count some of them after almost every reply.
    std::map<int, std::map<int, tagTOOL_INFO*>> mByTemplate;
    int mPkgsize = 0;
    int mPkgUsesize = 0;
    bool mInit = false;
    std::vector<BOX_TOOL_INFO> mUsedBox;
    bool mIsUsedBox = false;
};
