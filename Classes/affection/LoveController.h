/// The affection module's requests.
#pragma once

#include "affection/LoveTypes.h"
#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

// The requests are static, but replies find their handlers only once the singleton exists, because
// its constructor sets up the routes.
class LoveController : public Singleton<LoveController>, public GameServerListener {
public:
    // These numbers identify a request and also pick the handler for its reply. Each is written
    // out because they have a gap: 15006 isn't among them.
    enum Command {
        kHeroList = 15001,
        kSendGift = 15002,
        kPlayMap = 15003,
        kChooseMap = 15004,
        kMapEvent = 15005,
        kFingerGuess = 15007,
        kBuyGift = 15008,
        kGuessCountInfo = 15009,
        kBuyGuessCount = 15010,
        kChangeGuess = 15011,
        kGuessPrize = 15012,
        kAddAttribute = 15013,
        kResetAttribute = 15014,
    };
    /// What becomes of a guess that wasn't won.
    enum Change { kAccept = 0, kPayForWin = 1 };

    LoveController();

    static void getHeroListInfo();
    static void sendGift(int petId, int itemId, int count);
    static void buyGift(int itemId, int amount);

    static void playMap(int petId);
    static void chooseMap(int petId, int mapId);
    static void mapEvent(int petId, int mapId, int curCoords, int tarCoords, int event);

    static void fingerGuess(int petId, FINGER_ENTER_TYPE hand);
    // Takes a Change; only kPayForWin makes the reply count as a purchase.
    static void changeGuess(int petId, int type);
    static void buyGuessCountInfo(int petId);
    static void buyGuessCount(int petId);
    static void getGuseePrize(int petId, int index);

    /// The type counts from 1.
    static void addAttribute(int petId, int type);
    static void resetAttribute(int petId);

private:
    // Static so that the static changeGuess can set it; a later call overwrites it even if a reply
    // is still due.
    static inline bool mPaidForWin = false;  ///< by the last `changeGuess`
};
