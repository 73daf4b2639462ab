/// The base of the hall's panels. Each keeps its own copy of the activity that it shows, since every reply
/// makes the hall's list anew.
#pragma once

#include "events/welfare/OperateActTypes.h"

namespace engine {
class Widget;
}

class WelfarePanel {
public:
    explicit WelfarePanel(engine::Widget* root) : mRoot(root) {}
    WelfarePanel(const WelfarePanel&) = delete;
    WelfarePanel& operator=(const WelfarePanel&) = delete;
    virtual ~WelfarePanel() = default;

    engine::Widget* getRoot() const { return mRoot; }
    const OPERATE_ACT_SORT_ITEM& getActivity() const { return mActivity; }

    /// Shows this activity from its beginning.
    void fill(const OPERATE_ACT_SORT_ITEM& activity) {
        mActivity = activity;
        arrange(mActivity);
        redraw();
    }
    /// Shows the model's state anew; the tasks keep their order, and a list its place.
    virtual void redraw() {}
    virtual void showTime(int /*secondsLeft*/) {}
    // The entry that the player has chosen in it, for the next `fill`.
    virtual int getChosen() const { return 0; }
    virtual void setChosen(int /*index*/) {}

protected:
    static std::string getTitlePicture(int res) {
        return "Image/UIProActivity/Image/" + std::to_string(res) + ".png";
    }
    /// What is done once for each `fill`, before the drawing.
    virtual void arrange(OPERATE_ACT_SORT_ITEM&) {}

private:
    engine::Widget* mRoot;
    OPERATE_ACT_SORT_ITEM mActivity;
};
