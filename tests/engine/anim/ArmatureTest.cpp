// Armatures on a stage whose time is stepped by hand.
#include "engine/anim/Armature.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"
#include "support/TempFolder.h"
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

// Plays armatures from small JSON files and checks their bones, their reports and how they cope
// with mistakes. The chest here has one movement that runs once for a second and one that loops
// every 0.2 s. The fixture writes it to a temporary folder, loads it and logs events by name and
// ends as "." for the last or "~" for a pass of a loop. Messages sent to the log sink gather apart
// in errors. The worked times below take a frame as 0.02 s.
constexpr const char* kChest = R"({"armature": "Chest", "size": [100, 60], "bones": [
    {"bone": "light", "opacity": 0},
    {"bone": "box", "files": ["shut.png", "open.png"], "at": [10, 0]},
    {"bone": "count", "on": "box", "at": [0, 5]}],
  "movements": [
    {"movement": "open", "events": {"sound": 0.3, "end": 1}, "keys": {
      "box": [{"t": 0, "scale": 0}, {"t": 0.5, "scale": [2, 1], "rotation": 90}, {"t": 1, "picture": 1, "z": -1}],
      "light": [{"t": 0.5, "opacity": 200, "tint": "ff0000", "ease": "step"}]}},
    {"movement": "shine", "loop": true, "events": {"tick": [0, 0.1]}, "keys": {
      "light": [{"t": 0, "rotation": 0}, {"t": 0.2, "rotation": 360}]}}]})";

class ArmatureTest : public WidgetFixture {
protected:
    ArmatureTest() {
        folder.write("Chest.ExportJson", kChest);
        Files::setSearchPaths({folder.path()});
        // The sink is set before the chest is loaded, so that mistakes found while loading are
        // caught as well.
        setLogSink([this](const std::string& line) { errors += line + "\n"; });
        chest = add(Armature::load("Chest.ExportJson"));
    }
    ~ArmatureTest() override {
        // The director, the cache and the sink outlive a single test. The sink holds a pointer to
        // this fixture and has to be taken off before the fixture is gone.
        director.end();
        ArmatureCache::removeAll();
        setLogSink(nullptr);
    }

    Armature* add(Armature* armature) {
        scene->addChild(armature);
        armature->onMovement = [this](MovementEvent event, const std::string& movement) {
            log += movement + (event == MovementEvent::Complete ? ". " : "~ ");
        };
        armature->onFrameEvent = [this](const std::string& event) { log += event + " "; };
        return armature;
    }

    void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }

    TempFolder folder;
    Armature* chest;
    std::string errors;
};

TEST_F(ArmatureTest, MovesItsBonesByKeys) {
    Bone* box = chest->getBone("box");
    Bone* light = chest->getBone("light");
    EXPECT_EQ(box->getPosition(), (Vec2{60, 30})) << "from the middle of its size";
    chest->play("open");
    // The first key holds at once, before any frame has passed.
    EXPECT_EQ(box->getScale(), 0);
    play(13);
    // After 13 frames, about 0.26 s, the box is half way to its key at 0.5 s: scale 1 by 0.5 and
    // 45 degrees.
    EXPECT_NEAR(box->getScaleX(), 1, 0.1);
    EXPECT_NEAR(box->getScaleY(), 0.5, 0.05);
    EXPECT_NEAR(box->getRotation(), 45, 4);
    EXPECT_EQ(light->getOpacity(), 0) << "a step holds until its key";
    play(14);
    EXPECT_EQ(light->getOpacity(), 200);
    EXPECT_EQ(light->getColor(), (Rgb{255, 0, 0}));
    EXPECT_EQ(box->getPicture(), "shut.png");
    play(50);
    EXPECT_EQ(box->getPicture(), "open.png");
    // The key at 1 s gives the box z -1, which puts it behind the light although the file lists it
    // later.
    EXPECT_LT(box->getZOrder(), light->getZOrder());
    EXPECT_EQ(log, "sound end open. ");
    EXPECT_FALSE(chest->isPlaying());
}

TEST_F(ArmatureTest, LoopsAsTheFileOrTheCallSays) {
    chest->play("shine");
    // A pass takes 10 frames, so 26 frames give two full passes and both ticks of the third.
    play(26);
    EXPECT_EQ(log, "tick tick shine~ tick tick shine~ tick tick ");
    log.clear();
    // A number picks the movement by its place in the file, and Once overrules the file's "loop".
    chest->play(1, Armature::Loop::Once);
    play(30);
    EXPECT_EQ(log, "tick tick shine. ");
    log.clear();
    chest->setSpeed(2);
    chest->play(0, Armature::Loop::Forever);
    // At double speed 30 frames are 1.2 s: one pass, and 0.2 s into the next, short of the sound
    // at 0.3. Doubling the scheduler's time as well adds 1.6 s in 20 frames, up to 2.8 s: one more
    // end and the third sound.
    play(30);
    EXPECT_EQ(log, "sound end open~ ");
    director.getScheduler().setTimeScale(2);
    play(20);
    EXPECT_EQ(log, "sound end open~ sound end open~ sound ");
    director.getScheduler().pauseAllTargets();
    play(100);
    EXPECT_EQ(log, "sound end open~ sound end open~ sound ");
}

