/*
 * Answers the version check and the package download, and takes the control orders that prepare
 * both. An offer fills mOffer and mPackage; before the first one the check reports nothing new and
 * the package path isn't served. Each download notes in mStarts where it was asked to begin and
 * uses up the foremost entry of mFaults, if there is one.
 */
#include "UpdateService.h"

#include <algorithm>
#include <utility>

#include "Network.h"
#include "Utils/MD5/MD5Checksum.h"
#include "core/JsonRead.h"
#include "core/TextNumbers.h"

namespace {

constexpr const char* kPackagePath = "/updates/package";
constexpr const char* kErrorPage = "<html><body><h1>The service is not available</h1></body></html>";
constexpr int kResources = 1;

std::string valueOf(const UpdateService::Query& query, const char* name, const std::string& fallback = "") {
    auto value = query.find(name);
    return value == query.end() ? fallback : value->second;
}

/// The rest of the head's line that begins so.
std::string fieldOf(const std::string& head, const std::string& beginning) {
    // The line break in front makes it match at the start of a line only, never inside another
    // field. Upper and lower case count.
    size_t start = head.find("\r\n" + beginning);
    if (start == head.npos) return "";
    start += 2 + beginning.size();
    // The head comes without its closing blank line, so its last field has no line break after it;
    // substr then simply runs to the end.
    return head.substr(start, head.find("\r\n", start) - start);
}

std::string headOf(const std::string& status, size_t length, const std::string& fields = "") {
    return "HTTP/1.1 " + status + "\r\n" + fields + "Content-Length: " + std::to_string(length) +
           "\r\nConnection: close\r\n\r\n";
}

void answer(Link& link, const std::string& status, const std::string& body) {
    link.send(headOf(status, body.size()) + body);
    link.closeWhenSent();
}

}  // namespace

bool UpdateService::serve(Link& link, const std::string& path, const Query& query, const std::string& head) {
    if (path == "/userver/game/checkVersion")
        answer(link, "200 OK", checkVersion(query, fieldOf(head, "Host: ")));
    else if (path == kPackagePath && !mOffer.isNull())
        sendPackage(link, fieldOf(head, "Range: bytes="));
    else
        return false;
    return true;
}

std::string UpdateService::checkVersion(const Query& query, const std::string& host) {
    // A prepared answer goes out as it is, whatever was asked, and is used up by that.
    if (mNextAnswer) return *std::exchange(mNextAnswer, std::nullopt);
    Json::Value question, reply;
    reply["result"] = json::parse(valueOf(query, "data"), question);
    // Resources are compared by the client's versionId, other packages by its installId. Only
    // equality counts: with 1.0.1 on offer, 1.0.1 hears that there is nothing, and any other
    // version, even a later one, gets the offer.
    const char* own = json::getInt(mOffer, "publishTyp") == kResources ? "versionId" : "installId";
    if (mOffer.isNull() || json::getString(question, own) == json::getString(mOffer, "newVersion")) {
        reply["data"]["publishTyp"] = 0;
    } else {
        reply["data"] = mOffer;
        // Built from the host that the client itself named, so the download comes back to the same
        // address and port.
        reply["data"]["download"] = "http://" + host + kPackagePath;
    }
    return json::write(reply);
}

void UpdateService::sendPackage(Link& link, const std::string& range) {
    Fault fault;
    // With no fault waiting, `how` stays empty, matches none of the names below, and the download
    // goes right.
    if (!mFaults.empty()) {
        fault = mFaults.front();
        mFaults.pop_front();
    }
    const int asked = std::max(leadingInt(range), 0);
    mStarts.append(asked);
    if (fault.how == "page") return answer(link, "503 Service Unavailable", kErrorPage);
    const size_t start = fault.how == "whole" ? 0 : asked, size = mPackage.size();
    // A start of 0 is let through, so that even an empty package gets a proper 200.
    if (start > 0 && start >= size) return answer(link, "416 Range Not Satisfiable", kErrorPage);

    // With 5000 bytes asked for from 1000, 4000 are announced as 1000-4999/5000. "cut" at 300
    // sends 300 of them and closes; "long" at 300 announces 4300 and sends 4000.
    const size_t announced = size - start + (fault.how == "long" ? fault.at : 0);
    const std::string part =
        std::to_string(start) + "-" + std::to_string(size - 1) + "/" + std::to_string(size);
    link.send(start == 0 ? headOf("200 OK", announced)
                         : headOf("206 Partial Content", announced, "Content-Range: bytes " + part + "\r\n"));
    link.send(mPackage.substr(start, fault.how == "cut" || fault.how == "hold" ? fault.at : size));
    // A held link stays open, so the client goes on waiting for the bytes that were announced.
    if (fault.how != "hold") link.closeWhenSent();
}

std::optional<std::string> UpdateService::control(const std::string& action, const Query& query,
                                                  const std::string& body) {
    if (action == "update-starts") return json::write(mStarts);
    if (action == "update")
        offer(query, body);
    else if (action == "update-answer")
        mNextAnswer = body;
    else if (action == "update-fault")
        mFaults.push_back(
            {valueOf(query, "how"), static_cast<size_t>(std::max(leadingInt(valueOf(query, "at")), 0))});
    else
        return std::nullopt;
    return "{}";
}

void UpdateService::offer(const Query& query, const std::string& package) {
    mPackage = package;
    // Every field is written anew, so nothing of an earlier offer remains; what the query leaves
    // out gets a default or is taken from the package.
    mOffer["publishTyp"] = leadingInt(valueOf(query, "type", "1"));
    mOffer["publish"] = valueOf(query, "publish") != "0";
    mOffer["newVersion"] = valueOf(query, "version", "1.0.1");
    mOffer["packSize"] = leadingInt(valueOf(query, "size", std::to_string(package.size())));
    mOffer["diffMD5"] = valueOf(query, "digest", MD5Checksum::GetMD5OfString(package));
    mOffer["installMD5"] = valueOf(query, "installed");
}
