/// One request that is to fail, once, in one of the ways in which real servers and networks fail.
#pragma once

#include <optional>
#include <string>

struct Fault {
    enum class Way {
        Refused,
        Silent,   ///< done, but never answered
        Twice,    ///< answered twice
        Empty,    ///< a success whose "data" is empty
        Types,    ///< a success whose members have wrong types
        Ids,      ///< a success with ids that no table knows
        Dropped,  ///< done, and the connection is cut before the answer
        Kicked,   ///< in place of the answer the player hears that he has logged in elsewhere
    };
    /// By its name in small letters.
    static std::optional<Way> wayCalled(const std::string& name);

    /// The reply as this fault leaves it.
    std::string spoil(const std::string& reply) const;

    int command = 0;  ///< 0 while none is to fail
    Way way = Way::Refused;
    bool met = false;
};
