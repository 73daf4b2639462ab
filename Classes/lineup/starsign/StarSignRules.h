/// What the chain of stars ("STAR.d") gives and costs, and how a step along it is replayed.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

class RowData;
struct StarsSuInfo;

inline constexpr int kStarAttributeCount = 11;
inline constexpr int kStarsInDrawing = 7;

/// Null when there is none.
const RowData* findStar(int id);
bool isBreakOutNode(const RowData& row);

// Attributes by their place in the list, 0 to 10. The attack is physical or magic, as the protagonist's is.
std::string getStarAttributeName(int index);
std::string getStarAttributeIcon(int index);
/// The total of all rows before this one, as it is shown.
std::string getAttributeData(int starId, int index);

struct StarGain {
    int attribute;
    std::string text;  ///< "+25" or "+1.50%"
};
/// What the row adds to the one before it, in the order of the attributes.
std::vector<StarGain> getStarGains(int starId);
/// The id of that star of a constellation; 0 when there is none.
int findStarOfDrawing(int rank, int position);
/// How the next star rank is reached; empty when the chain has none.
std::string getRankHint(int stars);

int64_t getOneKeyPrice(const StarsSuInfo& info);
/// By the latest astrology, over all the stars that it completed.
int64_t getPointsWon(const StarsSuInfo& info);

/// A stretch of the progress bar's way, in percent.
struct ProgressLeg {
    float from, to, seconds;
    bool lightsStar;  ///< at its end
};
enum class ProgressCause { FirstDraw, Astrology, BreakOut };
std::vector<ProgressLeg> planProgress(const StarsSuInfo& info, ProgressCause cause);
