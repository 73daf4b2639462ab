/// All that the connections need of the game above them. The login's room defines it, so that this one knows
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

void showWaiting();
void hideWaiting();
/// A message box with one button.
void tell(const std::string& text, std::function<void()> onClosed = nullptr);
/// One with OK and cancel.
void ask(const std::string& text, std::function<void(bool agreed)> onAnswer);

}  // namespace surroundings
