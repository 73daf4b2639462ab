/// The requests that make one hero stronger. The hero screen and its dialogs only send.
#pragma once

#include <map>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class HeroController : public Singleton<HeroController>, public GameServerListener {
public:
    /// Also the events with which the hero list tells of the replies.
    enum Command {
        // Come with the hero's id, an int, and leave his numbers from before in the hero list.
        kAdvance = 10007,
        kStarUp = 10008,
        kExchangeChips = 10009,
        kUseExpItem = 10016,
        kEquipPutOn = 12006,  ///< its event comes with the item's id, an int; −1 when the reply names none
    };

    HeroController();

    static void sendHeroAdvanceMsg(int petId);
    static void sendHeroStarUpMsg(int petId);
    /// Turns almighty chips into the hero's own.
    static void sendExchangeChipsMsg(int petId, int count);
    /// The item by its template.
    static void sendUseExpItemMsg(int petId, int itemId, int amount);
    /// The item by its own id.
    static void sendEquipPutOnMsg(int petId, int itemId);

private:
    void raise(Command command, int heroId);
    void onRaised(Command command, const Json::Value& data);
    void parseExchangeChipsMsg(const Json::Value& data);
    void parseUseExpItemMsg(const Json::Value& data);
    void parseEquipPutOnMsg(const Json::Value& data);

    std::map<Command, int> mRaised;  // whom the last request was about: the answers don't tell
};
