// The comparison of what the game says that the player owns with the server's record.
#include "player/AccountCheck.h"

#include "campaign/ChapterModel.h"
#include "core/JsonRead.h"
#include "support/InCity.h"
#include "ui/Screens.h"

using AccountCheckTest = InCity;

// Plays a short session in the city, then lets checkAccount compare the game with the server
// twice: once when they agree and once after the record was changed behind the game's back. The
// campaign has to be loaded first, because its stages are compared too.
TEST_F(AccountCheckTest, NamesWhatTheGameDoesntKnow) {
    start({"set?gold=100&power=10&energy=3"});
    Screens::enterCampaign();
    expectThat("the campaign is known", [] { return ChapterModel::getInstance()->isRecordLoaded(); });
    skipTime(3600);  // something comes back by itself, here as there
    EXPECT_GT(role().power, 10);
    EXPECT_NO_THROW(checkAccount(*this));

    // These go straight to the server and the game is not told, so its own values stay at the old
    // ones.
    for (const char* untold :
         {"set?gold=50&coinNum=3", "hero?template=41099&exp=7", "give?id=12001&amount=1"})
        server().control(untold);
    // The whole record is fetched, changed in one number and written back, so the rest of the
    // campaign still agrees.
    Json::Value campaign = server().ask("state?module=campaign");
    campaign["role"]["chapters"]["10001"]["gkrecord"][0]["daycount"] = 2;
    server().control("state?module=campaign", json::write(campaign));
    try {
        checkAccount(*this);
        FAIL() << "no difference was seen";
    } catch (const Failure& failure) {
        const std::string told = failure.what();
        for (const char* difference :
             {"gold is 100 here and 50 at the server", "coinNum is 0 here and 3 at", "exp is ",
              "item 12001 (", "stage 101001's daycount is 0 here and 2 at"})
            EXPECT_NE(told.find(difference), told.npos) << difference << " in: " << told;
    }
}
