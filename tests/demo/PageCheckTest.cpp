// The comparison of a page that stood open with the same page entered afresh.
#include "player/PageCheck.h"

#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "engine/ui/Text.h"
#include "support/InCity.h"
#include "ui/Kit.h"
#include "ui/kit/ScreenScene.h"

using namespace engine;

namespace {

/// Shows the purse as it was when it was made, on its second shelf.
class OldPage : public Layer, public HasPlaces {
public:
    bool init() override {
        write("gold", std::to_string(MainModel::getInstance()->getMainParam().gold));
        // Grows with each entry, so the page entered afresh never shows the same number. The
        // comparison must pass over it, as it must over the clock.
        write("entry", std::to_string(++sEntries));
        Text* clock = write("clock", "");
        schedule("tick", [clock](float) { clock->setString(std::to_string(Clock::wallSeconds())); });
        return true;
    }
    // Empty until goTo was called. With this the new page can be led to the shelf where the old
    // one stood.
    std::vector<int> getPlace() const override { return mPlace; }
    void goTo(const std::vector<int>& place) override {
        mPlace = place;
        write("shelf", "货架" + std::to_string(place.at(0)));
    }

private:
    Text* write(const std::string& name, const std::string& words) {
        Text* text = Text::create();
        text->setString(words);
        addChild(text, 0, name);
        return text;
    }

    std::vector<int> mPlace;
    static inline int sEntries = 0;
};

using PageCheckTest = InCity;

TEST_F(PageCheckTest, NamesWhatIsOldAndNotWhatChangesByItself) {
    start({"set?gold=100"});
    const auto failureOnPage = [&](const std::string& change) -> std::string {
        auto* scene = ScreenScene::create([] { return engine::create<OldPage>(); });
        Director::getInstance().pushScene(scene);
        pass(0.1f);
        // The reference cast throws if the scene's first child has no places, so a wrong setup
        // ends the test at once.
        dynamic_cast<HasPlaces&>(*scene->getChildren().front()).goTo({2});
        // Changes the server's gold after the page was made, so the open page still reads the old
        // number.
        if (!change.empty()) server().control(change);
        // The check is made while the old page is still on the screen; then the page is left, and
        // compare enters it again.
        PageCheck check(*this);
        ScreenScene::goBack(true);
        try {
            check.compare();
        } catch (const Failure& failure) {
            return failure.what();
        }
        return "";
    };
    // The entry number and the clock differ here too, so an empty answer shows that they are not
    // taken for mistakes.
    EXPECT_EQ(failureOnPage(""), "");
    const std::string failure = failureOnPage("set?gold=50");
    // The first number is from the page that stood open, the second from the fresh one.
    EXPECT_TRUE(failure.ends_with("afresh: gold reads \"100\", not \"50\"")) << failure;
}

}  // namespace
