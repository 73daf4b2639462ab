/// How the campaign numbers its chapters and stages. Chapter n is 10000 + n; its stage k, which the game
/// calls a barrier, is 100000 + n × 1000 + k.
#pragma once

#include <string>

constexpr int kFirstChapter = 10001;
constexpr int kFirstBarrier = 101001;
/// The item that pays for one sweep.
constexpr int kSweepTicket = 10010;

/// The chapter that a barrier belongs to.
constexpr int chapterOf(int barrierId) {
    return barrierId / 1000 % 100 + 10000;
}

/// Chapter n → n.
constexpr int chapterNumber(int chapterId) {
    return chapterId % 1000;
}

/// A barrier's place within its chapter, from 1 on.
constexpr int barrierNumber(int barrierId) {
    return barrierId % 1000;
}

constexpr int firstBarrierOf(int chapterId) {
    return chapterNumber(chapterId) * 1000 + 100001;
}

/// "1-3 狼嚎谷".
inline std::string barrierLabel(int barrierId, const std::string& name) {
    return std::to_string(chapterNumber(chapterOf(barrierId))) + "-" +
           std::to_string(barrierNumber(barrierId)) + " " + name;
}
