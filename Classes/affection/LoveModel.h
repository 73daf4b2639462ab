/// The player's affection for the heroes: goodwill, gifts, the guessing game and the treasure map.
#pragma once

#include <json/value.h>

#include <deque>

#include "affection/LoveTypes.h"
#include "affection/treasure/TreasureBoard.h"
#include "core/Observer.h"
#include "core/Singleton.h"

class LoveModel : public Singleton<LoveModel>, public Observable {
public:
    struct Guessing {
        int drinkHero = 0;  ///< how many more heroes he may guess with today
        int outcome = 0;
        int changeGuessPrice = 0;
        int guessCountPrice = 0;
        int guessBuyNum = 0;
        int guessBuyTotal = 0;
    };
    struct Treasure {
        int playNum = 0;  ///< maps that he may still play today
        std::vector<PLAY_MAP> maps;
        TreasureBoard mapCells;
        int playStep = 0;
        // What the last move brought.
        int eventCoords = -1;
        int fightId = 0;
        ItemCounts boxItems;
        ItemCounts rewardItems;
        // From a game's end to the choice of maps, which clears them.
        int playFlg = 0;
        bool mapReturned = false;
    };
    /// What replies have brought and the screens have yet to show. They take it out.
    struct Unshown {
        std::deque<int> giftGoodwillGains;  ///< of gifts and of maps
        std::deque<int> guessGoodwillGains;
        std::deque<int> stepChanges;
        ItemCounts extraRewards;
    };

    const std::vector<LOVE_HERO_INFO>& getHeroes() const { return mHeroes; }
    LOVE_HERO_INFO* getHeroByHeroId(int petId);
    const std::vector<LOVE_GIFT_INFO>& getGifts() const { return mGifts; }
    LOVE_GIFT_INFO* findGift(int templateId);
    /// The rewards of the last gift, guess, move or prize box.
    const ItemCounts& getLoveItems() const { return mLoveItems; }
    const Guessing& getGuessing() const { return mGuessing; }
    Treasure& getTreasure() { return mTreasure; }
    Unshown& getUnshown() { return mUnshown; }

    /// Ids below 1, and heroes that are listed already, change nothing.
    void addNewPetId(int petId, bool fromBattle);
    bool findNewPetId(int petId) const;
    void removeNewPetId(int petId);

    /// Counts one gift as given ahead of the server, whose reply overwrites it.
    void previewGift(int petId, int templateId, int effect);

    // Each takes the "data" of its reply.
    void parseHeroListInfoData(const Json::Value& data);
    void parseHeroSendGiftData(const Json::Value& data);
    void parseHeroBuyGiftData(const Json::Value& data);
    void parseHeroFingerGuessData(const Json::Value& data);
    void parseChangeGuess(const Json::Value& data);
    void parseGuessCountInfo(const Json::Value& data);
    void parseGuessCount(const Json::Value& data);
    void parseGetGuessPrize(const Json::Value& data);
    void parseHeroPlayMapData(const Json::Value& data);
    void parseHeroChooseMapData(const Json::Value& data);
    void parseHeroChooseMapEvent(const Json::Value& data);
    void parseAddAttribute(const Json::Value& data);
    void parseResetAttribute(const Json::Value& data);

private:
    LoveModel() = default;
    friend class Singleton<LoveModel>;

    /// The hero whom the reply's "qingyuan" names, or null.
    LOVE_HERO_INFO* findNamedHero(const Json::Value& data);
    void readGuess(const Json::Value& data);
    void readBonuses(const Json::Value& data);
    void addNewHeroesAndSort(const Json::Value& data);
    bool sortHero(const LOVE_HERO_INFO& a, const LOVE_HERO_INFO& b) const;

    std::vector<LOVE_HERO_INFO> mHeroes;
    std::vector<LOVE_GIFT_INFO> mGifts;
    std::vector<int> mNewPetIds;
    ItemCounts mLoveItems;
    Guessing mGuessing;
    Treasure mTreasure;
    Unshown mUnshown;
};
