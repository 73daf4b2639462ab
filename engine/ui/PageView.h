/// Pages side by side, each as large as the view, of which a finger turns one at a time.
#pragma once

#include "engine/ui/ScrollView.h"

namespace engine {

class PageView : public ScrollView {
public:
    using PageHandler = std::function<void(PageView* sender, int page)>;

    PageView();
    static PageView* create() { return engine::create<PageView>(); }

    void addPage(Widget* page);
    Widget* getPage(int index) const;  ///< null when there is none
    int getPageCount() const { return static_cast<int>(getChildren().size()); }

    int getCurrentPage() const { return mCurrent; }  ///< the one it is turning to, while it turns
    void scrollToPage(int index);
    void jumpToPage(int index);  ///< raises nothing
    /// Hears of every new current page.
    void addPageEventListener(PageHandler handler) { mPageHandler = std::move(handler); }

    void setContentSize(Size size) override;
    using Node::addChild;
    void addChild(Node* child, int zOrder, const std::string& name = "") override;

    const char* getKind() const override { return "page"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;
    bool settle(Vec2 speed) override;
    void onChildLeft() override { lineUp(); }

private:
    void lineUp();
    int clampPage(int index) const { return std::clamp(index, 0, std::max(0, getPageCount() - 1)); }

    PageHandler mPageHandler;
    int mCurrent = 0;
};

}  // namespace engine
