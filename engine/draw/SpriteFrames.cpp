#include "engine/draw/SpriteFrames.h"

#include <sstream>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

struct Entry {
    std::string picture;
    Rect part;
};

std::unordered_map<std::string, Entry>& entries() {
    static std::unordered_map<std::string, Entry> byName;
    return byName;
}

}  // namespace

bool SpriteFrames::addSheet(const std::string& path) {
    auto file = Files::read(path);
    if (!file) {
        logError("picture", "%s: not found", path.c_str());
        return false;
    }
    std::string folder = path.substr(0, path.rfind('/') + 1);
    std::istringstream lines(*file);
    bool valid = true;
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        std::istringstream words(line);
        std::string name, picture;
        if (!(words >> name) || name[0] == '#') continue;
        Rect part;
        if (words >> picture &&
            ((words >> std::ws).eof() || words >> part.x >> part.y >> part.width >> part.height)) {
            entries()[name] = {folder + picture, part};
        } else {
            logError("picture", "%s:%d: no frame", path.c_str(), number);
            valid = false;
        }
    }
    return valid;
}

SpriteFrames::Frame SpriteFrames::find(const std::string& name) {
    auto entry = entries().find(name);
    if (entry == entries().end()) {
        logError("picture", "%s: on no sheet", name.c_str());
        return {};
    }
    auto [picture, part] = entry->second;
    Texture* texture = TextureCache::load(picture);
    if (!texture) return {};
    return {texture, part == Rect{} ? Rect{0, 0, texture->getSize().width, texture->getSize().height} : part};
}

void SpriteFrames::removeAll() {
    entries().clear();
}

}  // namespace engine
