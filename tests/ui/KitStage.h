/// An empty scene with the demo's pictures and tables, for the kit's pieces on their own.
#pragma once

#include "core/login/DataCollection.h"
#include "core/tables/DataManager.h"
#include "engine/ui/Text.h"
#include "player/Sight.h"
#include "support/DemoFiles.h"
#include "support/WidgetFixture.h"

// Gives a test an empty scene and the demo's files, with login data and tables forgotten before
// and after it, so that what one test loads does not reach the next. Tests put nodes into the
// scene, then find, read and tap them by name through sight. On the way out the children go first,
// while the tables they were built from still exist.
class KitStage : private DemoFiles, public WidgetFixture {
protected:
    KitStage() { forgetAll(); }
    ~KitStage() override {
        scene->removeAllChildren();
        forgetAll();
    }

    static void load(const char* table, const char* csv) {
        DataManager::getInstance()->getTable(table)->loadText(csv);
    }

    template <class T>
    T* put(T* node, Vec2 place = {}) {
        node->setPosition(place);
        scene->addChild(node);
        return node;
    }

    static bool sees(const std::string& thing) { return !sight::findAll(thing).empty(); }
    static size_t countOf(const std::string& thing) { return sight::findAll(thing).size(); }
    static std::string textOf(const std::string& thing) {
        auto* text = dynamic_cast<engine::Text*>(sight::find(thing));
        return text ? text->getString() : "(none)";
    }
    static Vec2 placeOf(const std::string& thing) {
        engine::Node* node = sight::find(thing);
        // A missing widget fails the test here without ending it, and tapOn() then taps at {0, 0}.
        EXPECT_TRUE(node) << thing;
        return node ? sight::middleOf(*node) : Vec2{};
    }
    void tapOn(const std::string& thing) { tap(placeOf(thing)); }

    void tapWithTwoFingers(Vec2 one, Vec2 other) {
        finger(Phase::Began, one, 0);
        finger(Phase::Began, other, 1);
        // Goes straight to the touch queue instead of through finger(), so that both lifts can be
        // handled together.
        director.getTouches().add(Phase::Ended, 0, one);
        finger(Phase::Ended, other, 1);
    }

private:
    static void forgetAll() {
        DataCollection::clearData();
        DataManager::destroyInstance();
    }
};
