#include "core/net/ICommListener.h"

#include "core/JsonRead.h"
#include "core/net/Surroundings.h"

bool ICommListener::throwException(const Json::Value& root) {
    if (json::getInt(root, "result") == 1) return false;
    surroundings::tell(json::getString(root, "msg"));
    return true;
}
