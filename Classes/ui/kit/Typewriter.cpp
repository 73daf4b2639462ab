/*
 * Reveals a line on a named timer of the label, one whole character per tick; an empty line ends
 * on the first tick.
 */
#include "ui/kit/Typewriter.h"

#include "engine/ui/Text.h"

namespace {

constexpr char kTimer[] = "callBackTalkOut";
constexpr float kSecondsPerCharacter = 0.03f;

// In UTF-8 the bytes after a character's first have the top bits 10, as 0xBD has.
bool continuesCharacter(char byte) {
    return (byte & 0xC0) == 0x80;
}

}  // namespace

void animationTalkOut(engine::Text* label, const std::string& line, std::function<void()> done) {
    label->setString("");
    auto writeOn = [label, line, done = std::move(done), shown = size_t{0}](float) mutable {
        do
            ++shown;
        while (shown < line.size() && continuesCharacter(line[shown]));
        label->setString(line.substr(0, shown));
        if (shown < line.size()) return;
        // Stopped before the callback, so that a line begun there keeps its timer.
        stopTalkOut(label);
        if (done) done();
    };
    label->schedule(kTimer, writeOn, {.interval = kSecondsPerCharacter});
}

void stopTalkOut(engine::Text* label) {
    label->unschedule(kTimer);
}
