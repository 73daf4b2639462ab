/*
 * Subscribes to the refill events once, on construction, and passes their ids on.
 */
#include "maincity/profile/PlayerInfoModel.h"

#include "core/MainModel.h"

PlayerInfoModel::PlayerInfoModel() {
    MainModel::getRefillEvents().addObserver(this);
}
