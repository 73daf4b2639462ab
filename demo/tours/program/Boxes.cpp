#include <algorithm>
#include <cstdio>

#include "Uses.h"
#include "core/net/SocketCommunicator.h"
#include "engine/input/TouchListener.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "player/Sight.h"
#include "ui/kit/AccountView.h"

using engine::Node;

namespace {

constexpr int kHeartbeat = 1;

bool isPage(const Node& node) {
    return std::ranges::any_of(node.getChildren(), [](auto& child) {
        return dynamic_cast<const AccountView*>(child.get()) != nullptr;
    });
}

bool takesFingers(const Node& node) {
    return node.isVisible() &&
           (std::ranges::any_of(node.getTouchListeners(), [](auto& listener) { return listener->enabled; }) ||
            std::ranges::any_of(node.getChildren(), [](auto& child) { return takesFingers(*child); }));
}

/// The topmost thing that lies over a page, and is none itself.
Node* findBox() {
    if (GuideManager::isTeaching()) return nullptr;  // a lesson keeps the page as it is
    const Node* scene = engine::Director::getInstance().getRunningScene();
    Node* box = nullptr;
    for (Node* node : sight::everything()) {
        if (node->getParent() != scene) continue;
        if (isPage(*node)) return box;
        if (!box && takesFingers(*node)) box = node;
    }
    return nullptr;
}

/// By its class and its longest text.
std::string describe(const Node& box) {
    std::string longest;
    for (const Node* node : sight::everything())
        if (const std::string words = sight::wordsOf(*node);
            words.size() > longest.size() && sight::isWithin(*node, box))
            longest = words;
    return sight::classOf(box) + " \"" + longest + "\"";
}

/// Watches how the tour answers its boxes. Under one of them he has the pages made anew, and ends it with the answer.
class Landlord : public Tour::Use {
public:
    struct Answer {
        std::string box;
        std::vector<int> sent;
    };
    struct Enough {};

    explicit Landlord(size_t target = SIZE_MAX) : mTarget(target) {}

    const std::vector<Answer>& getAnswers() const { return mAnswers; }

    void onStep(Tour& tour) override {
        if (mBox && !mBox->isOnStage()) {
            std::vector<int> sent = tour.server().receivedCommands();
            sent.erase(sent.begin(), sent.begin() + static_cast<long>(mSentBefore));
            std::erase(sent, kHeartbeat);
            mAnswers.push_back({mName, sent});
            mBox = nullptr;
            if (mAnswers.size() - 1 == mTarget) throw Enough();
        }
        if (!mBox && (mBox = findBox())) {
            mName = describe(*mBox);
            if (mAnswers.size() == mTarget) makePagesAnew(tour);
            mSentBefore = tour.server().receivedCommands().size();
        }
    }

private:
    void makePagesAnew(Tour& tour) {
        tour.control("give?id=10015&amount=1");
        SocketCommunicator::getInstance()->renewAccount(false);
        tour.pass(0.2f);
        tour.hearServer();
        if (!mBox->isOnStage()) throw Enough();  // it has gone with its page
    }

    const size_t mTarget;
    std::vector<Answer> mAnswers;
    engine::Own<Node> mBox;
    std::string mName;
    size_t mSentBefore = 0;
};

std::vector<Landlord::Answer> listAnswers(const ListedTour::Entry& entry) {
    Landlord landlord;
    const auto tour = entry.create();
    tour->setUse(&landlord);
    tour->play();
    return landlord.getAnswers();
}

/// Throws when it stays and does nothing.
void answerAnew(const ListedTour::Entry& entry, size_t number, const std::vector<int>& usuallySent) {
    Landlord landlord(number);
    const auto tour = entry.create();
    tour->setUse(&landlord);
    try {
        tour->play();
    } catch (const Landlord::Enough&) {
    } catch (const Tour::Failure&) {
        // What it expects may have gone with the page.
    }
    const auto& answers = landlord.getAnswers();
    if (answers.size() > number && !usuallySent.empty() &&
        !std::ranges::count(answers[number].sent, usuallySent.front()))
        throw Tour::Failure("it stays, but doesn't send " + std::to_string(usuallySent.front()));
    tour->setUse(nullptr);
    tour->backToCity();
}

}  // namespace

bool answerBoxes(const ListedTour::Entry& entry, std::string& report) {
    std::string box;
    try {
        size_t number = 0;
        for (const Landlord::Answer& usual : listAnswers(entry)) {
            box = usual.box;
            std::fprintf(stderr, "The page is made anew under %s\n", box.c_str());
            answerAnew(entry, number++, usual.sent);
        }
        return true;
    } catch (const Tour::Failure& failure) {
        report = box + ": " + failure.what();
        return false;
    }
}
