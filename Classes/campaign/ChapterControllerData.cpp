// How the controller reads the campaign's tables and the player's progress.
#include <algorithm>

#include "Utils/StringFormat.h"
#include "campaign/BarrierModel.h"
#include "campaign/CampaignIds.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "campaign/dungeon/ActivityModel.h"
#include "core/JsonRead.h"
#include "core/TextNumbers.h"
#include "core/tables/DataManager.h"

namespace {

/// How wide a page of the chapter map is.
constexpr float kPageWidth = 2938;

tagChapterInfo readChapter(const RowData& row) {
    tagChapterInfo chapter;
    chapter.id = row.getIntData("id");
    chapter.name = row.getStringData("name");
    for (const char* box : {"1", "2", "3"}) {
        // The binding names the two halves of the new box, so the lines below fill it in place;
        // box 2 reads starNum2 and reward2.
        auto& [stars, gifts] = chapter.starBoxes.emplace_back();
        stars = row.getIntData(std::string("starNum") + box);
        StringFormat::parseCsvStringMap(row.getStringData(std::string("reward") + box), gifts);
    }
    chapter.highRaid = row.getIntData("high_raid");
    chapter.maze = row.getIntData("maze");
    chapter.level = row.getIntData("level");
    chapter.res = row.getStringData("res");
    chapter.des = row.getStringData("des");
    chapter.rollReward = row.getIntData("roll_reward");
    StringFormat::parseCsvStringVec(row.getStringData("raids"), chapter.raids);
    return chapter;
}

/// "0111110": the last character is the first bit. The tables' tools may have taken it for a number and
/// dropped the zeros in front. Anything else is no day.
std::bitset<7> readOpenDays(const std::string& text) {
    // The bitset constructor throws on any other character, hence the test. "0111110" sets bits 1
    // to 5, and so does "111110", since missing digits in front count as 0.
    const bool valid = text.find_first_not_of("01") == std::string::npos;
    return valid ? std::bitset<7>(text) : std::bitset<7>();
}

tagBarrierInfo readBarrier(const RowData& row) {
    tagBarrierInfo barrier;
    barrier.id = row.getIntData("id");
    barrier.name = row.getStringData("name");
    barrier.type = row.getIntData("type");
    // The table counts difficulties from 1 and the code from 0: 1 becomes BARRIER_NORMAL, 2
    // BARRIER_HARD.
    barrier.level = row.getIntData("level") - 1;
    barrier.enterLv = row.getIntData("enterLv");
    barrier.cost = row.getIntData("cost");
    StringFormat::parseCsvStringVec(row.getStringData("monsterId"), barrier.monsterId);
    StringFormat::parseCsvStringVec(row.getStringData("reward"), barrier.reward);
    barrier.exp = row.getIntData("exp");
    barrier.coin = row.getIntData("coin");
    barrier.time = row.getIntData("time");
    barrier.resId = row.getIntData("resId");
    barrier.des = row.getStringData("des");
    StringFormat::parseCsvStringVec(row.getStringData("rewardShow"), barrier.rewardShow);
    // An item that the table doesn't know has no picture; kept, it would take its neighbour's.
    std::erase_if(barrier.rewardShow, [&barrier](int id) {
        // The test also collects the icon and quality of each item it keeps, so an index means the
        // same item in all three lists. Of items 7, 8 and 9 with 8 unknown, each list ends with
        // two entries, for 7 and 9.
        RowData* item = DataManager::getInstance()->searchToolById(id);
        if (!item) return true;
        barrier.rewardShowIcon.push_back(item->getIntData("resId"));
        barrier.rewardShowQua.push_back(item->getIntData("itemQua"));
        return false;
    });
    StringFormat::parseCsvStringMap(row.getStringData("rewardFirst"), barrier.rewardFirst);
    barrier.bossShow = row.getIntData("bossShow");
    barrier.maxRound = row.getIntData("maxRound");
    // Other types keep the defaults of the fields below, so none of their opening days is set.
    if (barrier.type != BARRIER_ACTIVITY) return barrier;
    barrier.startdate = row.getIntData("startdate");
    barrier.enddate = row.getIntData("enddate");
    barrier.openday = readOpenDays(row.getStringData("openday"));
    barrier.orderNum = row.getIntData("orderNum");
    barrier.titleId = row.getIntData("titleId");
    return barrier;
}

}  // namespace

void ChapterController::initLocalData() {
    // This one flag in BarrierModel stands for the chapters, their positions and the activity
    // barriers as well, and is set last, after all of them are read.
    if (BarrierModel::getInstance()->isTableLoaded()) return;
    procChapterData();
    procBarrierData();
    BarrierModel::getInstance()->setTableLoaded();
}

