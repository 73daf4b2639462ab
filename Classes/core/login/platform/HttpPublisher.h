/// What the publisher is told: the game was opened, a player has logged in, a role was created. Reports are
/// sent and forgotten.
#pragma once

#include <string>

class HttpPublisher {
public:
    static HttpPublisher* getInstance();

    void sendOpenGameMsg();
    void sendLoginGameMsg();
    void sendCreateRoleMsg();

    /// The address of the customer service's page, signed for this player and moment.
    std::string getCustomerServiceSystemUrl();
    std::string getUmacid();

private:
    HttpPublisher() = default;
};
