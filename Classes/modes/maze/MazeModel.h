/// Where the player stands in the maze: his move points, treasure maps, the event before him and the offer that
/// is running.
#pragma once

#include <json/forwards.h>

#include "core/Singleton.h"
#include "modes/maze/MazeRecords.h"

struct MazeInfos {
    int id = 0;  ///< a row of "MAZ_STEP.d"
    int movePower = 0;
    int needTime = 0;  ///< seconds until the next move point

    // The offer lasts `buyTime` seconds from `recvTime`, by the device's clock.
    int recvTime = 0;
    int buyTime = 0;
    int drawItemId = 0;
    int goldPrice = 0;
    int drawCount = 0;

    std::vector<MazeMapItem> maplist;
    int openBoxId = 0;  ///< left unfinished
    std::vector<ChoosedItem> boxItemList;
};

class MazeModel : public Singleton<MazeModel> {
public:
    const MazeInfos& getMazeInfos() const { return mInfos; }
    /// The next visit asks the server again.
    void clearMazeInfo() { mInfos.id = 0; }

    /// The event that the last step rolled; 0 for none.
    int getEventId() const { return mEventId; }
    void setEventId(const int& eventId) { mEventId = eventId; }
    void clearMazEvent() { mEventId = 0; }
    /// The event that the window handled last: a battle's end pays this one.
    int getCurEventId() const { return mCurEventId; }
    void setCurEventId(const int& eventId) { mCurEventId = eventId; }

    /// Below 1 when there is no offer.
    int getOfferSecondsLeft() const;
    void clearOffer();
    /// The first map of which there are enough pieces to open its box; else 0.
    int findCompleteMap() const;

    // The "data" of the replies.
    void processAllMazesData(const Json::Value& data);
    void processRoadData(const Json::Value& data);
    _Maze_ReWard_Show processMazesData(const Json::Value& data);
    void processMapList(const Json::Value& data);
    ChoosedItemReward processMazesOpenCardData(const Json::Value& data);

private:
    friend class Singleton<MazeModel>;
    MazeModel() = default;

    void setMovePower(const Json::Value& data);

    MazeInfos mInfos;
    int mEventId = 0;
    int mCurEventId = 0;
};
