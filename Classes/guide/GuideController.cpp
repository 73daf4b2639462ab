/*
 * Sends a chain's id and a group's id to the game server as request 10100.
 */
#include "guide/GuideController.h"

void GuideController::sendGuideProcess(int chainId, int groupId) {
    sendRequest(10100, {{"chainId", chainId}, {"groupId", groupId}});
}
