// Draws a layout into a picture, to see a screen while its file is being written. Mistakes in the file are
// told with their lines.
//
//     show_layout ASSETS LAYOUT PICTURE [BACKGROUND] [WIDGET...]
//
// Hidden widgets named at the end are shown; a name with a minus before it is hidden.

#include <cstdio>

#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"

/// Texts that only the game fills show their names.
static void nameEmptyTexts(engine::Node& node) {
    auto* text = dynamic_cast<engine::Text*>(&node);
    if (text && text->getString().empty()) text->setString(text->getName());
    for (auto& child : node.getChildren())
        nameEmptyTexts(*child);
}

int main(int argc, char** argv) {
    if (argc < 4) {
        std::fprintf(stderr, "Usage: show_layout ASSETS LAYOUT PICTURE [BACKGROUND] [WIDGET...]\n");
        return 2;
    }
    engine::Files::setSearchPaths({argv[1]});
    auto& director = engine::Director::getInstance();
    director.setView(engine::View::createInMemory({1280, 720}));

    engine::Widget* root = engine::LayoutReader::load(argv[2]);
    if (!root) return 1;
    nameEmptyTexts(*root);
    for (int i = 5; i < argc; ++i) {
        bool hides = argv[i][0] == '-';
        if (engine::Widget* widget = root->find(argv[i] + hides)) widget->setVisible(!hides);
    }
    engine::Scene* scene = engine::Scene::create();
    if (argc > 4) {
        engine::Picture* background = engine::Picture::create();
        background->loadTexture(argv[4]);
        background->setPosition(640, 360);
        scene->addChild(background);
    }
    scene->addChild(root);
    director.runScene(scene);
    director.frame();
    bool saved = director.getView()->savePicture(argv[3]);
    if (!saved) std::fprintf(stderr, "Can't write %s\n", argv[3]);
    director.end();
    return saved ? 0 : 1;
}
