/// Where experience will take a hero, before the server is asked.
#pragma once

struct ExpPreview {
    int level = 0;
    int exp = 0;
    int highestLevel = 0;  ///< the protagonist's: there he stays one point short of the next

    /// What his level takes; 0 beyond the table.
    int getNeed() const;
    bool isFull() const;
    void calExp(int gained);
};
