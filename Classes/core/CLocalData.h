/// The few values that survive a restart of the game, each under a small number, lightly scrambled on the
/// device.
#pragma once

#include <string>

class CLocalData {
public:
    /// The numbers in use.
    enum Key {
        AccountName = 0,
        AccountPassword = 1,
        PackageVersion = 2,
        ResourceVersion = 3,
        DownloadedVersion = 4,
        BattleAuto = 5,
        BattleSpeed = 6,
        LastServer = 7,
        ConfirmedPaid = 8,
        TotalPaid = 9,
        RoleIdentity = 11,
        GuestIdentity = 14,
    };

    static const CLocalData* getInstance();

    /// A text of at most 255 bytes. Every write reseeds the program's random generator with the time.
    void setStringForKeyValue(int key, const std::string& value) const;
    void setIntegerForKeyValue(int key, int value) const;
    void setFloatForKeyValue(int key, float value) const;
    void setBoolForKeyValue(int key, bool value) const;

    /// The fallback counts when nothing is stored, or when what is stored has been tampered with.
    std::string getStringForKeyValue(int key, const std::string& fallback = "") const;
    int getIntegerForKeyValue(int key, int fallback = 0) const;
    float getFloatForKeyValue(int key, double fallback = 0) const;
    bool getBoolForKeyValue(int key, bool fallback = false) const;

    std::string EncryptData(const char* text) const;
    /// Gives "" for what is no scrambled text.
    std::string CrevasseData(const char* text) const;
};
