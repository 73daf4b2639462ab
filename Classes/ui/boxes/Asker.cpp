#include "ui/boxes/Asker.h"

#include "engine/scene/Node.h"

namespace {

/// An unseen child of the asker, whose end is his.
class Errand : public engine::Node {
public:
    bool init(Node* box) {
        mBox = box;
        scheduleUpdate();
        return true;
    }
    void update(float) override {
        if (!mBox) removeFromParent();
    }

private:
    using Node::init;
    ~Errand() override {
        if (mBox) mBox->removeFromParent();
    }

    engine::Weak<Node> mBox;
};

}  // namespace

void goWithAsker(engine::Node* box, engine::Node* asker) {
    asker->addChild(engine::create<Errand>(box));
}
