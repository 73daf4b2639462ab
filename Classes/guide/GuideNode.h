/// One step of the tutorial, as its table row says.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.h"

class GuideNode : public engine::Ref {
public:
    /// What a step does, and when it may start. Other values do nothing, or never start.
    enum Type { Overlay = 1, Dialogue = 2, Fight = 3, Empty = 4, Story = 5 };
    enum Condition {
        FightStart = 1,
        RoundStart = 2,
        FightEnd = 3,
        OnEntering = 4,
        MainHeroLevel = 5,
        FightBefore = 6,
        RoundEnd = 7,
        EnemyBefore = 8,
    };

    /// Null when there is no row of that id.
    static GuideNode* create(int id);

    int id = -1;
    int actCond = -1;
    int chainGro = -1;      ///< the chain that the step belongs to
    int leadGro = -1;       ///< the mark of progress within it
    bool keyPoint = false;  ///< finishing it reports the progress
    int actTpy = -1;
    int rearId = -1;
    GuideNode* next = nullptr;  ///< within the chain, which keeps both
    int lvlId = -1;
    int lvlRound = -1;  ///< a round, or the level that the protagonist must have
    int interId = -1;   ///< the screen that may start it
    int backInter = -1;
    bool manTpy = false;       ///< only a tap on the marked place goes on
    std::vector<int> chatGro;  ///< the lines of a dialogue
    std::string canvName;
    std::string canvName1;
    int chatIndex = 0;
    int scrollArea = -1;
    int clearInter = 0;  ///< 0: afterwards the player finds himself in the city

private:
    GuideNode() = default;
};
