#include "core/Notices.h"

#include <utility>

#include "engine/base/Log.h"

namespace notices {
namespace {

std::string gText;
CustomPop::Callback gCallback;

}  // namespace

void CustomPop::show(std::string text, Callback callback, CustomPopType) {
    engine::logInfo("CustomPop", "%s", text.c_str());
    gText = std::move(text);
    gCallback = std::move(callback);
}

std::string CustomPop::text() {
    return gText;
}

void CustomPop::press(CustomRetType ret) {
    gText.clear();
    if (auto callback = std::exchange(gCallback, nullptr)) callback(nullptr, ret);
}

}  // namespace notices
