/// A scroll view that lines its items up, from the top or from the left, and grows with them.
#pragma once

#include "engine/ui/ScrollView.h"

namespace engine {

class ListView : public ScrollView {
public:
    static ListView* create() { return engine::create<ListView>(); }

    void pushBackItem(Widget* item) { insertItem(item, static_cast<int>(mItems.size())); }
    void insertItem(Widget* item, int index);
    void removeItem(int index);
    void removeAllItems() { removeAllChildren(); }
    Widget* getItem(int index) const;  ///< null when there is none
    int getIndex(Widget* item) const;  ///< -1 when it isn't here
    int getItemCount() const { return static_cast<int>(mItems.size()); }
    void setItemsMargin(float gap);  ///< between two items

    /// Lines the items up anew, after one of them got another size.
    void refreshView();
    void setDirection(Direction direction) override;
    void setContentSize(Size size) override;

    using Node::addChild;
    /// Widgets become the last item; other nodes just lie in the inner container.
    void addChild(Node* child, int zOrder, const std::string& name = "") override;
    void removeAllChildren() override;

    const char* getKind() const override { return "list"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;
    void onMoved() override;
    void onChildLeft() override;

private:
    void lineUp();

    std::vector<Own<Widget>> mItems;
    float mGap = 0;
    float mLinedUpHeight = 0;
};

}  // namespace engine
