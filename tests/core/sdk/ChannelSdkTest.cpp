// The envelopes that travel between the game and the store's SDK.
#include "core/sdk/ChannelSdk.h"

#include <gtest/gtest.h>

#include "core/JsonRead.h"
#include "core/login/platform/SDKComponent.h"
#include "engine/scene/Director.h"
#include "engine/system/JavaCalls.h"

namespace {

// The fixture is the listener itself and writes what it hears into one text, so a single
// comparison checks the calls, their values and their order.
class ChannelSdkTest : public testing::Test, public ChannelSdkListener {
protected:
    ChannelSdkTest() {
        // The component is a singleton. Without this, one left by an earlier test would have
        // started already, and its first envelope would not be in the list.
        SDKComponent::releaseInstance();
        engine::JavaCalls::standIn(kStore, "call", [this](const engine::JavaArguments& arguments) {
            sent.push_back(std::get<std::string>(arguments.at(0)));
            return engine::JavaValue();
        });
    }
    ~ChannelSdkTest() override {
        SDKComponent::releaseInstance();
        ChannelSdk::init(nullptr);
        engine::JavaCalls::standIn(kStore, "call", nullptr);
    }

    void OnInitSuc() override { heard += "init "; }
    // A plus stands for success and a minus for failure, so user 12 who got in reads "login:12+ ".
    void OnLoginSuc(const SdkLoginResult& result) override {
        heard += "login:" + result.userID + (result.isSuc ? "+" : "-") +
                 (result.isSwitchAccount ? "switched " : " ");
    }
    void OnSwitchLogin() override { heard += "switch "; }
    void OnLogout() override { heard += "logout "; }
    void OnPaySuc() override { heard += "paid "; }

    static constexpr char kStore[] = "com/vantu/lorvel/ChannelSdk";
    std::vector<std::string> sent;
    std::string heard;
};

TEST_F(ChannelSdkTest, PaymentsCarryTheirOrder) {
    SDKComponent* sdk = SDKComponent::getInstance();
    // A missing order is ignored: the count below leaves no room for an envelope from it.
    sdk->pay(nullptr);
    PayParams order;
    order.productId = "7";
    order.price = 30;
    // The quotation mark would end the JSON text early if it were not escaped.
    order.roleName = "江\"寒川";
    order.orderID = "A-1";
    sdk->pay(&order);
    ASSERT_EQ(sent.size(), 2u) << "the start of the SDK and one payment";
    Json::Value envelope;
    ASSERT_TRUE(json::parse(sent[1], envelope));
    EXPECT_EQ(envelope["method"], "pay");
    EXPECT_EQ(envelope["data"]["productId"], "7");
    EXPECT_EQ(envelope["data"]["price"], 30);
    EXPECT_EQ(envelope["data"]["roleName"], order.roleName);
    EXPECT_EQ(envelope["data"]["orderID"], "A-1");
}

TEST_F(ChannelSdkTest, AnswersComeOnTheGamesThreadAndBrokenOnesAreDropped) {
    ChannelSdk::init(this);
    // A userID that is a number is taken as text, a login that says nothing of isSuc counts as a
    // success, and data of the wrong type doesn't stop a logout. What isn't an object, or has no
    // text as its method, is dropped without hindering the envelopes behind it.
    for (const char* envelope :
         {R"({"method":"OnInitSuc"})", R"({"method":"OnLoginSuc","data":{"userID":12}})",
          R"({"method":"OnLoginSuc","data":{"isSuc":false,"isSwitchAccount":true}})", "{", "", "[]",
          R"({"method":["OnLogout"]})", R"({"method":"OnLogout","data":3})", R"({"method":"OnPaySuc"})",
          R"({"method":"OnSwitchLogin"})"})
        ChannelSdk::onCallback(envelope);
    // The callback only stores the envelopes. The listener is called when the director runs a
    // frame, in the order in which they came.
    EXPECT_EQ(heard, "");
    engine::Director::getInstance().frame(false);
    EXPECT_EQ(heard, "init login:12+ login:-switched logout paid switch ");
}

}  // namespace
