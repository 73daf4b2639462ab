/// What the application's Java side knows of the device and of where the game was installed from.
#pragma once

#include <string>

class SystemUtils {
public:
    /// The store's number, 1001 when the Java side knows none.
    static int getChannelId();
    // The publisher's two numbers for the advertisement and the site that brought the player.
    static int getUaid();
    static int getUwid();
    static std::string getMAC();
    static std::string getIPAddresses();
    static std::string getIDFA() { return ""; }

    /// Keeps the screen awake, or lets it sleep again.
    static void setScreenLight(bool on);
};
