// Strengthening, advancing and tempering equipment, and what it is worth to the hero who wears it.

#include <cmath>

#include "item/smithy/SmithyRecords.h"
#include "world/Module.h"

namespace {

// Rows of "SYSTEM".
constexpr int kHorseFood = 10109;
constexpr int kBookFood = 10110;
// Rows of "FUNCTION_LEVEL".
constexpr int kStrengthening = 10011;
constexpr int kAdvancing = 10012;
constexpr int kTempering = 10039;
constexpr int kHorsesAndBooks = 10041;

constexpr int kRepeatedStrokes = 5;
/// That a stroke brings two levels for the price of one.
constexpr double kLuck = 0.15;

int temperRowId(const Json::Value& hero, int part, int temperLevel) {
    // Hero template 20001, part 3 and temper level 2 give 2000132. Part and level have one decimal
    // digit each; a larger value would run into its neighbour and name another row.
    return hero["templateId"].asInt() * 100 + part * 10 + temperLevel;
}

/// The equipment that a request names.
class Piece {
public:
    Piece(Request& request, int function)
        : mRequest(request), mRow(tables::row("EQUIPMENT", number("templateId"))) {
        // Horses and books must pass two level checks: that of the function asked for and their
        // own.
        requireOpen(function);
        if (isHorseOrBook(part())) requireOpen(kHorsesAndBooks);
    }

    /// Looked up each time: paying moves the backpack's entries.
    Json::Value& operator[](const char* key) { return mRequest.ledger.item(mRequest.number("itemId"))[key]; }
    int number(const char* key) { return (*this)[key].asInt(); }
    // The row as it was when the piece was named. It doesn't follow a later change of
    // "templateId", as advancing makes.
    const RowData& row() const { return mRow; }
    int part() const { return mRow.getIntData("partTyp"); }
    int maxLevel() const { return mRow.getIntData("maxLevel"); }
    // The rows depend on the wearer's template as well as on the part, so a piece that nobody
    // wears can be neither tempered nor degraded.
    const RowData& temperRow(int temperLevel) {
        const Json::Value* wearer = mRequest.role.findHero(number("warePetId"));
        require(wearer, "装备尚未穿戴");
        return tables::row("EQUIP_QUENCH", temperRowId(*wearer, part(), temperLevel));
    }

private:
    void requireOpen(int function) const {
        require(mRequest.role.level() >= tables::row("FUNCTION_LEVEL", function).getIntData("avlLv"),
                "功能尚未开启");
    }

