/// The commands about guilds. The events of the two guild models are the commands that caused them.
#pragma once

enum GuildCommand : int {
    kGuildFound = 30000,
    kGuildChangeEmblem = 30001,
    kGuildSetJoinLimit = 30002,
    kGuildApply = 30003,
    kGuildWithdraw = 30004,
    kGuildFind = 30005,
    kGuildAnswerApplicant = 30006,
    kGuildExpel = 30007,
    kGuildSetNotices = 30008,
    kGuildEvents = 30009,
    kGuildAbdicate = 30010,
    kGuildAppoint = 30011,
    kGuildLeave = 30012,
    kGuildDisband = 30013,
    kGuildMain = 30014,  ///< answered with a member's guild, and with the list of guilds to anybody else
    kGuildBuilding = 30015,
    kGuildDonate = 30016,
    kGuildApplicants = 30017,
    kGuildDraw = 30018,
    kGuildRefreshBoxes = 30019,
    kGuildDrawHistory = 30020,
    kGuildStateChanged = 99006,  ///< pushed
};

/// The "flag" of that push.
enum GuildPush : int {
    kPushPostChanged = 1,
    kPushExpelled = 2,
    kPushLeaderChanged = 3,
    kPushGuildChanged = 4,
    kPushDisbanded = 5,
    kPushAccepted = 6,
};

/// The "flag" of a draw that covers the boxes; any other is the box to open.
inline constexpr int kStartDraw = 10;
