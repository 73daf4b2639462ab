/*
 * Keeps the server list sorted by index and picks from it the server to preselect or those of a
 * zone. The pointers it returns lead into the list itself, so they must not be kept beyond the
 * next update.
 */
#include "core/login/LoginModel.h"

#include <algorithm>

#include "core/CLocalData.h"

void LoginModel::updateServerZoneList(std::vector<tagServerParam>* list) {
    if (!list) return;
    mServerList = *list;
    // The searches from the back rely on this order. Servers with equal indexes keep the order in
    // which they came.
    std::stable_sort(mServerList.begin(), mServerList.end(),
                     [](auto& a, auto& b) { return a.index < b.index; });
    int lastIndex = mServerList.empty() ? 0 : mServerList.back().index;
    notify(0, &lastIndex);
}

tagServerParam* LoginModel::getDefaultServer() {
    std::string last = CLocalData::getInstance()->getStringForKeyValue(CLocalData::LastServer);
    for (auto& server : mServerList)
        if (!last.empty() && server.id == last) return &server;
    return getValidServer();
}

tagServerParam* LoginModel::getValidServer() {
    if (mServerList.empty()) return nullptr;
    auto lastWhere = [this](auto fits) -> tagServerParam* {
        auto found = std::find_if(mServerList.rbegin(), mServerList.rend(), fits);
        return found == mServerList.rend() ? nullptr : &*found;
    };
    if (auto* fresh = lastWhere([](auto& server) { return server.status == 2; })) return fresh;
    if (auto* open = lastWhere([](auto& server) { return server.status != 0; })) return open;
    return &mServerList.back();
}

void LoginModel::getZoneList(int zone, std::vector<tagServerParam>& out, int count) {
    for (auto& server : mServerList) {
        if (count < 1) return;
        // Zone 2 takes the indexes 11 to 20: 10 is still skipped, 20 is included.
        if (server.index <= 10 * zone - 10 || server.index > 10 * zone) continue;
        out.push_back(server);
        --count;
    }
}
