/*
 * Paints a button it is handed from the limited-time event's model: init sets its visibility and
 * red dot from what is already known, and updateSelf repaints it on the model's later events.
 */
#include "maincity/display/LimitTimeHeroButton.h"

#include "core/net/SocketCommunicator.h"
#include "ui/kit/AskServer.h"
#include "ui/kit/Layouts.h"

bool LimitTimeHeroButton::init(engine::Widget* button) {
    LimitTimeHeroController::getInstance();  // hears the replies from now on
    LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    mButton = button;
    mButton->setVisible(model->getActData() && model->getActData()->isShown());
    setLimitTimeHeroFlag();
    model->addObserver(this);
    // The model is asked again inside the callback, so the table is requested only if it is still
    // absent when that runs.
    askServer(this, [model] {
        if (!model->isGettedTableData())
            SocketCommunicator::getInstance()->quietly(LimitTimeHeroController::sendGetTableDataMsg);
    });
    return Node::init();
}

void LimitTimeHeroButton::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case LimitTimeHeroModel::kClosed:
            return mButton->setVisible(false);
        case LimitTimeHeroModel::kMainInfoCame:
            return setLimitTimeHeroFlag();
        // The dot goes out first, since the figures it rests on are only now requested; a later
        // kMainInfoCame sets it again.
        case LimitTimeHeroModel::kOpened:
            mButton->setVisible(true);
            setShown(mButton, "Img_redDot", false);
            return SocketCommunicator::getInstance()->quietly(LimitTimeHeroController::sendGetMainInfoMsg);
    }
}

void LimitTimeHeroButton::setLimitTimeHeroFlag() {
    const LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    setShown(mButton, "Img_redDot", model->isCanBuyFree() || model->isCanGetScoreBox());
}
