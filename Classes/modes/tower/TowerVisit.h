/// How a tower's screen was opened. Another can lie over it (through an item's source): a scene that is pushed
/// over the first keeps this, and puts it back whenever it enters.
#pragma once

struct TowerVisit {
    /// That of the screen which was built last.
    static TowerVisit current();
    void restore() const;

    bool pushed = false;
};