TEST_F(ArmatureTest, LongFrameReportsOnePass) {
    chest->play("shine");
    play(2);
    log.clear();
    // About 50 passes fit into this frame, but only one is told: the tick still due at 0.1 s, the
    // end, and the tick that opens the pass in which the frame lands.
    frame(10.05);
    EXPECT_EQ(log, "tick shine~ tick ");
}

TEST_F(ArmatureTest, HandlersMayPlayOnAndRemoveTheArmature) {
    chest->onMovement = [&](MovementEvent, const std::string& movement) {
        log += movement + ". ";
        // There is no movement of that name, so it only logs an error and reports its end, from
        // which the chest then removes itself.
        if (movement == "open") chest->play("gone");
        if (movement == "gone") chest->removeFromParent();
    };
    chest->play("open");
    play(100);
    EXPECT_EQ(log, "sound end open. gone. ");
    EXPECT_NE(errors.find("Chest has no movement \"gone\""), errors.npos);

    log.clear();
    chest = add(Armature::create("Chest"));
    // A weak pointer doesn't keep the armature alive, so it shows below that removal from within a
    // handler did destroy it.
    Weak<Armature> weak = chest;
    chest->onFrameEvent = [&](const std::string& event) {
        log += event;
        chest->play("shine");
        chest->removeFromParent();
    };
    chest->play("open");
    play(100);
    EXPECT_EQ(log, "sound");
    EXPECT_FALSE(weak);
}

TEST_F(ArmatureTest, PlaysOnWhenItIsTakenAwayAndAddedAgain) {
    Own<Armature> keep(chest);
    chest->play("open");
    // Five frames stop short of the first event at 0.3 s, so every report is still to come when
    // the chest is taken away, and each has to come once.
    play(5);
    chest->removeFromParent();
    play(50);
    scene->addChild(chest);
    play(60);
    EXPECT_EQ(log, "sound end open. ");
}

TEST_F(ArmatureTest, BonesTakeOtherPicturesAndNodes) {
    Bone* box = chest->getBone("box");
    Node* picture = box->getDisplay();
    box->setPicture("pressed.png");
    EXPECT_EQ(box->getDisplay(), picture) << "a listener on it stays";
    EXPECT_EQ(box->getPicture(), "pressed.png");

    auto* digit = Node::create();
    auto* next = Node::create();
    chest->getBone("count")->setDisplay(digit);
    chest->getBone("count")->setDisplay(next, 1);
    EXPECT_TRUE(digit->isVisible());
    EXPECT_FALSE(next->isVisible());
    // The count hangs on the box: its 0, 5 is added to the box's 60, 30, not to the middle of the
    // chest.
    EXPECT_EQ(digit->convertToWorldSpace({}), chest->convertToWorldSpace({60, 35}));
    chest->getBone("count")->setDisplay(nullptr);
    EXPECT_EQ(chest->getBone("count")->getDisplay(), nullptr);
    // An unknown name still yields a bone that can be called, here and for armatures without a
    // file.
    chest->getBone("nobody")->setDisplay(Node::create());
    EXPECT_NE(errors.find("Chest has no bone \"nobody\""), errors.npos);
}

TEST_F(ArmatureTest, MissingOnesEndOnTheNextFrameOnce) {
    Armature* nothing = add(Armature::load("None.ExportJson"));
    Armature* unknown = add(Armature::create("Unknown"));
    for (Armature* each : {nothing, unknown, chest}) {
        log.clear();
        // Although Forever is asked for, what is missing ends once, with "." and not "~", and not
        // from inside play().
        each->play("any", Armature::Loop::Forever);
        EXPECT_EQ(log, "");
        play(3);
        EXPECT_EQ(log, "any. ");
        each->getBone("head")->setPicture("x.png");
    }
}

TEST_F(ArmatureTest, LiveOnesOutliveTheCache) {
    chest->play("shine");
    ArmatureCache::removeAll();
    play(12);
    // The cache is empty by now, so the chest has to find this movement in data that it holds
    // itself.
    chest->play("open");
    play(60);
    EXPECT_EQ(log, "tick tick shine~ tick sound end open. ");
}

TEST_F(ArmatureTest, MistakesAreToldWithTheirLine) {
    struct Case {
        const char* text;
        const char* mistake;
    };
    const Case cases[] = {
        {"{\"armature\": \"A\",\n\"bons\": []}", "line 2: nothing here is called \"bons\""},
        {"{\"bones\": [\n{\"bone\": \"a\", \"on\": \"b\"}]}", "line 2: there is no bone \"b\" above"},
        {"{\"bones\": [{\"bone\": \"a\"}],\n\"movements\": [{\"keys\": {\"a\":\n[{\"t\": 1}, {\"t\": 0}]}}]}",
         "line 3: keys want the order of their times"},
        {"{\"bones\": 7}", "line 1: wants a list"},
        {"{\"bones\": [{\"at\": [1]}]}", "line 1: wants two numbers"},
        {"[1", "Missing ','"},
    };
    int number = 0;
    for (auto& [text, mistake] : cases) {
        // Each case gets a file name of its own, so that no load can be answered with an earlier
        // one's result.
        std::string file = std::to_string(number++) + ".ExportJson";
        folder.write(file, text);
        errors.clear();
        EXPECT_EQ(ArmatureCache::load(file), nullptr);
        EXPECT_NE(errors.find(mistake), errors.npos) << errors;
    }
}

}  // namespace
