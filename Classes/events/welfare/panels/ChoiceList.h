/// A scrolling column of captioned check boxes, one of which is chosen.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/ScrollView.h"
#include "ui/kit/TabRow.h"

class ChoiceList {
public:
    struct Look {
        engine::Rgb color, outline;
    };
    /// The names within an entry, and its caption's two looks.
    struct Style {
        std::string box, caption, dot;
        Look plain, chosen;
    };
    struct Entry {
        std::string name, caption;
    };

    void init(engine::ScrollView* view, engine::Widget* pattern, Style style);
    /// None is chosen yet. `onChosen` hears of each change, by a finger or by `select`.
    void fill(const std::vector<Entry>& entries, const std::function<void(int index)>& onChosen);
    void select(int index) { mTabs.select(index); }
    void setDot(int index, bool shown);

private:
    void showCaptions();

    engine::ScrollView* mView = nullptr;
    engine::Own<engine::Widget> mPattern;
    Style mStyle;
    std::vector<engine::Widget*> mRows;
    TabRow mTabs;
};
