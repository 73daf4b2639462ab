/// Hands children on to a scroll view. Spacings and paddings are accepted and change nothing.
#pragma once

#include "engine/ui/ScrollView.h"

class ScrollViewAdapter {
public:
    explicit ScrollViewAdapter(engine::ScrollView* view) : mView(view) {}

    void addChild(engine::Node* node) { mView->addChild(node); }
    void setHorizontalSpacing(int) {}
    void setHorizontalPadding(int) {}
    void setVerticalSpacing(int) {}
    void setVerticalPadding(int) {}

private:
    engine::Own<engine::ScrollView> mView;
};
