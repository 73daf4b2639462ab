#include "core/update/LayerUpgrade.h"

#include <algorithm>

#include "Utils/DisplayUtils.h"
#include "core/update/IUpgradeOwner.h"
#include "core/update/UpgradeController.h"
#include "engine/base/Clock.h"
#include "engine/system/Application.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/Text.h"
#include "ui/boxes/CustomPop.h"
#include "ui/controls/ButtonUtils.h"

using engine::Text;
using engine::Widget;

namespace {

/// How far the marker stays inside either end of the bar.
constexpr float kMarkerInset = 50;

const char* textOf(ErrorCode code) {
    switch (code) {
        case ErrorCode::CreateFile:
            return "文件创建失败，是否存储空间不足？";
        case ErrorCode::Network:
            return "网络错误";
        case ErrorCode::NoNewVersion:
            return "已是最新版本";
        case ErrorCode::Uncompress:
            return "文件解压失败";
        case ErrorCode::Verifying:
            return "正在校验文件...";
        case ErrorCode::WrongDigest:
            return "文件校验失败";
        case ErrorCode::Uncompressing:
            return "正在解压...";
        case ErrorCode::PatchReady:
            return "正在处理更新文件...";
        case ErrorCode::Complete:
            return "更新完成";
        default:
            return "";
    }
}

void quitGame() {
    if (auto* application = engine::Application::getInstance()) application->quit();
}

}  // namespace

bool LayerUpgrade::init() {
    Widget* root = engine::LayoutReader::load("Image/UIUpgrade/UIUpgrade.ExportJson");
    if (!root || !Layer::init()) return false;
    addChild(root);
    mOffer = root->need<Widget>("Pnl_Npc");
    mCheckFailed = root->need<Widget>("Pnl_Npc_1");
    mUnfinished = root->need<Widget>("Pnl_Npc_2");
    mDisconnected = root->need<Widget>("Pnl_Disconnected");
    mProgress = root->need<Widget>("Pnl_Progress");
    mTrack = mProgress->need<Widget>("Img_Progress_Bg");
    mMarker = mProgress->need<Widget>("Img_Pop_Progress_Bg");
    mMarker->setAnchorPoint({0, 0.5f});
    mBar = mProgress->need<engine::LoadingBar>("ProgressBar_23");
    mBar->setPercent(0);
    initTexts(*root);
    initButtons(*root);
    showChecking();

    mLastReport = engine::Clock::wallMicroseconds();
    UpgradeController::getInstance()->setView(this);
    return true;
}

void LayerUpgrade::initTexts(Widget& root) {
    Text* checking = root.need<Text>("Lab_Checking");
    checking->setString("正在检查更新...");
    mChecking = checking;

    for (const char* name : {"Lab_Content", "Lab_Content_0", "Lab_Content_1"}) {
        Text* text = mOffer->need<Text>(name);
        text->setTextColor({255, 255, 255});
        setTextAddStroke(text, {129, 0, 0}, 2);
    }
    mSize = mOffer->need<Text>("Lab_Size");
    mSize->setTextColor({142, 239, 63});
    setTextAddStroke(mSize, {0, 47, 45}, 2);
    root.need<Text>("Lab_Content_1")->setTextColor({232, 222, 181});

    mState = mProgress->need<Text>("Lab_State");
    mState->setString("准备更新...");
    mPercent = mProgress->need<Text>("Lab_Percent");
    mSpeed = mProgress->need<Text>("Lab_Speed");
    mSpeed->setVisible(false);
}

void LayerUpgrade::initButtons(Widget& root) {
    for (const char* name : {"Btn_Npc_OK", "Btn_Npc_Retry", "Btn_Npc_Continue"})
        bindButton(root.need<Widget>(name), [this] { startDownload(); });
    for (const char* name : {"Btn_Npc_Cancel", "Btn_Npc_Exit", "Btn_Npc_No", "Btn_Npc_Exit_2"})
        bindButton(root.need<Widget>(name), quitGame);
    bindButton(root.need<Widget>("Btn_Npc_Wait"), [this] {
        showChecking();
        // The check holds the game up: the words are drawn first.
        scheduleOnce("LayerUpgrade::onBtnClicked", [this](float) { checkUpgrade(); });
    });
}

