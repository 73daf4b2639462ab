#include "maincity/tasks/MainTaskParam.h"

#include "Utils/StringFormat.h"
#include "core/LocalTimer.h"
#include "core/TextNumbers.h"
#include "core/tables/RowData.h"

void MainTaskParam::initFromLocal(const RowData& row) {
    struct Field {
        const char* column;
        int MainTaskParam::*member;
    };
    static const Field kFields[] = {
        {"id", &MainTaskParam::id},
        {"exId", &MainTaskParam::exId},
        {"avLevel", &MainTaskParam::avLevel},
        {"missTyp", &MainTaskParam::missTyp},
        {"refTyp", &MainTaskParam::refTyp},
        {"disPlay", &MainTaskParam::disPlay},
        {"amount1", &MainTaskParam::amount1},
        {"amount2", &MainTaskParam::amount2},
        {"avTime", &MainTaskParam::avTime},
        {"resId", &MainTaskParam::resId},
        {"coin", &MainTaskParam::coin},
        {"gold", &MainTaskParam::gold},
        {"exp", &MainTaskParam::exp},
        {"strength", &MainTaskParam::strength},
        {"interface", &MainTaskParam::interface},
    };
    for (auto& field : kFields)
        this->*field.member = row.getIntData(field.column);
    missName = row.getStringData("missName");
    missInfo = row.getStringData("missInfo");
    finish = row.getIntData("finish") != 0;
    initTaskRewardData(row.getStringData("item"));
}

void MainTaskParam::initTaskRewardData(const std::string& text) {
    rewards.clear();
    std::vector<std::string> pieces;
    StringFormat::parseCsvStringVec(text, pieces, '|');
    for (auto& piece : pieces) {
        const size_t comma = piece.find(',');
        if (comma == std::string::npos) continue;
        const int toolId = leadingInt(piece), count = leadingInt(piece.substr(comma + 1));
        if (toolId > 0 && count > 0) rewards.push_back({toolId, count});
    }
}

bool MainTaskParam::isReachShowTime() const {
    const LocalTimer* clock = LocalTimer::getInstance();
    return !isGetPowerTask() || (clock->isTimeOut(avTime) && !clock->isTimeOut(amount2));
}
