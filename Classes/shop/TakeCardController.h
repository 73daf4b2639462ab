/// Asks the server for the state of the card draws.
#pragma once

#include "core/ICommListener.h"

class TakeCardController : public ICommListener {
public:
    static TakeCardController* getInstance();
    static void destroyInstance();

    void onGetCardInfo();

    void onRecvMessage(int command, const char* json) override;

private:
    TakeCardController();
    ~TakeCardController() override;
    void processGetTakeCardInfoData(const char* json);

    static TakeCardController* mInstance;
};
