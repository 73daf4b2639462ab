/*
 * Builds signed addresses for the publisher's reports and for the customer service page. A report
 * is a list of keys and values, put together from the player, the game and the device. From it
 * come both the address and the text to sign, which report() joins and sends. Player and server
 * are read from LoginModel and the role from MainModel at the moment of the call, so these must be
 * filled before.
 */
#include "core/login/platform/HttpPublisher.h"

#include <utility>
#include <vector>

#include "Utils/MD5/MD5Checksum.h"
#include "Utils/SystemUtils.h"
#include "core/GameSettings.h"
#include "core/MainModel.h"
#include "core/login/LoginModel.h"
#include "core/net/UrlEncode.h"
#include "engine/base/Clock.h"
#include "engine/net/HttpClient.h"

namespace {

constexpr char kGameId[] = "37";

/// Keys and values in the order in which the service wants them.
using Query = std::vector<std::pair<const char*, std::string>>;

std::string now() {
    return std::to_string(engine::Clock::wallSeconds());
}

/// Where this installation came from; it closes every report.
Query origin() {
    // The last entry must stay last: sendCreateRoleMsg takes it off to sign it apart from the
    // others.
    return {{"uaid", std::to_string(SystemUtils::getUaid())},
            {"uwid", std::to_string(SystemUtils::getUwid())},
            {"uadid", "0"},
            {"usite", "0"},
            {"umacid", HttpPublisher::getInstance()->getUmacid()},
            {"uip", SystemUtils::getIPAddresses()}};
}

Query operator+(Query first, const Query& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// Only the values are joined, without keys or separators, so the signature depends on the order of
// the entries.
std::string valuesOf(const Query& query) {
    std::string text;
    for (auto& [key, value] : query)
        text += value;
    return text;
}

/// The signature covers the values as they are; only the address has them encoded.
void report(const std::string& path, const Query& query, const std::string& signedText) {
    const GameSettings& settings = GameSettings::getInstance();
    std::string url = settings.reportHost + path + "?";
    // Each pair ends with "&", so the sign can follow directly as the last parameter.
    for (auto& [key, value] : query)
        url += std::string(key) + "=" + UrlEncode::Encode(value) + "&";
    // The key goes into the hash only, never into the address.
    url += "sign=" + MD5Checksum::GetMD5OfString(signedText + settings.reportKey);
    engine::HttpClient::getInstance().send({.url = url});
}

}  // namespace

HttpPublisher* HttpPublisher::getInstance() {
    static HttpPublisher publisher;
    return &publisher;
}

std::string HttpPublisher::getUmacid() {
    return SystemUtils::getMAC();
}

void HttpPublisher::sendOpenGameMsg() {
    // The query is built once and used for both sending and signing. A second call of now() could
    // give another second, and the signature would no longer fit the time sent.
    Query query = Query{{"utime", now()}, {"gid", kGameId}} + origin();
    report("/news/get.game.gameopen.php", query, valuesOf(query));
}

void HttpPublisher::sendLoginGameMsg() {
    LoginModel& login = *LoginModel::getInstance();
    Query query = Query{{"uid", login.getChannelUserId()},
                        {"uname", login.getSdkUserName()},
                        {"utime", now()},
                        {"gid", kGameId},
                        {"sid", login.getServerParam().id}} +
                  origin();
    report("/news/get.game.gamelogin.php", query, valuesOf(query));
}

void HttpPublisher::sendCreateRoleMsg() {
    LoginModel& login = *LoginModel::getInstance();
    Query player{{"uid", login.getChannelUserId()}, {"uname", login.getSdkUserName()}};
    Query role{{"uguid", "1"}, {"ugname", MainModel::getInstance()->getMainParam().name}};
    Query game{{"utime", now()}, {"gid", kGameId}, {"sid", login.getServerParam().id}};
    Query device = origin();
    // The address is copied before it is removed from the device entries, so that the role can be
    // signed between the two. Sent are uid, uname, uguid, ugname, utime and so on; signed are uid,
    // uname, utime, gid, sid, the device entries, uguid, ugname and last uip.
    Query address{device.back()};
    device.pop_back();
    // Signed in another order than sent.
    report("/news/get.game.gamereg.php", player + role + game + device + address,
           valuesOf(player + game + device + role + address));
}

std::string HttpPublisher::getCustomerServiceSystemUrl() {
    const GameSettings& settings = GameSettings::getInstance();
    LoginModel& login = *LoginModel::getInstance();
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    std::string server = login.getServerParam().id;
    // Taken once, because the same second must stand in the signature and in the address.
    std::string time = now();
    std::string id = std::to_string(role.id);
    int channel = SystemUtils::getUaid();

    // The raw values are signed in this fixed order, which isn't that of the address; they are
    // encoded only below.
    std::string signedText = role.name + login.getSdkUserId() + id + server + time;
    // Channel 1 is left out of the signed text but still sent as cid. The parameters ac and pay
    // are never signed.
    if (channel != 1) signedText += std::to_string(channel);
    std::string sign = MD5Checksum::GetMD5OfString(signedText + settings.customerServiceKey);
    return settings.customerServiceHost +
           "/mopa_android_client.index.php?uname=" + UrlEncode::Encode(role.name) + "&sign=" + sign +
           "&sid=" + UrlEncode::Encode(server) + "&time=" + time + "&uid=" + id +
           "&openid=" + UrlEncode::Encode(login.getSdkUserId()) + "&ac=1&cid=" + std::to_string(channel) +
           "&pay=" + std::to_string(role.totalPay);
}
