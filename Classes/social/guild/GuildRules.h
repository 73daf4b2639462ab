/// Who may do what in a guild. The screens offer by these rules, and the demo's server judges by them.
#pragma once

#include "social/guild/GuildRecords.h"

namespace guild {

constexpr int kMostVices = 2;
constexpr int kMostApplications = 5;
constexpr int kWidestName = 10;  ///< a Chinese character counts two
constexpr int kGuildsPerPage = 4;
constexpr int kBoxCount = 9;

// The level that a guild asks for lies between these two.
constexpr int kGateRow = 10016;              ///< of "FUNCTION_LEVEL.d"
constexpr int kHighestJoinLevelRow = 10108;  ///< of "SYSTEM.d"

/// Answers applicants, and writes the notices and the terms of joining.
constexpr bool mayManage(postPower post) {
    return post == kPostLeader || post == kPostVice;
}

/// Promotes or demotes him, or hands the guild over to him.
constexpr bool mayAppoint(postPower post, postPower other) {
    return post == kPostLeader && (other == kPostVice || other == kPostMember);
}

constexpr bool mayExpel(postPower post, postPower other) {
    return mayAppoint(post, other) || (post == kPostVice && other == kPostMember);
}

}  // namespace guild
