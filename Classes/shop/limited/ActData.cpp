#include "shop/limited/ActData.h"

#include "Utils/StringFormat.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/TextNumbers.h"

namespace {

std::vector<std::string> piecesOf(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    StringFormat::parseCsvStringVec(text, pieces, separator);
    return pieces;
}

int numberAt(const std::vector<std::string>& pieces, size_t index) {
    return index < pieces.size() ? leadingInt(pieces[index]) : 0;
}

ItemCounts parseItems(std::string_view text, char betweenItems, char beforeCount) {
    ItemCounts items;
    for (const std::string& item : piecesOf(text, betweenItems)) {
        const std::vector<std::string> fields = piecesOf(item, beforeCount);
        items.push_back({numberAt(fields, 0), numberAt(fields, 1)});
    }
    return items;
}

void setScoreBoxRewardData(const std::string& point, const std::string& pointReward, ActData& act) {
    const std::vector<std::string> points = piecesOf(point, '|'), rewards = piecesOf(pointReward, '|');
    for (int i = 0; i < std::ssize(points) && i < std::ssize(rewards); ++i)
        act.boxes.push_back(
            {.index = i, .point = numberAt(points, i), .items = parseItems(rewards[i], ';', ',')});
}

void setRankRewardData(const Json::Value& bands, ActData& act) {
    for (const Json::Value& band : bands) {
        const std::vector<std::string> places = piecesOf(json::getString(band, "rank"), '|');
        act.rankRewards.push_back({numberAt(places, 0), numberAt(places, 1),
                                   parseItems(json::getString(band, "rankReward"), '|', ';')});
    }
}

}  // namespace

ActData ActData::read(const Json::Value& entry) {
    ActData act;
    act.id = json::getInt(entry, "id");
    act.type = static_cast<ActType>(json::getInt(entry, "type"));
    act.openTime = clampToInt(int64_t{json::getUInt(entry, "openTime")});
    act.overTime = clampToInt(int64_t{json::getUInt(entry, "overTime")});
    act.showEndTime = clampToInt(int64_t{act.overTime} + json::getInt(entry, "showTime"));
    act.heroId = json::getInt(entry, "heroId");
    setScoreBoxRewardData(json::getString(entry, "point"), json::getString(entry, "pointReward"), act);
    setRankRewardData(json::getArray(entry, "mailInfoList"), act);
    return act;
}

void ActData::setActState(int now) {
    state = now < openTime ? NOT_YET_OPEN : now < overTime ? OPEN : now < showEndTime ? OVER : GONE;
    leftTime = state <= OPEN ? overTime - std::max(now, openTime) : 0;
}
