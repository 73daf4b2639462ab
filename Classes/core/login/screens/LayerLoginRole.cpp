/*
 * Lets the player choose a server and enter the game with it. Entering the stage asks for the
 * server list; when it has come, LoginModel notifies this layer, and updateSelf fills the index of
 * zones, the list of one zone and the default server. A tap on the index loads another zone into
 * mShown, and a tap on a server copies it into mSelected. Nothing is stored or connected until
 * enterServer, which checks mSelected, hands it to the model and opens the socket.
 */
#include "core/login/screens/LayerLoginRole.h"

#include "Utils/Format.h"
#include "Utils/SoundUtils.h"
#include "core/CLocalData.h"
#include "core/login/LoginController.h"
#include "core/login/screens/SceneLogin.h"
#include "core/net/SocketCommunicator.h"
#include "engine/scene/Director.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/LayerWaiting.h"
#include "ui/controls/ButtonUtils.h"
#include "ui/controls/CustomScrollBar.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Layouts.h"
#include "ui/pages/LayerGameBoard.h"

using engine::Director;
using engine::Text;
using engine::TouchEventType;
using engine::Widget;

namespace {

constexpr const char* kBoard = "LayerGameBoard";
constexpr const char* kIndexEntry = "ZoneIndexEntry";
// Servers to a zone. The grid in updateServerZoneList has two columns and five rows, so a larger
// zone would need a new layout there.
constexpr int kZoneSize = 10;
constexpr float kIndexStep = 60;
// The least height of the index's inner container, and the limit above which the scroll bar
// appears: six entries take 360 and fit, seven take 420 and do not.
constexpr float kIndexHeight = 370;

// Rounds up, so that a zone only partly filled still counts: 10 servers make 1 zone, 11 make 2,
// and 0 make none.
int zonesOf(int servers) {
    return (servers + kZoneSize - 1) / kZoneSize;
}

void showState(Text* label, const tagServerParam* server) {
    std::string text;
    engine::Rgb color;
    LayerLoginRole::getUIServerState(server, text, color);
    label->setString(text);
    label->setTextColor(color);
}

}  // namespace

LayerLoginRole::LayerLoginRole() {
    LoginModel::getInstance()->addObserver(this);
}

// Text and colour for a server's status. The server must not be null; the callers here check that
// first. An unknown status gives a blank, so the label shows no state.
void LayerLoginRole::getUIServerState(const tagServerParam* server, std::string& text, engine::Rgb& color) {
    switch (server->status) {
        case 2:
            text = "新区";
            color = {79, 232, 83};
            break;
        case 1:
            text = "爆满";
            color = {255, 48, 14};
            break;
        case 0:
            text = "维护";
            color = {255, 255, 255};
            break;
        default:
            text = " ";
            color = {255, 255, 255};
    }
}

// --- building the screen

bool LayerLoginRole::init() {
    if (!Layer::init()) return false;
    initMain();
    initZoneWindow();
    return true;
}

void LayerLoginRole::initMain() {
    auto* root = engine::LayoutReader::need("Image/UILoginnew/UILoginnew_dengluyouxi.ExportJson");
    root->setBackgroundImage("Image/Bg/img_bg_login.jpg");
    root->setTouchEnabled(true);  // the login screen's buttons lie hidden below it
    addChild(root);

    auto* main = root->need<Widget>("Pnl_LoginRole");
    fitToScreen(main);

    mZoneName = root->need<Text>("Lab_ZoneName");
    mZoneState = root->need<Text>("Lab_ZoneState");
    auto* version = root->need<Text>("Lab_Version");
    // Clears the texts that come with the layout, so that they do not show until the server list
    // has arrived.
    for (Text* label : {mZoneName, mZoneState, version})
        label->setString("");
    version->setString("当前版本：" +
                       CLocalData::getInstance()->getStringForKeyValue(CLocalData::ResourceVersion));

    // The button and the label both open the zone window.
    const std::pair<const char*, LOGIN_ROLE_WIDGET> buttons[] = {{"Btn_Enter", WIDGET_ENTER},
                                                                 {"Btn_Logout", WIDGET_LOGOUT},
                                                                 {"Btn_Board", WIDGET_BOARD},
                                                                 {"Btn_Zone", WIDGET_ZONE},
                                                                 {"Lab_change", WIDGET_ZONE}};
    for (auto [name, widget] : buttons)
        root->need<Widget>(name)->addTouchEventListener(
            [this, widget = widget](Widget* sender, TouchEventType type) {
                onBtnClicked(sender, type, widget);
            });
}

