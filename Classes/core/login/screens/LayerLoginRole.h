/// The server selection: shows the server that the player used last, lets him choose another, and enters it.
#pragma once

#include <string>
#include <vector>

#include "core/Observer.h"
#include "core/login/LoginModel.h"
#include "engine/scene/Layer.h"

namespace engine {
class ScrollView;
class Text;
class Widget;
enum class ScrollEvent;
enum class TouchEventType;
}  // namespace engine
class CustomScrollBar;

class LayerLoginRole : public engine::Layer, public Observer {
public:
    enum LOGIN_ROLE_WIDGET { WIDGET_ENTER = 0, WIDGET_LOGOUT = 1, WIDGET_BOARD = 2, WIDGET_ZONE = 3 };

    static LayerLoginRole* create() { return engine::create<LayerLoginRole>(); }
    LayerLoginRole();

    bool init() override;
    void onEnter() override;
    /// The server list has come.
    void updateSelf(void* param) override;

    void updateServerZoneIndex(int count);
    void updateServerZoneList(int zone);
    /// Shows a server as the chosen one; without an argument the preselected one.
    void updateDefaultServer();
    void updateDefaultServer(tagServerParam* server);
    void selectServer(tagServerParam* server);
    void showBoard();

    static void getUIServerState(const tagServerParam* server, std::string& text, engine::Rgb& color);

private:
    ~LayerLoginRole() override = default;

    void initMain();
    void initZoneWindow();
    void onBtnClicked(engine::Widget* sender, engine::TouchEventType type, int widget);
    void onZoneIndexSelected(engine::Widget* sender, engine::TouchEventType type, int zone);
    void onZoneClicked(engine::Widget* sender, engine::TouchEventType type, std::string serverId);
    void onScrollViewEvent(engine::ScrollView* sender, engine::ScrollEvent event);
    void showZoneTab(bool servers);
    void enterServer();

    engine::Text* mZoneName = nullptr;
    engine::Text* mZoneState = nullptr;

    engine::Widget* mZoneWindow = nullptr;
    engine::Widget* mHistory = nullptr;
    engine::Widget* mHistoryMark = nullptr;
    engine::Widget* mServers = nullptr;
    engine::ScrollView* mZoneIndex = nullptr;
    CustomScrollBar* mScrollBar = nullptr;
    engine::Widget* mZoneMark = nullptr;
    engine::Own<engine::Text> mZoneLabel;  // cloned for every zone
    engine::Text* mDefaultName = nullptr;
    engine::Text* mDefaultState = nullptr;
    engine::Text* mTitle = nullptr;
    engine::Widget* mZoneList = nullptr;
    engine::Own<engine::Widget> mZoneItem;  // cloned for every server

    std::vector<tagServerParam> mShown;
    tagServerParam mSelected;
};
