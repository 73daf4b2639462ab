// Where an item can be had.
#include <algorithm>

#include "Utils/StringFormat.h"
#include "campaign/ChapterModel.h"
#include "core/tables/DataManager.h"
#include "item/smithy/SmithyModel.h"

namespace {

std::vector<int> numbersOf(const RowData& row, const char* column) {
    std::vector<int> numbers;
    StringFormat::parseCsvStringVec(row.getStringData(column), numbers);
    return numbers;
}

/// The ids of the rows that have the number in their list.
std::vector<int> rowsListing(DataTable* table, const char* column, int number) {
    std::vector<int> ids;
    for (auto& [id, row] : table->getTableData())
        if (std::ranges::count(numbersOf(row, column), number)) ids.push_back(id);
    return ids;
}

}  // namespace

void SmithyModel::loadItemSource(int templateId) {
    if (templateId == mSourcesOf && !mSources.empty()) return;
    RowData* item = DataManager::getInstance()->searchToolById(templateId);
    if (!item) return;
    clearEquipSourceItems();
    mSourcesOf = templateId;
    for (int kind : numbersOf(*item, "dropMethod")) {
        if (kind == SOURCE_BARRIER)
            loadGuanqiaItems(templateId);
        else if (kind >= 0)
            mSources.push_back({kind});
    }
}

void SmithyModel::loadGuanqiaItems(int templateId) {
    DataManager* tables = DataManager::getInstance();
    for (int barrierId : getBarrierListByTemplateId(templateId)) {
        // Stages of other modes drop things too, but no way leads there from here.
        const std::vector<int> chapters = rowsListing(tables->getDTChapter(), "raids", barrierId);
        if (chapters.empty()) continue;
        mSources.push_back({SOURCE_BARRIER, chapters.front(), barrierId,
                            tables->searchBarrierById(barrierId)->getStringData("name")});
    }
}

std::vector<int> SmithyModel::getBarrierListByTemplateId(int templateId) const {
    return rowsListing(DataManager::getInstance()->getDTBarrier(), "rewardShow", templateId);
}

int SmithyModel::isBarrierPassedWithTemplateId(int templateId) const {
    return std::ranges::any_of(getBarrierListByTemplateId(templateId), [](int barrierId) {
        return ChapterModel::getInstance()->isBarrierPassed(barrierId);
    });
}