void LayerLoginRole::initZoneWindow() {
    mZoneWindow = engine::LayoutReader::need("Image/UILoginnew/UILoginnew_fenfu.ExportJson");
    addChild(mZoneWindow);
    mZoneWindow->setTouchEnabled(true);
    // A tap on the window itself closes it, without a change to the chosen server.
    mZoneWindow->addTouchEventListener([](Widget* window, TouchEventType type) {
        if (type == TouchEventType::Ended) window->setVisible(false);
    });
    mZoneWindow->setVisible(false);

    mHistory = mZoneWindow->need<Widget>("Image_lishijuese");
    mHistoryMark = mZoneWindow->need<Widget>("Img_Roles_Selected");
    mServers = mZoneWindow->need<Widget>("Image_fuwuqiliebiao");
    mZoneMark = mZoneWindow->need<Widget>("Img_Index_Selected");
    mZoneLabel = mZoneWindow->need<Text>("Lab_Index_Item");
    mDefaultName = mZoneWindow->need<Text>("Lab_Default_Zone_Name");
    mDefaultState = mZoneWindow->need<Text>("Lab_Default_Zone_State");
    mTitle = mZoneWindow->need<Text>("Lab_Title");
    mZoneList = mZoneWindow->need<Widget>("Pnl_Zone_List");
    mZoneItem = mZoneWindow->need<Widget>("Pnl_ServerZone_Item");
    // Label and item are only patterns for clones. They stay hidden, and each clone has to be made
    // visible by itself.
    mZoneLabel->setVisible(false);
    mZoneItem->setVisible(false);
    mDefaultName->setString("");
    mDefaultState->setString("");

    mZoneIndex = mZoneWindow->need<engine::ScrollView>("ScrollView_ServerIndex");
    mZoneIndex->addEventListener(
        [this](engine::ScrollView* sender, engine::ScrollEvent event) { onScrollViewEvent(sender, event); });
    mScrollBar = CustomScrollBar::create();
    mScrollBar->initScrollBar(mZoneIndex->getContentSize().height);
    mScrollBar->setPosition(25, 30);
    mZoneWindow->need<Widget>("Image_quanfu")->addChild(mScrollBar, 3);

    auto* historyTab = mZoneWindow->need<Text>("Lab_Roles");
    historyTab->setTouchEnabled(true);
    // This leads to the history; the way back is a tap on an entry of the index, which calls
    // showZoneTab(true).
    bindButton(historyTab, [this] { showZoneTab(false); });
    mHistory->setVisible(false);
    mHistoryMark->setVisible(false);
    mServers->setVisible(true);
}

// The two tabs exclude each other, and each mark goes with its own tab.
void LayerLoginRole::showZoneTab(bool servers) {
    mServers->setVisible(servers);
    mZoneMark->setVisible(servers);
    mHistory->setVisible(!servers);
    mHistoryMark->setVisible(!servers);
}

// --- the server list

void LayerLoginRole::onEnter() {
    scheduleOnce("LayerLoginRole::onEnter",
                 [](float) { LoginController::getInstance()->getServerZoneList(); });
}

void LayerLoginRole::updateSelf(void* param) {
    const auto& event = eventOf(param);
    // Only event 0 carries the server list; other news of the model leaves the screen as it is.
    if (event.id != 0) return;
    // The number is taken as the count of servers, so the last zone is opened first: with 25, zone
    // 3. Missing data counts as 0, which leaves the index untouched, while the default server and
    // the board are still brought up to date.
    int lastIndex = event.data ? *event.data.as<int>() : 0;
    updateServerZoneIndex(lastIndex);
    updateServerZoneList(zonesOf(lastIndex));
    updateDefaultServer();
    showBoard();
}

