/// Whom a player may challenge, and what further challenges cost.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

/// The ranks with a medal.
inline constexpr int kTopRanks = 3;
/// The worst rank from which they can be challenged.
inline constexpr int kRankToChallengeTop = 12;

inline bool mayChallenge(int ownRank, int enemyRank) {
    return enemyRank > kTopRanks || ownRank <= kRankToChallengeTop;
}

/// The last price holds from then on. Without any, nothing can be bought.
std::optional<int64_t> getChallengesCost(const std::vector<int>& prices, int boughtToday, int count);
