/// The base of full screens: one layer, and what is heard whenever the scene enters.
#pragma once

#include "engine/scene/Scene.h"
#include "ui/kit/AccountView.h"

class ScreenScene : public engine::Scene {
public:
    /// A scene that needs no class of its own; null without a layer.
    static ScreenScene* create(const AccountView::Make& makeLayer, const std::string& music = "",
                               const std::string& sound = kSound);

    /// What a back button does: a screen that was pushed returns to the one below it, any other to the city.
    static void goBack(bool pushed);

protected:
    static constexpr char kSound[] = "quanping";

    /// False without a layer. Music "": what plays goes on.
    bool initWith(const AccountView::Make& makeLayer, const std::string& music = "",
                  const std::string& sound = kSound);
    /// With a layer that stays as it is: what it shows is told once, such as a game's board.
    bool initWith(Node* layer, const std::string& music);
    void stageChanged() override;

private:
    std::string mMusic;
    std::string mSound;
};
