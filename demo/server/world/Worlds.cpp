#include "world/Worlds.h"

#include <cstdio>
#include <filesystem>

#include "engine/system/Files.h"
#include "world/Module.h"

namespace {

Json::Value run(const Module::OpenCommand& command, World& world, int& userId, const Json::Value& body) {
    world.passTime();
    if (Role* role = world.findByUser(userId)) role->passTime();
    Visit visit{{body}, world, userId};
    return world.attempt([&] {
        try {
            return command(visit);
        } catch (const Json::Exception& error) {
            std::fprintf(stderr, "demo_server: %s\n", error.what());
            return refusal("请求格式错误");
        }
    });
}

}  // namespace

World& Worlds::world(int server) {
    return mWorlds.try_emplace(server, server, mPresence).first->second;
}

void Worlds::clear() {
    mWorlds.clear();
    mLastServer = kNewestServer;
    mLastUser = kPhonesUser;
    mChanged = true;
}

std::optional<Json::Value> Worlds::answer(int server, int& userId, int command, const Json::Value& body) {
    const Module::OpenCommand* known = Module::all().findCommand(command);
    if (!known) return {};
    Json::Value reply = run(*known, world(server), userId, body);
    mChanged = true;
    mLastServer = server;
    if (userId) mLastUser = userId;
    return reply;
}

std::optional<Json::Value> Worlds::control(const std::string& name, const Json::Value& arguments) {
    const Module::OpenCommand* known = Module::all().findControl(name);
    if (!known) return {};
    int server = json::has(arguments, "server") ? json::getInt(arguments, "server") : mLastServer;
    int user = json::has(arguments, "user") ? json::getInt(arguments, "user") : mLastUser;
    mChanged = true;
    return run(*known, world(server), user, arguments);
}

void Worlds::passTime() {
    for (auto& [server, world] : mWorlds)
        world.passTime();
}

void Worlds::keepIn(const std::string& file) {
    mFile = std::filesystem::absolute(file);
    engine::Files::makeFolder(std::filesystem::path(mFile).parent_path());
    std::optional<std::string> text = engine::Files::read(mFile);
    if (!text) return;
    try {
        Json::Value saved;
        require(json::parse(*text, saved) && saved["worlds"].isArray(), "no worlds");
        for (const Json::Value& world : saved["worlds"]) {
            int server = world["server"].asInt();
            mWorlds.try_emplace(server, server, mPresence, world);
        }
    } catch (...) {
        mWorlds.clear();
        std::string aside = mFile + ".damaged";
        std::rename(mFile.c_str(), aside.c_str());
        std::fprintf(stderr, "demo_server: the saved world is damaged; it is now %s, and a new one begins\n",
                     aside.c_str());
    }
}

void Worlds::save() {
    if (mFile.empty() || !std::exchange(mChanged, false)) return;
    Json::Value saved;
    saved["worlds"] = Json::arrayValue;
    for (const auto& [server, world] : mWorlds)
        saved["worlds"].append(world.save());
    if (!engine::Files::write(mFile, json::write(saved)))
        std::fprintf(stderr, "demo_server: can't write %s\n", mFile.c_str());
}
