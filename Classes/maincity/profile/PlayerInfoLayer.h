/// The profile: the player's card, the dialog that renames him, and the settings.
#pragma once

#include "core/Observer.h"
#include "maincity/profile/PlayerInfoController.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/PopupLayer.h"

namespace engine {
class TextBox;
}

class PlayerInfoLayer : public PopupLayer, public Observer, public HasPlaces {
public:
    static PlayerInfoLayer* create() { return engine::create<PlayerInfoLayer>(false); }
    /// The settings alone: closing them closes the window.
    static PlayerInfoLayer* createSysSetLayer() { return engine::create<PlayerInfoLayer>(true); }
    bool init(bool settingsOnly);
    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    using PopupLayer::init;

    void initCard();
    void showName();
    void showRefills();

    void initRename();
    void showRename(bool shown);
    void setRoleName();
    bool showRandomName();  ///< false when there is none
    void rename();

    void initSettings(bool settingsOnly);
    void showSettings(bool shown);
    void exchange();

    engine::Widget* mCard = nullptr;
    engine::Widget* mRename = nullptr;
    engine::Widget* mSettings = nullptr;
    engine::TextBox* mNameBox = nullptr;
    engine::TextBox* mCodeBox = nullptr;
};
