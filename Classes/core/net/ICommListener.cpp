#include "core/net/ICommListener.h"

#include "core/JsonRead.h"
#include "ui/CustomPop.h"

bool ICommListener::throwException(const Json::Value& root) {
    if (json::getInt(root, "result") == 1) return false;
    CustomPop::show(json::getString(root, "msg"));
    return true;
}
