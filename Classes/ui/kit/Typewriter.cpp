#include "ui/kit/Typewriter.h"

#include "engine/ui/Text.h"

namespace {

constexpr char kTimer[] = "callBackTalkOut";
constexpr float kSecondsPerCharacter = 0.03f;

bool continuesCharacter(char byte) {
    return (byte & 0xC0) == 0x80;
}

}  // namespace

void animationTalkOut(engine::Text* label, const std::string& line) {
    label->setString("");
    auto writeOn = [label, line, shown = size_t{0}](float) mutable {
        do
            ++shown;
        while (shown < line.size() && continuesCharacter(line[shown]));
        label->setString(line.substr(0, shown));
        if (shown >= line.size()) stopTalkOut(label);
    };
    label->schedule(kTimer, writeOn, {.interval = kSecondsPerCharacter});
}

void stopTalkOut(engine::Text* label) {
    label->unschedule(kTimer);
}
