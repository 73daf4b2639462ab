// The heroes and the backpack as the city asks for them, and what worn equipment is worth.

#include "world/Module.h"

namespace {

Json::Value heroList(Request& request) {
    return success(request.role.heroes);
}

Json::Value backpack(Request& request) {
    Json::Value data;
    // Counts entries of the item list, so a stack of one kind takes up one place however many it
    // holds.
    data["pkgUsesize"] = request.role.items.size();
    data["pkgsize"] = Role::kBagSize;
    data["itemList"] = request.role.items;
    return success(data);
}

// A slot of the hero holds an item's id, or 0 when nothing is worn. The id leads to the item and
// its "templateId" to the row of "EQUIPMENT"; where either is not found, the slot adds nothing.
void addEquipment(const Role& role, const Json::Value& hero, HeroNumbers& numbers) {
    for (const char* slot : kEquipmentSlots) {
        const Json::Value* piece = hero[slot].asInt() > 0 ? role.findItem(hero[slot].asInt()) : nullptr;
        const RowData* row = piece ? tables::find("EQUIPMENT", (*piece)["templateId"].asInt()) : nullptr;
        if (!row) continue;
        numbers.add(*row, "ini");
        // These columns go in together with the piece's own "advLvl", so two pieces of one
        // template can be worth different amounts.
        numbers.add(*row, "gro", (*piece)["advLvl"].asInt());
    }
}

const Module kPossessions([](Module& module) {
    module.command(10005, heroList);
    module.command(12001, backpack);
    module.onHeroNumbers += addEquipment;
});

}  // namespace