// Builds the index anew, the highest zone on top. With 25 servers there are 3 zones needing 180,
// so the container keeps 370 and the bar is hidden. The first label stands at y = 340 and reads
// 021 to 030, the next at 280 reads 011 to 020, the last at 220 reads 001 to 010.
void LayerLoginRole::updateServerZoneIndex(int count) {
    if (count < 1) return;
    const int zones = zonesOf(count);
    const float needed = kIndexStep * static_cast<float>(zones), height = std::max(needed, kIndexHeight);
    // The mark and the templates may lie among them.
    while (engine::Node* old = mZoneIndex->getChildByName(kIndexEntry))
        mZoneIndex->removeChild(old);
    mZoneIndex->setInnerContainerSize({220, height});
    mScrollBar->setVisible(needed > kIndexHeight);

    const float top = height - kIndexStep / 2;
    for (int k = 0; k < zones; ++k) {
        const int zone = zones - k;
        const float y = top - kIndexStep * static_cast<float>(k);
        auto* label = static_cast<Text*>(mZoneLabel->clone());
        label->setVisible(true);
        label->setString(format("%03d区-%03d区", kZoneSize * zone - 9, kZoneSize * zone));
        label->setPosition(110, y);
        label->setTouchEnabled(true);
        label->addTouchEventListener(
            [this, zone](Widget* sender, TouchEventType type) { onZoneIndexSelected(sender, type, zone); });
        // The shared name is what the next rebuild finds the old entries by; an entry without it
        // would be left behind.
        mZoneIndex->addChild(label, 1, kIndexEntry);

        Widget* line = mZoneItem->need<Widget>("Image_xian1")->clone();
        line->setVisible(true);
        // Half a step lower puts the line midway between two labels: at 310 between 340 and 280.
        line->setPosition(110, y - kIndexStep / 2);
        mZoneIndex->addChild(line, 1, kIndexEntry);
    }
    mZoneMark->setVisible(true);
    // The topmost entry is the zone that updateSelf loads next, so mark and list agree.
    mZoneMark->setPosition(110, top);
    // The bar is as long as the visible share of the container. The inner size must be set before
    // this.
    mScrollBar->setScrollBarLengthPercent(mZoneIndex->getContentSize().height /
                                          mZoneIndex->getInnerContainerSize().height);
    mScrollBar->setScrollBarPercentY(0);
}

// Loads one zone into mShown and draws it. The numbers in the title follow from the zone: zone 3
// gives 10 * 3 - 9 = 21 up to 30.
void LayerLoginRole::updateServerZoneList(int zone) {
    mShown.clear();
    LoginModel::getInstance()->getZoneList(zone, mShown, kZoneSize);
    // An empty answer leaves the items and the title drawn before. A tap on one of them then finds
    // no server in mShown and just closes the window.
    if (mShown.empty()) return;
    mZoneList->removeAllChildren();
    if (tagServerParam* server = LoginModel::getInstance()->getDefaultServer()) {
        mDefaultName->setString(format("%03d区 %s", server->index, server->name.c_str()));
        showState(mDefaultState, server);
    }
    mTitle->setString(format("服务器%03d--%03d", kZoneSize * zone - 9, kZoneSize * zone));

    for (int i = 0; i < static_cast<int>(mShown.size()); ++i) {
        const tagServerParam& server = mShown[i];
        Widget* item = mZoneItem->clone();
        item->need<Text>("Lab_Zone_Order")->setString(format("%03d", server.index));
        item->need<Text>("Lab_Zone_Name")->setString("区 " + server.name);
        showState(item->need<Text>("Lab_Zone_State"), &server);
        // Fills row by row from the top: item 0 goes to (0, 304), item 1 to (335, 304), item 2 to
        // (0, 228), and item 9 to (335, 0).
        item->setPosition(static_cast<float>(i % 2 * 335), static_cast<float>((4 - i / 2) * 76));
        item->setVisible(true);
        item->setTouchEnabled(true);
        item->addTouchEventListener(
            [this, id = server.id](Widget* sender, TouchEventType type) { onZoneClicked(sender, type, id); });
        mZoneList->addChild(item, 0, server.id);
    }
}

void LayerLoginRole::updateDefaultServer() {
    updateDefaultServer(LoginModel::getInstance()->getDefaultServer());
}

