/*
 * Links the network code to the login and the screens. The connection gets its address here,
 * reports that it stands, which leads to the role's login, and has its messages and questions
 * shown as boxes. The running scene decides whether a refused question or a lost server leads back
 * to the login.
 */
#include "core/net/Surroundings.h"

#include "core/TextNumbers.h"
#include "core/login/LoginController.h"
#include "core/login/LoginModel.h"
#include "core/login/screens/SceneLogin.h"
#include "core/login/screens/SceneLogout.h"
#include "engine/scene/Director.h"
#include "maincity/MainCityLoadingScene.h"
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

bool isLoadingAccount() {
    return LoginController::getInstance()->isLoadingAccount();
}

bool awaitsPayment() {
    return LoginController::getInstance()->awaitsPayment();
}

void showWaiting() {
    LayerWaiting::showWaiting();
}

void hideWaiting() {
    LayerWaiting::hideWaiting();
}

void tell(const std::string& text) {
    // Several requests are often refused for one reason.
    if (!CustomPop::isSaying(text)) CustomPop::show(text);
}

void ask(const std::string& text, const std::function<void(bool)>& onAnswer) {
    // While the same question is already open, this call's onAnswer is dropped and will never be
    // called.
    if (CustomPop::isSaying(text)) return;
    // The callback is captured by copy, as the box is answered after this function has returned.
    auto answer = [onAnswer](CustomPop*, CustomRetType button) {
        onAnswer(button == CUSTOM_RET_OK);
        // The way into the city can't do without what he has given up, and would ask for it again.
        const engine::Scene* scene = engine::Director::getInstance().getRunningScene();
        // The scene is looked up after onAnswer has run, since that may have changed it.
        const bool entersCity = dynamic_cast<const MainCityLoadingScene*>(scene) != nullptr;
        if (button != CUSTOM_RET_OK && entersCity && !MainCityLoadingScene::hasData()) chooseServer();
    };
    CustomPop::show(text, answer, CUSTOM_POP_OK_CANCEL);
}

void chooseServer() {
    const engine::Scene* scene = engine::Director::getInstance().getRunningScene();
    // On the login screen the player can already choose, so nothing is restarted there.
    if (!dynamic_cast<const SceneLogin*>(scene)) SceneLogout::enter();
}

}  // namespace surroundings
