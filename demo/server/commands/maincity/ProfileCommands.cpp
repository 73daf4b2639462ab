// A new name, and gift codes. `state("codes")` holds those that he has used.

#include "Utils/StringFormat.h"
#include "world/Module.h"

namespace {

// Handles renaming for gold and gift codes that work once for each role. Both check the request
// first and only then pay or gain through the ledger.
constexpr int kRenameCostRow = 10090;  // of "SYSTEM"
constexpr int kLongestName = 10;       // in narrow characters

const std::map<std::string, const char*> kGifts = {{"JIANGHU", "11001,88|11002,8888|10012,2"}};

Json::Value changeName(Request& request) {
    const std::string name = request.text("nickname");
    require(StringFormat::machString(name), "名字只能由汉字、字母和数字组成");
    require(StringFormat::getStringLenth(name) <= kLongestName, "名字太长");
    require(!request.world.findByName(name), "名字已被使用");
    request.ledger.pay(kGold, tables::constant(kRenameCostRow));
    // The name is stored twice, in the record and on the protagonist, so both are set together.
    request.role.record["name"] = request.role.protagonist()["name"] = name;
    Json::Value data;
    data["getGold"] = request.role.count(kGold);
    return success(data);
}

Json::Value redeem(Request& request) {
    std::string code = request.text("id");
    // Codes match in either case; toupper needs the unsigned char, since a negative value other
    // than EOF is undefined for it.
    std::ranges::transform(code, code.begin(), [](unsigned char c) { return std::toupper(c); });
    const auto gift = kGifts.find(code);
    require(gift != kGifts.end(), "兑换码无效");
    // Keyed by the table's spelling, so a code typed in small letters shares the same flag.
    Json::Value& used = request.role.state("codes")[gift->first];
    require(!used.asBool(), "兑换码已经使用");
    used = true;
    request.ledger.gain(parseGoods(gift->second));
    Json::Value data;
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

const Module kProfile([](Module& module) {
    module.command(12029, changeName);
    module.command(5721, redeem);
});

}  // namespace