void ChapterController::procChapterData() {
    DataManager* tables = DataManager::getInstance();
    std::map<int, tagChapterInfo> chapters;
    for (auto& [id, row] : tables->getDTChapter()->getTableData())
        chapters.try_emplace(id, readChapter(row));
    ChapterModel::getInstance()->updateChapterInfo(std::move(chapters));

    std::map<int, tagChapterPos> positions;
    for (auto& [page, row] : tables->getDTChapterShow()->getTableData()) {
        std::vector<std::vector<int>> places;
        StringFormat::parseCsvStringVec(row.getStringData("location"), places);
        for (auto& place : places) {
            // A place is chapter, kind, x and y; a shorter one is skipped, as the indexes below go
            // up to 3.
            if (place.size() < 4) continue;
            // The table's x counts from the left edge of its page, and pages count from 1: 500 on
            // page 2 becomes 1 × 2938 + 500 = 3438 on the whole map.
            const float x = static_cast<float>(page - 1) * kPageWidth + static_cast<float>(place[2]);
            // If a chapter is placed twice, the first place stays.
            positions.try_emplace(place[0],
                                  tagChapterPos{page, place[0], place[1], x, static_cast<float>(place[3])});
        }
    }
    ChapterModel::getInstance()->updateChapterPosInfo(std::move(positions));
}

void ChapterController::procBarrierData() {
    // Both models are emptied first, because the loop hands them their barriers one at a time.
    BarrierModel::getInstance()->clearBarrierStoryInfo();
    ActivityModel::getInstance()->clearActivityBarrierInfo();
    for (auto& [id, row] : DataManager::getInstance()->getDTBarrier()->getTableData()) {
        tagBarrierInfo barrier = readBarrier(row);
        // Rows of other types, such as BARRIER_TOWER, go to neither model.
        if (barrier.type == BARRIER_ACTIVITY)
            ActivityModel::getInstance()->updateActivityBarrierInfo(std::move(barrier));
        else if (barrier.type == BARRIER_STORY)
            BarrierModel::getInstance()->updateBarrierStoryInfo(std::move(barrier));
    }
}

void ChapterController::procChapterListData(const Json::Value& fightRecord) {
    tagFightRecordChapterStory record;
    // Names can only be asked of an object. Anything else counts as no chapters, and an empty
    // record then goes to the model.
    const Json::Value::Members names =
        fightRecord.isObject() ? fightRecord.getMemberNames() : Json::Value::Members();
    for (auto& name : names) {
        const int chapterId = leadingInt(name);
        if (chapterId < 1) continue;
        const Json::Value& chapter = json::get(fightRecord, name.c_str());

        // The boxes are entered even for a chapter without barrier entries. A claimed index
        // outside 1 to 3 finds no box and is ignored.
        auto& boxes = record.starBoxes[chapterId] = {{1, false}, {2, false}, {3, false}};
        for (auto& index : json::getArray(chapter, "rewards"))
            if (auto box = boxes.find(json::toInt(index)); box != boxes.end()) box->second = true;

        const Json::Value& entries = json::getArray(chapter, "gkrecord");
        if (entries.empty()) continue;
        // Only a chapter with entries can become the current one. A higher chapter also resets the
        // barrier, because just the places are compared below: after 101010, barrier 102001 would
        // lose with 1 against 10.
        if (chapterId > record.curChapter) {
            record.curChapter = chapterId;
            record.curBarrier = -1;
        }
        for (auto& entry : entries) {
            tagFightRecordBarrier barrier;
            procBarrierListData(entry, barrier);
            record.barriers[chapterId].try_emplace(barrier.id, barrier);
            // The highest place wins, whatever the order of the entries. The unset −1 has the
            // place −1, so a barrier numbered from 1 on beats it.
            if (chapterId == record.curChapter &&
                barrierNumber(barrier.id) > barrierNumber(record.curBarrier))
                record.curBarrier = barrier.id;
        }
    }
    ChapterModel::getInstance()->updateFightRecord(std::move(record));
}

void ChapterController::procBarrierListData(const Json::Value& entry, tagFightRecordBarrier& out) {
    // An empty entry leaves out at its defaults; with id −1 it can't become the current barrier.
    if (entry.empty()) return;
    // The values are matched by position, so their order must stay that of the fields in
    // tagFightRecordBarrier.
    out = {json::getInt(entry, "id"), json::getInt(entry, "daycount"), json::getInt(entry, "buycount"),
           json::getInt(entry, "star")};
}
