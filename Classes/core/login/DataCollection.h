/// Forgets everything that belongs to the player who was logged in.
#pragma once

class DataCollection {
public:
    /// Destroys the singletons that hold the player's data, in a fixed order; each comes back, empty, when it
    /// is used again.
    static void clearData();
};
