/// One request that is to fail in one of the ways in which real servers and networks fail: once, but for the
/// barred one.
#pragma once

#include <optional>
#include <string>

struct Fault {
    enum class Way {
        Refused,
        Barred,   ///< refused every time
        Lost,     ///< neither done nor answered
        Silent,   ///< done, but never answered
        Twice,    ///< answered twice
        Empty,    ///< a success whose "data" is empty
        Types,    ///< a success whose members have wrong types
        Ids,      ///< a success with ids that no table knows
        Dropped,  ///< done, and the connection is cut before the answer
        Kicked,   ///< the player hears that he has logged in elsewhere, and the connection is closed
    };
    /// By its name in small letters.
    static std::optional<Way> wayCalled(const std::string& name);

    bool strikes(int sent) const { return sent == command && (!met || way == Way::Barred); }
    /// The reply as this fault leaves it.
    std::string spoil(const std::string& reply) const;

    int command = 0;  ///< 0 while none is to fail
    Way way = Way::Refused;
    bool met = false;
};
