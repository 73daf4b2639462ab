/*
 * Opens the chat window, either as a child of a given node or as a popup aimed at one player, and
 * makes the notice ticker.
 */
#include "social/chat/LayerChat.h"
#include "social/chat/LayerChatMessage.h"
#include "ui/Screens.h"

void Screens::showChat(engine::Node* parent) {
    if (auto* chat = LayerChat::create()) parent->addChild(chat);
}

void Screens::showChatWith(int roleId, const std::string& name) {
    LayerChat* chat = LayerChat::create();
    if (chat) chat->talkTo(roleId, name);
    showPopup(chat);
}

engine::Node* Screens::createNoticeTicker() {
    return LayerChatMessage::create();
}
