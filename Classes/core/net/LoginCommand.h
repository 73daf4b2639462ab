/// The numbers of the login's requests, some of which a lost connection repeats by itself.
#pragma once

enum LoginCommand : int {
    kLoginElsewhere = 905,  ///< pushed: the same account has logged in on another device
    kLogout = 9998,
    kLoginAgain = 9999,  ///< after a lost connection
    kLogin = 11000,
    kCreateRole = 98001,
    kRandomNames = 10101,
    kHeroList = 10005,
    kItemList = 12001,
    kPaymentCame = 99003,  ///< pushed
    /// No message of the server's: all of the account has been loaded anew without a logout. Whoever shows more than
    /// that asks for it again. "changed" tells that it is another than the game had held.
    kAccountRenewed = 0xFFF004,
    // What older servers answer a login and a role's creation with.
    kOldLogin = 10000,
    kOldCreateRole = 10001,
    // The account web service.
    kAccountLogin = 100001,
    kServerZones = 100002,
    kRegister = 100003,
    kChangePassword = 100004,
    kGuestLogin = 100005,
    kNewGuest = 100006,
    kNameGuest = 100007,  ///< a guest becomes an account
};
