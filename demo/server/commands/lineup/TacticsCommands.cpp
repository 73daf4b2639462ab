// Tactics and their three rows. A role's state is the "matrix" of 10020: "row1Id" and "exp1" to "row3Id" and
// "exp3", the "matrixList" of the tactics that he has, and the "matrixId" of the one in use.
#include "world/Module.h"

namespace {

constexpr int kRows = 3;
constexpr int kFirstTactics = 401, kLastTactics = 1001;
constexpr int kCommonMaterial = 10094;
constexpr int kRowMaterials = 10105;
constexpr int kMostMaterials = 4;

std::string idKey(int row) {
    return "row" + std::to_string(row) + "Id";
}

std::string expKey(int row) {
    return "exp" + std::to_string(row);
}

Json::Value& matrixOf(Role& role) {
    Json::Value& matrix = role.state("tactics");
    if (!matrix.isNull()) return matrix;
    matrix["matrixList"] = Json::arrayValue;
    matrix["matrixId"] = 0;
    for (int row = 1; row <= kRows; ++row) {
        matrix[idKey(row)] = 100 * row;
        matrix[expKey(row)] = 0;
    }
    return matrix;
}

/// His tactics of that kind, at whatever level; null when he hasn't activated it.
Json::Value* findTactics(Json::Value& matrix, int id) {
    for (Json::Value& owned : matrix["matrixList"])
        if (owned.asInt() / 100 == id / 100) return &owned;
    return nullptr;
}

Json::Value& needTactics(Json::Value& matrix, int id) {
    Json::Value* owned = findTactics(matrix, id);
    require(owned && *owned == id, "阵法未激活");
    return *owned;
}

bool areRowsHighEnough(const Json::Value& matrix, int tactics) {
    return std::ranges::all_of(tables::numbers(tables::row("MATRIX", tactics), "limit"),
                               [&](int limit) { return matrix[idKey(limit / 100)].asInt() >= limit; });
}

void activateTactics(Json::Value& matrix) {
    for (int id = kFirstTactics; id <= kLastTactics; id += 100)
        if (!findTactics(matrix, id) && areRowsHighEnough(matrix, id)) matrix["matrixList"].append(id);
}

Json::Value list(Request& request) {
    Json::Value data;
    data["matrix"] = matrixOf(request.role);
    return success(data);
}

Json::Value use(Request& request) {
    Json::Value& matrix = matrixOf(request.role);
    matrix["matrixId"] = needTactics(matrix, request.number("matrixId"));
    Json::Value data;
    data["petList"] = request.ledger.changes()["petList"];
    data["matrixId"] = matrix["matrixId"];
    return success(data);
}

/// Takes the materials and their price, and gives the experience that they are worth.
int takeRowMaterials(Request& request) {
    const Goods prices = tables::goods(tables::row("SYSTEM", kRowMaterials), "value");
    int experience = 0, taken = 0;
    for (auto [id, amount] : toGoods(request.list("itemList"))) {
        auto price = std::ranges::find(prices, id, &Good::id);
        require(price != prices.end() && amount > 0 && amount <= kMostMaterials - taken, "升级材料错误");
        request.ledger.pay(id, amount);
        request.ledger.pay(kCoin, price->amount * amount);
        experience += tables::row("ALLITEM", id).getIntData("value") * amount;
        taken += amount;
    }
    require(taken > 0, "尚未添加升级材料");
    return experience;
}

Json::Value upgradeRow(Request& request) {
    const int row = request.number("rowId");
    require(row >= 1 && row <= kRows, "没有这一排");
    Json::Value& matrix = matrixOf(request.role);
    int id = matrix[idKey(row)].asInt();
    auto needed = [&id] { return tables::row("MATRIX", id).getIntData("exp"); };
    require(needed() != -1, "当前排已满级");

    int experience = matrix[expKey(row)].asInt() + takeRowMaterials(request);
    for (; needed() != -1 && experience >= needed(); ++id)
        experience -= needed();
    matrix[idKey(row)] = id;
    matrix[expKey(row)] = needed() == -1 ? 0 : experience;
    activateTactics(matrix);
    request.role.did(Deed::RaisedTactic, id);

    Json::Value data;
    data["retData"] = request.ledger.changes();
    data["rowId"] = id;
    data["exp"] = matrix[expKey(row)];
    return success(data);
}

Json::Value refine(Request& request) {
    const int id = request.number("matrixId");
    Json::Value& matrix = matrixOf(request.role);
    Json::Value& owned = needTactics(matrix, id);
    require(tables::find("MATRIX", id + 1), "已经达到最高级");
    require(areRowsHighEnough(matrix, id), "排等级不够");

    // Its own material goes first: the common one serves all tactics.
    const RowData& row = tables::row("MATRIX", id);
    const int material = row.getIntData("mat1Id"), amount = row.getIntData("amount1");
    const int own = std::min(request.role.count(material), amount);
    request.ledger.pay(material, own);
    request.ledger.pay(tables::constant(kCommonMaterial), amount - own);
    request.ledger.pay(kCoin, row.getIntData("costCoin"));
    owned = id + 1;
    if (matrix["matrixId"] == id) matrix["matrixId"] = id + 1;
    request.role.did(Deed::RaisedTactic, id + 1);

    Json::Value data;
    data["retData"] = request.ledger.changes();
    data["matrixList"] = matrix["matrixList"];
    data["matrixId"] = id + 1;
    return success(data);
}

/// The rows and the tactics in use strengthen everybody, wherever he stands: while the player moves his
/// heroes about, the game adds up their powers without asking.
void addBonuses(const Role& role, const Json::Value&, HeroNumbers& numbers) {
    const Json::Value& matrix = role.state("tactics");
    for (int row = 1; row <= kRows; ++row)
        if (const RowData* level = tables::find("MATRIX", matrix[idKey(row)].asInt())) numbers.add(*level);
    if (const RowData* tactics = tables::find("MATRIX", matrix["matrixId"].asInt())) {
        numbers.add(*tactics);
        numbers.mddCoe += tactics->getFloatData("pddCoe");  // one tactics raises both defences
    }
}

/// One level of the front row is left before the fourth tactics opens.
void season(Role& role) {
    Json::Value& matrix = matrixOf(role);
    matrix["row1Id"] = 114;
    matrix["exp1"] = 120;
    matrix["row2Id"] = 215;
    matrix["row3Id"] = 316;
    activateTactics(matrix);
    matrix["matrixId"] = *findTactics(matrix, kFirstTactics) = kFirstTactics + 2;
}

const Module kTactics([](Module& module) {
    module.command(10020, list);
    module.command(10021, use);
    module.command(10022, upgradeRow);
    module.command(10023, refine);
    module.onHeroNumbers += addBonuses;
    module.onSeasoned += season;
});

}  // namespace
