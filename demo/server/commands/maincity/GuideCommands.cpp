// The tutorial: the server only keeps how far the player has come.
//
//     tutorial    from now on new roles have it before them, on a test's server too

#include "world/Module.h"
#include "world/Population.h"

namespace {

/// One mark a chain; the next login hands them back.
Json::Value reportGuide(Request& request) {
    Json::Value mark;
    mark["chainId"] = request.number("chainId");
    mark["groupId"] = request.number("groupId");
    Json::Value& marks = request.role.record["guideMap"];
    for (Json::Value& old : marks) {
        if (old["chainId"] != mark["chainId"]) continue;
        old = mark;
        return success();
    }
    marks.append(mark);
    return success();
}

Json::Value offerTutorial(Visit&) {
    setTutorialSkipped(false);
    return success();
}

const Module kGuide([](Module& module) {
    module.command(10100, reportGuide);
    module.control("tutorial", offerTutorial);
});

}  // namespace
