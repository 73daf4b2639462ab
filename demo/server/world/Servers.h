/// The servers that the player can choose from. A full one takes no new roles.
#pragma once

struct ServerEntry {
    enum Status { Maintenance = 0, Full = 1, New = 2, Open = 3 };
    int id;
    const char* name;
    Status status;
};

/// Every user finds a seasoned role there.
constexpr int kSeasonedServer = 11;
/// The list's first choice.
constexpr int kNewestServer = 12;

inline constexpr ServerEntry kServers[] = {
    {1, "云起青峰", ServerEntry::Full},
    {2, "月照长河", ServerEntry::Full},
    {3, "松涛古道", ServerEntry::Open},
    {4, "沧海听潮", ServerEntry::Open},
    {5, "雪落天山", ServerEntry::Open},
    {6, "桃花渡口", ServerEntry::Maintenance},
    {7, "烽火边城", ServerEntry::Open},
    {8, "星垂平野", ServerEntry::Open},
    {9, "龙吟九渊", ServerEntry::Open},
    {10, "凤舞梧桐", ServerEntry::Open},
    {kSeasonedServer, "高级号体验", ServerEntry::Open},
    {kNewestServer, "初入江湖", ServerEntry::New},
};
