/// One line of a dialogue, with its speaker on the left or the right. Any tap goes on.
#pragma once

#include <string>

#include "engine/scene/ColorLayer.h"

class ChatLayer : public engine::ColorLayer {
public:
    /// The line is in the tables' markup. Position 1 is the left; picture 41099 stands for the protagonist.
    static ChatLayer* create(const std::string& line, const std::string& npcName, int npcPicture,
                             int npcPosition) {
        return engine::create<ChatLayer>(line, npcName, npcPicture, npcPosition);
    }
    bool init(const std::string& line, const std::string& npcName, int npcPicture, int npcPosition);

private:
    using ColorLayer::init;
};
