/*
 * Ranks the character templates for the gallery. A template gets a group and a number within the
 * group, and an ascending sort of these pairs gives the order; the numbers are negated so that
 * larger ones come first.
 */
#include "hero/gallery/GalleryOrder.h"

#include <algorithm>

#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"

namespace {

// The order of the enumerators is the order in the gallery, since the sort compares them first.
enum class Group { Recruitable, Protagonist, LineUp, Owned, Unowned };

/// Smaller ones come first.
std::pair<Group, int64_t> rankOf(int templateId) {
    // Recruitable heroes go by descending template id.
    if (isRecruitableById(templateId)) return {Group::Recruitable, -int64_t{templateId}};
    if (templateId == kFemaleProtagonist || templateId == kMaleProtagonist) return {Group::Protagonist, 0};
    if (const HeroParam* hero = HeroModel::getInstance()->searchHeroByTemplateId(templateId))
        return {hero->isOnBattle() ? Group::LineUp : Group::Owned, -int64_t{hero->battlePower}};
    return {Group::Unowned, -int64_t{getDebrisNumById(templateId)}};
}

}  // namespace

int getDebrisNumById(int templateId) {
    return ToolModel::getInstance()->searchHeroDebrisNum(templateId);
}

bool isRecruitableById(int templateId) {
    if (HeroModel::getInstance()->searchHeroByTemplateId(templateId)) return false;
    // A template with no fragment requirement can't be recruited, however many are held.
    const int needed = ToolModel::getInstance()->searchHeroDebrisMaxNum(templateId);
    return needed >= 1 && getDebrisNumById(templateId) >= needed;
}

std::vector<int> listGalleryTemplates() {
    const HeroParam* protagonist = HeroModel::getInstance()->getMainHero();
    // Without a protagonist the female template is left out.
    const int leftOut = protagonist && protagonist->sexTyp == 1 ? kMaleProtagonist : kFemaleProtagonist;

    std::vector<std::pair<std::pair<Group, int64_t>, int>> ranked;
    for (const auto& [id, row] : DataManager::getInstance()->getDTCharacter()->getTableData())
        if (id != leftOut) ranked.push_back({rankOf(id), id});
    // Equal ranks fall back to the smaller template id.
    std::ranges::sort(ranked);

    std::vector<int> templates;
    for (const auto& [rank, id] : ranked)
        templates.push_back(id);
    return templates;
}