void LayerUpgrade::setOwner(Node* owner) {
    mOwner = owner;
}

void LayerUpgrade::showNotice(Widget* notice) {
    for (Widget* widget : {mChecking, mOffer, mCheckFailed, mUnfinished, mDisconnected})
        widget->setVisible(widget == notice);
}

// --- what was found

void LayerUpgrade::showChecking() {
    showNotice(mChecking);
    mProgress->setVisible(false);
}

void LayerUpgrade::checkUpgrade() {
    showChecking();
    UpgradeController::getInstance()->checkUpgrade();
}

void LayerUpgrade::onForceUpgrade(long size) {
    showNotice(mOffer);
    mSize->setString(b2km(std::max(size, 0L)));
}

void LayerUpgrade::onDownloadUnfinished(long) {
    showNotice(mUnfinished);
}

void LayerUpgrade::onFullUpgrade() {
    showNotice(nullptr);
    auto answer = [](CustomPop*, CustomRetType button) {
        button == CUSTOM_RET_OK ? UpgradeController::getInstance()->upgrade() : quitGame();
    };
    CustomPop::show("您的游戏版本已过时，请前往下载最新包", answer, CUSTOM_POP_OK_CANCEL);
}

// --- the download

void LayerUpgrade::startDownload() {
    showNotice(nullptr);
    UpgradeController::getInstance()->upgrade();
}

void LayerUpgrade::onProgress(float percent) {
    mChecking->setVisible(false);
    mProgress->setVisible(true);
    mState->setString("正在下载更新...");
    mBar->setPercent(std::max(mBar->getPercent(), percent));
    showPercent(percent);
    showSpeed(percent);
}

void LayerUpgrade::showPercent(float percent) {
    mPercent->setString(std::to_string(static_cast<int>(percent)));
    const float width = mTrack->getContentSize().width, left = mTrack->getPositionX() - width / 2;
    mMarker->setPositionX(left + kMarkerInset + (width - 2 * kMarkerInset) * percent / 100);
}

void LayerUpgrade::showSpeed(float percent) {
    mSpeed->setVisible(true);
    const int64_t now = engine::Clock::wallMicroseconds();
    if (percent > 0) {
        const double size = std::max(UpgradeController::getInstance()->getVersionInfo().packSize, 0);
        const double bytes = size * std::max(percent - mLastPercent, 0.0f) / 100;
        const int64_t milliseconds = std::max<int64_t>((now - mLastReport) / 1000, 1);
        mSpeed->setString(b2km(static_cast<long>(bytes * 1000 / milliseconds)) + "/s");
        mLastPercent = percent;
    }
    mLastReport = now;
}

std::string LayerUpgrade::b2km(long bytes) {
    if (bytes / 1024 < 1000) return std::to_string(bytes / 1024) + "KB";
    const auto tenths = static_cast<long>(bytes / 1048576.0 * 10);
    return std::to_string(tenths / 10) + (tenths % 10 ? "." + std::to_string(tenths % 10) : "") + "M";
}

void LayerUpgrade::onError(ErrorCode code) {
    mState->setString(textOf(code));
    mSpeed->setVisible(false);
    switch (code) {
        case ErrorCode::Network:
            showNotice(mCheckFailed);
            break;
        case ErrorCode::WrongDigest:
            // The next download begins anew.
            mBar->setPercent(0);
            showPercent(0);
            mLastPercent = 0;
            [[fallthrough]];
        case ErrorCode::CreateFile:
        case ErrorCode::Uncompress:
        case ErrorCode::Download:
            showNotice(mDisconnected);
            break;
        case ErrorCode::NoNewVersion:
        case ErrorCode::Complete:
            onUpgradeDone();
            break;
        default:
            break;
    }
}

// --- the end

void LayerUpgrade::onUpgradeDone() {
    setVisible(false);
    scheduleUpdate();
}

void LayerUpgrade::update(float) {
    if (auto* owner = dynamic_cast<IUpgradeOwner*>(mOwner.get())) owner->onUpgradeDone("");
    removeFromParent();
}
