/// The two sides of an arena battle, face to face: the player's strongest hero and his opponent's.
#pragma once

#include <string>

#include "engine/scene/ColorLayer.h"

namespace engine {
class Picture;
class Text;
class Widget;
}  // namespace engine

class LayerPvpLoading : public engine::ColorLayer {
public:
    static LayerPvpLoading* create() { return engine::create<LayerPvpLoading>(); }
    bool init() override;
    void onExit() override;

    /// Who fights whom. Both walk in afterwards.
    void setVsInfo();
    void setVsAction();

private:
    struct Side {
        engine::Picture* hero = nullptr;
        engine::Text* name = nullptr;
        engine::Text* force = nullptr;
        engine::Vec2 place;  ///< where the hero comes to stand

        void show(int picture, const std::string& playerName, int fightingForce) const;
    };

    Side mPlayer;
    Side mEnemy;
    engine::Widget* mVersus = nullptr;
};
