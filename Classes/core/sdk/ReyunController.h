/// A second analytics hook. The service it was made for is gone: its calls stay where they are and do
/// nothing.
#pragma once

#include <string>

enum PAY_TYPE { PAY_TYPE_CHANNEL = 4 };
enum MONEY_TYPE { MONEY_TYPE_YUAN = 0 };

class ReyunController {
public:
    static void ReYunInit() {}
    static void ReYunRegister() {}
    static void ReYunLogin() {}
    static void ReYunPay(const std::string&, PAY_TYPE, MONEY_TYPE, float) {}
    static void ReYunPaySuccessful(const std::string&, PAY_TYPE, MONEY_TYPE, float) {}
};
