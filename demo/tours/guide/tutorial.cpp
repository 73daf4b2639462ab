/*
 * Follows the tutorial with TutorialPlayer, first from the making of a role to the last line, then
 * through four lessons of later features. followUntil is given takePictures' callback, which sorts
 * the steps into story, overlay and dialogue and pictures them.
 */
#include "player/TutorialPlayer.h"

namespace {

/// Of the story, of every overlay, and of the dialogue's first lines on either side.
auto takePictures(Tour& tour) {
    return [&tour](const std::string& step) {
        if (step == "AniPrologue") {
            tour.picture("story-peace", 2);
            tour.picture("story-war", 3);
            tour.picture("story-token", 3.5f);
        } else if (!tour.sees("ChatLayer")) {
            tour.picture(step);
        } else if (step.starts_with("救命") || step.starts_with("点将令在手")) {
            tour.picture("dialogue", 0.2f);
        }
    };
}

}  // namespace

TOUR(tutorial, newcomer) {
    TutorialPlayer tutorial(*this);
    tutorial.createRole();
    tutorial.followUntil(TutorialPlayer::kLastLine, takePictures(*this));
    backToCity();
}

TOUR(tutorial, laterFeatures) {
    server().control("tutorial");
    startFresh(
        {"set?level=10", R"(set {"guideMap": [{"chainId": 1, "groupId": 1}, {"chainId": 2, "groupId": 3},
                                                     {"chainId": 4, "groupId": 2}]})"});
    TutorialPlayer tutorial(*this);
    for (const char* lastLine : {"取而代之", "行动力", "一层比一层", "开宗立派"}) {
        tutorial.followUntil(lastLine, takePictures(*this));
        // Each lesson is followed after a new start; after the last one, no dialogue may come up.
        restart();
    }
    expectNo("ChatLayer");
}
