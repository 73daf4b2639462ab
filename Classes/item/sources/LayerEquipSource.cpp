/*
 * Lists the places where an item can be had and leads the player to them. showSrc has SmithyModel
 * load the sources and makes a row for each; a tap closes the popup, then passes the gate and
 * calls the opener that kPlaces gives for that kind. The table decides both picture and
 * destination, so a kind without an entry gets no picture name, and its tap does nothing but close
 * the popup. Barriers are opened by onBtnSrcItem itself.
 */
#include "item/sources/LayerEquipSource.h"

#include <optional>

#include "campaign/ChapterModel.h"
#include "core/MainModel.h"
#include "guide/GuideManager.h"
#include "item/smithy/SmithyModel.h"
#include "item/sources/UIEquipSrcItem.h"
#include "shop/market/SHOP_TYPE.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"

namespace {

constexpr char kFolder[] = "Image/UIEquip/icon/";
constexpr float kRowHeight = 134;

// The kind of shop is a template argument because Place::open is a plain function pointer without
// parameters, which couldn't carry it.
template <SHOP_TYPE kind>
void pushShop() {
    Screens::pushShop(kind);
}

// The gate in kPlaces asks only whether the guild function is open. Whether he belongs to a guild
// is checked here, where an id below 1 means that he doesn't.
void pushGuildShop() {
    if (MainModel::getInstance()->getMainParam().bangpaiId < 1) return CustomTips::show("未加入帮派");
    Screens::pushShop(SHOP_GROUP);
}

struct Place {
    ITEM_SOURCE_KIND kind;
    const char* picture;
    // Empty when there is no condition: the opener of SOURCE_GROCERY runs without a check.
    std::optional<FUNCTION_TYPE> gate = {};
    void (*open)() = nullptr;  ///< null: the row only tells of the place
};

// Searched by kind and the first match wins, so the order is free but a second entry for a kind
// would never be reached. SOURCE_BARRIER has a gate but no opener, since an opener takes no
// arguments and a barrier needs its chapter and its id.
const Place kPlaces[] = {
    {SOURCE_CARD_DRAW, "img_qianwangshangcheng_di.png", FUNCTION_CARD_DRAW, Screens::pushTakeCard},
    {SOURCE_PLUNDER, "img_putongqianwang_lveduo.png", FUNCTION_PLUNDER, Screens::pushRob},
    {SOURCE_DUNGEON, "img_putongqianwang_huodongguanqia.png", FUNCTION_ACTIVITY_DUNGEON,
     Screens::pushActivity},
    {SOURCE_TOWER, "img_putongqianwang_qiancengta.png", FUNCTION_TOWER, Screens::pushTower},
    {SOURCE_TRIAL_SHOP, "img_putongqianwang_didishilian.png", FUNCTION_TRIAL, pushShop<SHOP_TRAIL>},
    {SOURCE_CAMPAIGN, "img_putongqianwang_maoxian.png", FUNCTION_CAMPAIGN, Screens::pushCampaign},
    {SOURCE_BARRIER, "img_putongqianwang_guanqia.png", FUNCTION_CAMPAIGN},
    {SOURCE_AFFECTION, "img_putongqianwang_qingyuan.png", FUNCTION_AFFECTION, Screens::pushLove},
    {SOURCE_STAR_CAMP, "img_putongqianwang_xingpan.png"},
    {SOURCE_MAZE, "img_putongqianwang_migong.png", FUNCTION_MAZE, Screens::pushMaze},
    {SOURCE_HONOUR_SHOP, "img_putongqianwang_rongyushangdian.png", FUNCTION_ARENA, pushShop<SHOP_PVP>},
    {SOURCE_MALL, "img_qianwangshangcheng_di.png", FUNCTION_CARD_DRAW, Screens::pushTakeCard},
    {SOURCE_REFINERY, "img_putongqianwang_lianhualu.png", FUNCTION_REFINERY, Screens::pushRefinery},
    {SOURCE_GUILD_SHOP, "img_putongqianwang_shengwaishangdian.png", FUNCTION_GUILD, pushGuildShop},
    {SOURCE_BOX_DRAW, "img_putongqianwang_cuilianbaoxia.png", FUNCTION_EQUIP_TEMPER, pushShop<SHOP_BOX>},
    {SOURCE_FIRST_RECHARGE, "img_putongqianwang_shouchongjiangli.png"},
    {SOURCE_VIP_GIFT, "img_putongqianwang_viptequanlibao.png"},
    {SOURCE_EVENTS, "img_putongqianwang_yunyinghuodong.png"},
    {SOURCE_GROCERY, "img_putongqianwang_zahuoshangdian.png", {}, pushShop<SHOP_ZAHUO>},
    {SOURCE_TRIAL_TREASURE, "img_putongqianwang_shilianbaozang.png"},
    {SOURCE_SECRET_SHOP, "img_putongqianwang_shenmishangdian.png"},
};

// Null for a kind that isn't in the table; both callers have to allow for that.
const Place* findPlace(int kind) {
    const Place* place = std::ranges::find(kPlaces, kind, &Place::kind);
    return place == std::end(kPlaces) ? nullptr : place;
}

}  // namespace

