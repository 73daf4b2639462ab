/// All that the connections need of the game above them. core/login/ defines it, so that this one knows
/// neither screens nor models.
#pragma once

#include <functional>
#include <string>

namespace surroundings {

struct ServerAddress {
    std::string host;
    int port;
};
ServerAddress getChosenServer();
/// A connection stands: the role has to log in on it.
void onConnected();
/// Whether the login that was just answered goes on, with the rest of the role's account.
bool isLoadingAccount();
/// Whether the player has paid for something that the server hasn't booked yet.
bool awaitsPayment();

void showWaiting();
void hideWaiting();
// Of boxes with the same text only one stands at a time.
/// A message box with one button.
void tell(const std::string& text);
/// One with OK and cancel.
void ask(const std::string& text, const std::function<void(bool agreed)>& onAnswer);

/// Leads back to the server selection.
void chooseServer();

}  // namespace surroundings
