#include "core/net/Surroundings.h"

#include "core/TextNumbers.h"
#include "core/login/LoginController.h"
#include "core/login/LoginModel.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/LayerWaiting.h"

namespace surroundings {

ServerAddress getChosenServer() {
    const tagServerParam& server = LoginModel::getInstance()->getServerParam();
    return {server.ip, leadingInt(server.port)};
}

void onConnected() {
    LoginController::getInstance()->loginRole();
}

void showWaiting() {
    LayerWaiting::showWaiting();
}

void hideWaiting() {
    LayerWaiting::hideWaiting();
}

void tell(const std::string& text, std::function<void()> onClosed) {
    // Several requests are often refused for one reason.
    if (!onClosed && CustomPop::isSaying(text)) return;
    CustomPop::show(text, [onClosed](CustomPop*, CustomRetType) {
        if (onClosed) onClosed();
    });
}

void ask(const std::string& text, std::function<void(bool)> onAnswer) {
    auto answer = [onAnswer](CustomPop*, CustomRetType button) { onAnswer(button == CUSTOM_RET_OK); };
    CustomPop::show(text, answer, CUSTOM_POP_OK_CANCEL);
}

}  // namespace surroundings
