/*
 * Wakes an artifact, refines it and looks at a collection where four are awake. Both tours come in
 * through the team panel with openArtifacts(). The first keeps to the state that start() gives,
 * while the second replaces the artifacts' state before the screen opens.
 */
#include "player/Tour.h"

namespace {

void openArtifacts(Tour& tour) {
    tour.tap("btn_duiwu");
    tour.tap("Button_shenqi");
}

}  // namespace

TOUR(artifact, waking) {
    start();
    openArtifacts(*this);
    expectText("Pnl_Require_5/Lab_Progress", "已达成");
    picture("asleep");
    tap("Btn_Activation");
    expectText("Pnl_Attribute1/Lab_Count", "0/120");
    expectText("Pnl_Attribute5/Lab_Count", "0.00%/3%");

    tap("Btn_One");
    tap("Btn_Cancel");
    // Cancelling must leave the count where it was, at 0.
    expectText("Pnl_Attribute1/Lab_Count", "0/120");
    tap("Btn_High");
    expectText("Lab_Cost2", "20");
    tap("Btn_Ten");
    expect("Btn_Save");
    picture("refined");
    const std::string gain = textOf("Pnl_Attribute1/Lab_Value");
    tap("Btn_Save");
    // The gain may carry a plus sign. starts_with() gives 1 or 0, which serves as the offset:
    // "+12" and "12" both become "12/120".
    expectText("Pnl_Attribute1/Lab_Count", gain.substr(gain.starts_with('+')) + "/120");
    picture("saved");
    backToCity();
}

TOUR(artifact, collection) {
    // The two raw strings are adjacent literals and join into a single command, so no comma may
    // come between them.
    start({R"(state?module=artifacts {"role": {"awake": [{"itemId": 11}, {"itemId": 12}, {"itemId": 13},)"
           R"({"itemId": 14, "atk": 260, "hp": 3600, "pdd": 220, "mdd": 220, "coeRes": 0.15}]}})"});
    openArtifacts(*this);
    tap("Pnl_Icon_4/Btn_Artifact");
    expect("Img_di3");
    picture("perfect");
    tap("Pnl_Icon_5/Btn_Artifact");
    tap("Btn_Activation");
    expect("激活条件未达成");
    picture("out_of_reach", 2.5f);
    backToCity();
}
