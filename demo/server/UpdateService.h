/// The update service: has no new version until it is told to offer one, and then fails on demand.
///
///     POST /control/update?type=1&version=1.0.1   the body is the package; type 1 resources, 2 patch, 3 full
///          &publish=0  &size=5  &digest=…         what the version check claims in place of the truth
///          &installed=…                           the digest of the package that the patch makes
///     POST /control/update-answer                 the body is the next answer of the version check
///     GET  /control/update-fault?how=…&at=1000    spoils one download; several wait their turn
///          cut    breaks after so many bytes           hold   falls silent after so many bytes
///          page   an error page in place of the data   whole  ignores the range that was asked for
///          long   announces so many bytes too many
///     GET  /control/update-starts                 from which byte each download was asked for: [0, 1000]
#pragma once

#include <json/value.h>

#include <deque>
#include <map>
#include <optional>
#include <string>

class Link;

class UpdateService {
public:
    using Query = std::map<std::string, std::string>;

    /// Answers a request, whose head is given whole; false when the path is none of its own.
    bool serve(Link& link, const std::string& path, const Query& query, const std::string& head);
    /// The answer to one of the orders above; none to another.
    std::optional<std::string> control(const std::string& action, const Query& query,
                                       const std::string& body);

private:
    struct Fault {
        std::string how;
        size_t at = 0;
    };

    void offer(const Query& query, const std::string& package);
    std::string checkVersion(const Query& query, const std::string& host);
    void sendPackage(Link& link, const std::string& range);

    Json::Value mOffer;  // null while there is none
    std::string mPackage;
    std::optional<std::string> mNextAnswer;
    std::deque<Fault> mFaults;
    Json::Value mStarts{Json::arrayValue};
};
