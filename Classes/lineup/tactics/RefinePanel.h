/// The tactics screen's view of one tactics: its bonus, what the next level takes, and the buttons to use and to
/// refine it.
#pragma once

#include "engine/ui/Widget.h"
#include "lineup/tactics/TacticsTypes.h"

class RefinePanel {
public:
    /// `panel` is the screen's upper panel.
    explicit RefinePanel(engine::Widget* panel);
    RefinePanel(const RefinePanel&) = delete;

    /// By its place in the model's list.
    void show(int index);
    void updateDataRefineView();
    void onRefined();

private:
    const tacticsData* getTactics() const;
    void showRequirement(const tacticsData& tactics);
    void use();
    void refine();

    engine::Widget* mPanel;
    int mSelected = -1;
    int mRefining = -1;  // the one that was sent
};