    // Must stay declared before mRow: members are initialised in this order, and finding the row
    // already reads the piece through the request.
    Request& mRequest;
    const RowData& mRow;
};

// A quadratic in the level, cut to a whole number: with bCoe 100, aCoe 10 and quaCoe 2, level 5
// costs 100 + 50 + 50 = 200.
int strengthenCost(const RowData& row, int advLvl) {
    auto level = static_cast<float>(advLvl);
    return static_cast<int>(row.getFloatData("bCoe") +
                            (row.getFloatData("aCoe") * level + row.getFloatData("quaCoe") * level * level));
}

// The common end of strengthening and feeding. The deed gets the level reached and the number of
// strokes, not of levels won; "prbFlag" tells whether at least one stroke was lucky.
Json::Value strengthened(Request& request, int level, int times, bool lucky) {
    request.role.did(Deed::StrengthenedEquipment, level, times);
    Json::Value data = request.ledger.changes();
    data["prbFlag"] = lucky ? 1 : 0;
    return success(data);
}

Json::Value strengthen(Request& request) {
    Piece piece(request, kStrengthening);
    require(!isHorseOrBook(piece.part()), "需要材料才能强化");
    int level = piece.number("advLvl"), strokes = 0;
    require(level < piece.maxLevel(), "已达强化上限");
    int wanted = request.number("autoflag") ? kRepeatedStrokes : 1;
    bool lucky = false;
    do {
        // The price is that of the level before the stroke, as the increment takes effect only
        // afterwards.
        request.ledger.pay(kCoin, strengthenCost(piece.row(), level++));
        // Luck is tried only below the maximum, so the extra level can't overshoot it. From 10
        // with a maximum of 11, a stroke reaches 11 and draws no luck.
        if (level < piece.maxLevel() && dice::chance(kLuck)) {
            lucky = true;
            ++level;
        }
    } while (++strokes < wanted && level < piece.maxLevel() &&
             request.ledger.canPay(kCoin, strengthenCost(piece.row(), level)));
    // Written once, after the last payment, through a fresh lookup of the piece.
    piece["advLvl"] = level;
    return strengthened(request, level, strokes, lucky);
}

Json::Value feed(Request& request) {
    Piece piece(request, kStrengthening);
    require(isHorseOrBook(piece.part()), "该装备不能用材料强化");
    int level = piece.number("advLvl"), exp = piece.number("exp");
    require(level < piece.maxLevel(), "已达强化上限");
    const Json::Value& units = request.list("itemList");
    require(!units.empty() && units.size() <= kFoodSlots, "材料数量有误");
    auto food =
        tables::numbers(tables::row("SYSTEM", piece.part() == EQUIP_HORSE ? kHorseFood : kBookFood), "value");
    // Each entry is the template of a single unit; several of one kind are listed repeatedly.
    for (const Json::Value& unit : units) {
        int templateId = json::toInt(unit);
        require(std::ranges::count(food, templateId), "不能使用这种材料");
        request.ledger.pay(templateId, 1);
        exp += tables::row("ALLITEM", templateId).getIntData("value");
    }
    // Takes the level by reference, so the loop below sees the need of the next level after each
    // step.
    auto needed = [&] { return tables::row("EQUIP_EXP", level).getIntData("exp"); };
    // With 250 points and needs of 100 and 120, two levels are won and 30 points remain.
    for (; level < piece.maxLevel() && exp >= needed(); ++level)
        exp -= needed();
    piece["advLvl"] = level;
    // Matters only at the maximum, where the loop stops with points to spare: they are cut to one
    // less than a level needs. "EQUIP_EXP" is therefore read for the maximum level, too.
    piece["exp"] = std::min(exp, needed() - 1);
    return strengthened(request, level, 1, false);
}

/// Gold stands in for the materials that are missing, and for all the points when they don't suffice.
void payAdvance(Request& request, const RowData& step, int part) {
    Ledger& ledger = request.ledger;
    ledger.pay(kCoin, step.getIntData("costCoin"));
    if (isHorseOrBook(part)) {
        std::string column = part == EQUIP_HORSE ? "trials" : "pvp";
        Good points{part == EQUIP_HORSE ? kTrialPoints : kArenaScore, step.getIntData(column)};
        if (ledger.canPay(points.id, points.amount)) return ledger.pay(points.id, points.amount);
        return ledger.pay(kGold, step.getIntData(column + "Gold"));
    }
    for (std::string place : {"1", "2", "3"}) {
        int material = step.getIntData("mat" + place + "Id"), needed = step.getIntData("amount" + place);
        // An id of -1 marks a place that this step doesn't use.
        if (material == -1) continue;
        // Needing 10 and holding 7 at 5 gold apiece, the player pays 7 materials and 3 * 5 = 15
        // gold.
        int held = std::min(needed, request.role.count(material));
        ledger.pay(material, held);
        ledger.pay(kGold, (needed - held) * step.getIntData("gold" + place));
    }
}

Json::Value advance(Request& request) {
    Piece piece(request, kAdvancing);
    const RowData* step = tables::find("EQUIP_ADVANCED", piece.number("templateId"));
    require(step, "此装备不能进阶");
    require(request.role.level() >= step->getIntData("level"), "等级不足");
    int level = piece.number("advLvl");
    // Only a fully strengthened piece advances.
    require(level >= piece.maxLevel(), "强化等级不足");
    payAdvance(request, *step, piece.part());
    piece["templateId"] = step->getIntData("newItemId");
    // Part of the strengthening is carried over, rounded up: level 41 with a factor of 0.5 becomes
    // 21.
    piece["advLvl"] = static_cast<int>(std::ceil(static_cast<float>(level) * step->getFloatData("factor")));
    piece["exp"] = 0;
    request.role.did(Deed::AdvancedEquipment, piece.number("templateId"));
    return success(request.ledger.changes());
}

Json::Value temper(Request& request) {
    Piece piece(request, kTempering);
    int level = piece.number("level");
    require(level < kHighestTemper, "已淬炼到最高级");
    // The row of the present level holds the price of the next one: going from 2 to 3 pays the
    // materials of row 2.
    request.ledger.pay(tables::materials(piece.temperRow(level)));
    piece["level"] = level + 1;
    request.role.did(Deed::TemperedEquipment, level + 1);
    return success(request.ledger.changes());
}

/// Gives back the materials of the last tempering.
Json::Value degrade(Request& request) {
    Piece piece(request, kTempering);
    int level = piece.number("level");
    require(level > 0, "装备尚未淬炼");
    // The gold is set by the present level, the refund by the one below: going from 3 to 2 costs
    // the gold of row 3 and returns the materials of row 2, just what tempering took there.
    request.ledger.pay(kGold, piece.temperRow(level).getIntData("gold"));
    request.ledger.gain(tables::materials(piece.temperRow(level - 1)));
    piece["level"] = level - 1;
    return success(request.ledger.changes());
}

void addEquipment(const Role& role, const Json::Value& hero, HeroNumbers& numbers) {
    for (int part = EQUIP_HEAD; part <= EQUIP_BOOK; ++part) {
        // Parts count from 1, the slots' keys from 0. An id that isn't positive means an empty
        // slot.
        int id = hero[kEquipmentSlots[part - 1]].asInt();
        const Json::Value* piece = id > 0 ? role.findItem(id) : nullptr;
        if (!piece) continue;
        // The piece's own row and that of its tempering for this wearer count alike; one that
        // doesn't exist is passed over.
        for (const RowData* row :
             {tables::find("EQUIPMENT", (*piece)["templateId"].asInt()),
              tables::find("EQUIP_QUENCH", temperRowId(hero, part, (*piece)["level"].asInt()))}) {
            if (!row) continue;
            numbers.add(*row, "ini");
            // Growth starts after level 1: a piece at level 10 adds its "gro" numbers nine times.
            numbers.add(*row, "gro", (*piece)["advLvl"].asInt() - 1);
        }
    }
}

/// The protagonist's helmet and war book are due for advancing.
void season(Role& role) {
    for (auto [slot, templateId] : {std::pair{"head", 30103}, {"warbook", 30602}}) {
        // A slot without a piece is left as it is.
        Json::Value* piece = role.findItem(role.protagonist()[slot].asInt());
        if (!piece) continue;
        (*piece)["templateId"] = templateId;
        (*piece)["advLvl"] = tables::row("EQUIPMENT", templateId).getIntData("maxLevel");
    }
}

const Module kSmithy([](Module& module) {
    module.command(12002, strengthen);
    module.command(12003, feed);
    module.command(12004, temper);
    module.command(12005, advance);
    module.command(12013, degrade);
    module.onHeroNumbers += addEquipment;
    module.onSeasoned += season;
});

}  // namespace