bool LayerEquipSource::init() {
    if (!initPopup("Image/UIEquip/UIEquipSource.ExportJson", "Pnl_EquipSource", "Btn_Close")) return false;
    CustomScrollBar::addTo(getRoot()->need<engine::ScrollView>("ScrollView_Content"));
    return true;
}

std::string LayerEquipSource::getSrcImgName(int kind) {
    const Place* place = findPlace(kind);
    return place ? std::string(kFolder) + place->picture : "";
}

void LayerEquipSource::showSrc(int templateId) {
    // A template that yields no icon ends it here, before any source is loaded.
    if (!putIcon(getRoot()->need("Pnl_Icon"), UIToolHeader::create(templateId))) return;
    setText(getRoot(), "Lab_Equ_Name", getItemName(templateId));

    SmithyModel::getInstance()->loadItemSource(templateId);
    const std::vector<EquipSourceItem>& sources = SmithyModel::getInstance()->getEquipSourceItems();
    auto* list = getRoot()->need<engine::ScrollView>("ScrollView_Content");
    fillGrid(list, {{list->getContentSize().width, kRowHeight}}, sources.size(),
             [&](int index) { return createRow(sources[index]); });
    list->jumpToTop();
    setShown(getRoot(), "Lab_Nowhere", sources.empty());
}

engine::Node* LayerEquipSource::createRow(const EquipSourceItem& source) {
    // These two kinds share one look for their buttons; the others, shops among them, have the
    // common one.
    const bool isShop = source.kind == SOURCE_CARD_DRAW || source.kind == SOURCE_MALL;
    const std::string look =
        std::string(kFolder) + (isShop ? "btn_qianwangshangcheng" : "btn_putongqianwang");
    auto* row = UIEquipSrcItem::create(getSrcImgName(source.kind), look + "_1.png", look + "_2.png");
    row->setName(format("Btn_Source_%d", source.kind));
    // Only a barrier's row gets a name, a chapter and an open flag of its own; the other rows are
    // told apart by their picture.
    if (source.kind == SOURCE_BARRIER) {
        row->setBarrierName(source.barrierName);
        row->setChapterId(source.chapterId);
        std::string reason;
        row->setBarrierOpenFlag(ChapterModel::getInstance()->isBarrierAllowed(
            source.chapterId, source.barrierId, 0, reason, true));
    }
    // The source is copied into the handler, so a later tap doesn't depend on the list that the
    // row was made from. Whether the barrier is open is likewise fixed when the row is made, not
    // asked again at the tap.
    bindButton(row, [this, source, open = row->isBarrierOpen()] { onBtnSrcItem(source, open); });
    return row;
}

void LayerEquipSource::onBtnSrcItem(const EquipSourceItem& source, bool barrierOpen) {
    // The popup closes at every tap, even when the gate or a closed barrier then stops the way.
    dispose();
    const Place* place = findPlace(source.kind);
    if (!place || (place->gate && !GuideManager::getInstance()->isFunctionOpen(*place->gate, true))) return;
    if (place->open) return place->open();
    // What is left without an opener only informs: a tap on SOURCE_VIP_GIFT ends here.
    if (source.kind != SOURCE_BARRIER) return;
    if (!barrierOpen) return CustomTips::show("关卡未开启");
    ChapterModel::getInstance()->setJumpType(JUMP_FROM_SOURCE);
    Screens::pushBarrier(source.chapterId, source.barrierId);
}