// Shows a server on the main screen and makes it the choice. Null stands for no server: the label
// then speaks of maintenance.
void LayerLoginRole::updateDefaultServer(tagServerParam* server) {
    if (server) {
        mZoneName->setString(format("%03d区  %s", server->index, server->name.c_str()));
        showState(mZoneState, server);
    } else {
        mZoneName->setString("服务器维护");
        mZoneState->setString(" ");
    }
    selectServer(server);
}

void LayerLoginRole::selectServer(tagServerParam* server) {
    // A copy, so the choice outlives mShown, into which the pointer may lead. Null leaves the last
    // choice in place.
    if (server) mSelected = *server;
}

void LayerLoginRole::showBoard() {
    // Put off until the caller has finished. The old board goes first, so that the button and the
    // arrival of the list do not leave two on the screen.
    scheduleOnce("LayerLoginRole::showBoard", [this](float) {
        removeChild(getChildByName(kBoard));
        if (auto* board = LayerGameBoard::create()) addChild(board, 10, kBoard);
    });
}

// --- touches

void LayerLoginRole::onBtnClicked(Widget*, TouchEventType type, int widget) {
    // The sound comes with the press, the action with the release; a touch that ends otherwise
    // does nothing more.
    if (type == TouchEventType::Began) SoundUtils::playSoundEffect(kClickSound);
    if (type != TouchEventType::Ended) return;
    switch (widget) {
        case WIDGET_ENTER:
            enterServer();
            break;
        case WIDGET_LOGOUT:
            // The new login registers itself before the old player's data goes.
            Director::getInstance().replaceScene(SceneLogin::create());
            LoginController::getInstance()->logoutAccount();
            break;
        case WIDGET_BOARD:
            showBoard();
            break;
        case WIDGET_ZONE:
            mZoneWindow->setVisible(true);
            ActionCreator::runCommDlgAction(mZoneWindow->need<Widget>("Panel_cankao"), nullptr);
            SoundUtils::playSoundEffect("quanping");
            break;
        default:
            break;
    }
}

void LayerLoginRole::enterServer() {
    // Refuses a server that has neither address nor port, or whose status is 0, the one shown as
    // under maintenance. One of the two being set is enough to pass the first test.
    if ((mSelected.ip.empty() && mSelected.port.empty()) || mSelected.status == 0) {
        CustomPop::show("服务器尚未开启，请关注游戏公告");
        return;
    }
    // The choice is remembered and handed to the model before the socket starts, so that the code
    // behind the connection finds the right server there.
    CLocalData::getInstance()->setStringForKeyValue(CLocalData::LastServer, mSelected.id);
    LoginModel::getInstance()->setServerParam(mSelected);
    LayerWaiting::showWaiting();
    // A login that the server refused has left its connection standing.
    SocketCommunicator::getInstance()->clear();
    SocketCommunicator::getInstance()->startSocket();
}

void LayerLoginRole::onZoneIndexSelected(Widget* sender, TouchEventType type, int zone) {
    if (type != TouchEventType::Ended) return;
    SoundUtils::playSoundEffect(kClickSound);
    // The list is loaded before the tab is shown, which matters when the player comes from the
    // history.
    updateServerZoneList(zone);
    showZoneTab(true);
    mZoneMark->setPosition(sender->getPosition());
}

// Only changes the choice and closes the window; the connection waits for the enter button.
void LayerLoginRole::onZoneClicked(Widget*, TouchEventType type, std::string serverId) {
    if (type == TouchEventType::Began) SoundUtils::playSoundEffect(kClickSound);
    if (type != TouchEventType::Ended) return;
    // Looks the id up among the servers now shown, since the list may have changed since the item
    // was drawn.
    auto server =
        std::find_if(mShown.begin(), mShown.end(), [&](auto& shown) { return shown.id == serverId; });
    if (server != mShown.end()) updateDefaultServer(&*server);
    mZoneWindow->setVisible(false);
}

void LayerLoginRole::onScrollViewEvent(engine::ScrollView* view, engine::ScrollEvent event) {
    if (event != engine::ScrollEvent::Scrolling) return;
    float hidden = view->getInnerContainerSize().height - view->getContentSize().height;
    // A container no higher than the view has nothing to scroll, and the test also keeps the
    // division from a zero.
    if (hidden > 0)
        mScrollBar->setScrollBarPercentY((view->getInnerContainer()->getPositionY() / hidden + 1) * 100);
}
