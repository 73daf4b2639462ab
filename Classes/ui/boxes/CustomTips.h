/// The toast: a line of text that floats over the running scene for two seconds and lets every touch through.
#pragma once

#include <string>

#include "engine/scene/Layer.h"

namespace engine {
class Picture;
}

class CustomTips : public engine::Layer {
public:
    static void show(const std::string& text, const std::string& backgroundImage, const int& fontSize,
                     engine::Rgb color);
    static void showUtf8(const std::string& text, const std::string& backgroundImage, const int& fontSize,
                         engine::Rgb color);
    /// The look of nearly every toast of the game.
    static void show(const std::string& text);
    /// The toast, on the running scene already; null when there is no scene to stand on.
    static CustomTips* create(const std::string& text, const std::string& backgroundImage,
                              const int& fontSize, engine::Rgb color);

    /// Lets it live for another two seconds.
    void dispose();

    void onEnter() override;

protected:
    virtual bool init(const std::string& text, const std::string& backgroundImage, const int& fontSize,
                      engine::Rgb color);

private:
    using Layer::init;

    engine::Picture* mBackground = nullptr;
};
