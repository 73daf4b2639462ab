/// Asks the server for the maze's steps, rewards and treasure boxes, and tells the window that is open.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class IMazeView;

class MazeController : public Singleton<MazeController>, public GameServerListener {
public:
    enum Command {
        kAllMazes = 14024,
        kRandomRoad = 14025,
        kEventThing = 14026,
        kOpenBox = 14027,
        kOpenMapBox = 14028,
        kOpenBoxEnd = 14029,
    };

    void onSetView(IMazeView* view) { mView = view; }
    /// A window that has been followed by another one changes nothing.
    void onRemoveView(IMazeView* view);

    void onGetAllMazes();
    void onRandomRoad();
    void onGetEventThingInfo(const int& eventId);
    void onOpenBox(const int& mapId);
    void onOpenMapBox(const int& boxId, const int& pos);
    void onOpenBoxEnd();

    /// A won battle pays its event; a lost one leads back to the road.
    void onFightOver(bool won);
    /// The server's time at which `needTime` was told.
    int getNowDate() const { return mNowDate; }

private:
    friend class Singleton<MazeController>;
    MazeController();

    void parseAllMazes(const Json::Value& data);
    void parseRandomRoad(const Json::Value& data);
    void parseEventThing(const Json::Value& data);
    void parseOpenBox(const Json::Value& data);
    void parseOpenMapBox(const Json::Value& data);

    IMazeView* mView = nullptr;
    int mNowDate = 0;
};
