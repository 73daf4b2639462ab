/*
 * Translates a range number into cells of one side. selectTargets first collects the living
 * fighters in cell order, then a helper filters, sorts or draws from them. Since that order
 * decides ties, equal fighters are taken from the lowest cell up. An empty list means that nobody
 * fits.
 */
#include "battle/rules/skills/TargetRange.h"

#include <algorithm>

#include "battle/rules/FightMath.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"

namespace {

// Cells are numbered row by row from the front: cell 7 is row 7 / 3 = 2, column 7 % 3 = 1.
constexpr int kColumns = 3;

/// The living fighters in the order of their cells.
std::vector<Fighter*> aliveByCell(E_SIDE side) {
    std::vector<Fighter*> fighters;
    for (int cell = 0; cell < kFightCells; ++cell)
        if (Fighter* fighter = FightModel::getInstance()->getAliveFighter(side, cell))
            fighters.push_back(fighter);
    return fighters;
}

template <class Test>
std::vector<int> cellsOf(const std::vector<Fighter*>& fighters, Test test) {
    // Keeps the order of the fighters handed in, which lowest relies on to return its sorted
    // order.
    std::vector<int> cells;
    for (Fighter* fighter : fighters)
        if (test(*fighter)) cells.push_back(fighter->getPos());
    return cells;
}

/// The nearest one: row by row from the front, the owner's column first. -1 when there is none.
int nearest(E_SIDE side, const Fighter* owner) {
    // A negative position would give a negative remainder and so a wrong column.
    if (!owner || owner->getPos() < 0) return -1;
    FightModel* model = FightModel::getInstance();
    int own = owner->getPos() % kColumns;
    for (int row = 0; row < kFightCells; row += kColumns) {
        // An owner in cell 4 has column 1, so the cells are tried as 1, 0, 2, then 4, 3, 5, and so
        // on. A fighter in front thus hides those behind, even from the owner's own column.
        if (model->getAliveFighter(side, row + own)) return row + own;
        for (int column = 0; column < kColumns; ++column)
            if (model->getAliveFighter(side, row + column)) return row + column;
    }
    return -1;
}

std::vector<int> random(std::vector<int> candidates, size_t count) {
    // Too few to choose from: all are returned without a draw, which also keeps rollIndex from
    // being asked about an empty list.
    if (candidates.size() <= count) return candidates;
    std::vector<int> picked;
    while (picked.size() < count) {
        auto place = candidates.begin() + rollIndex(static_cast<unsigned>(candidates.size()));
        picked.push_back(*place);
        // Taking the drawn cell out keeps it from being picked twice; the list is this function's
        // own copy.
        candidates.erase(place);
    }
    return picked;
}

/// All of the first row that isn't empty.
std::vector<int> firstRow(const std::vector<Fighter*>& fighters, std::initializer_list<int> rows) {
    for (int row : rows) {
        auto cells = cellsOf(fighters, [row](auto& fighter) { return fighter.getPos() / kColumns == row; });
        if (!cells.empty()) return cells;
    }
    return {};
}

template <class Value>
std::vector<int> lowest(std::vector<Fighter*> fighters, size_t count, Value value) {
    // Stable, so that equal values stay in cell order and the cut below is the same each time.
    // With HP 50, 30, 30 in cells 0, 1, 2 and a count of 2, the result is 1, 2.
    std::stable_sort(fighters.begin(), fighters.end(),
                     [value](Fighter* a, Fighter* b) { return (a->*value)() < (b->*value)(); });
    if (fighters.size() > count) fighters.resize(count);
    return cellsOf(fighters, [](auto&) { return true; });
}

std::vector<int> highestHp(const std::vector<Fighter*>& fighters) {
    auto best = std::max_element(fighters.begin(), fighters.end(),
                                 [](Fighter* a, Fighter* b) { return a->getHp() < b->getHp(); });
    // max_element returns the end for an empty side, which must not be dereferenced. Among equals
    // it gives the first.
    if (best == fighters.end()) return {};
    return {(*best)->getPos()};
}

}  // namespace

std::vector<int> selectTargets(int range, E_SIDE side, const Fighter* owner) {
    auto fighters = aliveByCell(side);
    auto all = [](auto&) { return true; };
    auto job = [](int jobTyp) {
        return [jobTyp](auto& fighter) { return fighter.getAttr().jobTyp == jobTyp; };
    };
    auto sex = [](int sexTyp) {
        return [sexTyp](auto& fighter) { return fighter.getAttr().sexTyp == sexTyp; };
    };

    switch (range) {
        case 0: {
            int cell = nearest(side, owner);
            if (cell < 0) return {};
            return {cell};
        }
        case 1:
        case 2:
        case 3:
        case 4:
            // The range number is itself the count: range 3 draws up to three different cells.
            return random(cellsOf(fighters, all), static_cast<size_t>(range));
        case 5:
            return firstRow(fighters, {0, 1, 2});
        case 6: {
            int cell = nearest(side, owner);
            // The whole column of the nearest fighter, which needn't be the owner's: if that one
            // stands in cell 2, the living of 2, 5 and 8 are hit. Without a nearest one nobody
            // matches.
            return cellsOf(fighters, [cell](auto& fighter) {
                return cell >= 0 && fighter.getPos() % kColumns == cell % kColumns;
            });
        }
        case 7:
            return lowest(fighters, 1, &Fighter::getHp);
        case 8:
            return highestHp(fighters);
        case 9:
            return cellsOf(fighters, all);
        case 11:  // the owner himself; on the other side, whoever stands in the same cell
            return cellsOf(fighters,
                           [owner](auto& fighter) { return owner && fighter.getPos() == owner->getPos(); });
        case 12:
            // Starts at the middle row, then goes back, and takes the front row last.
            return firstRow(fighters, {1, 2, 0});
        case 13:
            return firstRow(fighters, {2, 1, 0});
        case 14:
            return lowest(fighters, 1, &Fighter::getPercentHP);
        case 15:
            return lowest(fighters, 2, &Fighter::getHp);
        case 16:
            return lowest(fighters, 2, &Fighter::getPercentHP);
        case 17:
            return lowest(fighters, 3, &Fighter::getHp);
        case 18:
            return lowest(fighters, 3, &Fighter::getPercentHP);
        case 19:
            // The job numbers don't follow the order of the ranges: 19 to 22 stand for 4, 2, 1 and
            // 3.
            return cellsOf(fighters, job(4));
        case 20:
            return cellsOf(fighters, job(2));
        case 21:
            return cellsOf(fighters, job(1));
        case 22:
            return cellsOf(fighters, job(3));
        case 23:
            return cellsOf(fighters, sex(0));
        case 24:
            return cellsOf(fighters, sex(1));
        default:
            // Range 10 has no case and ends here too, with no targets.
            return {};
    }
}
