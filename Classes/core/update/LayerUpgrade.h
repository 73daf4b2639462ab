/// The screen of the library's own update: offers what was found, shows the download and its failures, and gives
/// way to the login when it is over.
#pragma once

#include <cstdint>
#include <string>

#include "core/update/UpgradeTypes.h"
#include "engine/scene/Layer.h"

namespace engine {
class LoadingBar;
class Text;
class Widget;
}  // namespace engine

class LayerUpgrade : public engine::Layer {
public:
    /// Null without its layout.
    static LayerUpgrade* create() { return engine::create<LayerUpgrade>(); }
    bool init() override;
    void update(float) override;

    /// Who is told when the screen ends.
    void setOwner(Node* owner);  ///< an IUpgradeOwner
    void checkUpgrade();

    // What the controller reports; sizes are in bytes.
    void onForceUpgrade(long size);
    void onDownloadUnfinished(long remaining);
    void onFullUpgrade();
    void onProgress(float percent);
    void onError(ErrorCode code);
    void onSuccess() { onUpgradeDone(); }
    void onUpgradeDone();

    /// "500KB", "2.5M".
    static std::string b2km(long bytes);

private:
    void initTexts(engine::Widget& root);
    void initButtons(engine::Widget& root);
    /// One at most stands at a time; null takes it away.
    void showNotice(engine::Widget* notice);
    void showChecking();
    void showPercent(float percent);
    void showSpeed(float percent);
    void startDownload();

    engine::Weak<engine::Node> mOwner;

    // The notices.
    engine::Widget* mChecking = nullptr;
    engine::Widget* mOffer = nullptr;
    engine::Widget* mCheckFailed = nullptr;
    engine::Widget* mUnfinished = nullptr;
    engine::Widget* mDisconnected = nullptr;
    engine::Text* mSize = nullptr;

    engine::Widget* mProgress = nullptr;
    engine::Widget* mTrack = nullptr;
    engine::LoadingBar* mBar = nullptr;
    engine::Widget* mMarker = nullptr;
    engine::Text* mPercent = nullptr;
    engine::Text* mState = nullptr;
    engine::Text* mSpeed = nullptr;

    int64_t mLastReport = 0;  // wall time in microseconds
    float mLastPercent = 0;
};
