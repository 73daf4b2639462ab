/*
 * Keeps one world for each server that has been asked for and lets commands change them. Players'
 * requests and controls both go through `run`, which lets time pass, then makes the command an
 * attempt that a refusal undoes. The server and user of the last answered request are remembered
 * for controls that name none. Requests and controls mark the worlds as changed, and `save` writes
 * nothing without that mark. A saved file is tried out on copies before its worlds are taken in.
 */
#include "world/Worlds.h"

#include <cstdio>
#include <filesystem>

#include "engine/system/Files.h"
#include "world/Module.h"

namespace {

// Time passes before the attempt, so a refused command doesn't take back what midnight or a timer
// has done. `userId` is a reference, because `answer` looks at it again afterwards.
Json::Value run(const Module::OpenCommand& command, World& world, int& userId, const Json::Value& body) {
    world.passTime();
    if (Role* role = world.findByUser(userId)) role->passTime();
    Visit visit{{body}, world, userId};
    return world.attempt([&] {
        // Caught inside the attempt, so that a malformed body becomes a refusal and its half-done
        // changes are undone. Other exceptions go on to the caller.
        try {
            return command(visit);
        } catch (const Json::Exception& error) {
            std::fprintf(stderr, "demo_server: %s\n", error.what());
            return refusal("请求格式错误");
        }
    });
}

/// Lets time pass and everybody log in, in a copy: a world of a wrong shape fails here, and not under its players.
void rehearse(int server, const Json::Value& saved) {
    // With everybody connected, code that handles only online players is tried on all of them.
    const World::Presence everybody = [](int, int) { return true; };
    World copy(server, everybody, saved);
    // Each timer runs once, whatever its interval.
    for (const auto& [seconds, timer] : Module::all().timers())
        timer(copy);
    for (Role* role : copy.roles())
        role->login();
}

}  // namespace

// The first `server` is the key, the rest go to the constructor. The world is built in place, as
// it can't be copied, and one that exists is left alone.
World& Worlds::world(int server) {
    return mWorlds.try_emplace(server, server, mPresence).first->second;
}

// The file's name stays, so the next `save` replaces the old worlds with an empty list.
void Worlds::clear() {
    mWorlds.clear();
    mLastServer = kNewestServer;
    mLastUser = kPhonesUser;
    mChanged = true;
}

std::optional<Json::Value> Worlds::answer(int server, int& userId, int command, const Json::Value& body) {
    const Module::OpenCommand* known = Module::all().findCommand(command);
    // Leaves before `world(server)`, so an unknown command begins no world.
    if (!known) return {};
    Json::Value reply = run(*known, world(server), userId, body);
    mChanged = true;
    mLastServer = server;
    // User 0 doesn't replace the last known user.
    if (userId) mLastUser = userId;
    return reply;
}

std::optional<Json::Value> Worlds::control(const std::string& name, const Json::Value& arguments) {
    const Module::OpenCommand* known = Module::all().findControl(name);
    if (!known) return {};
    // The two defaults are separate: a control may name a user and still mean the last server.
    int server = json::has(arguments, "server") ? json::getInt(arguments, "server") : mLastServer;
    int user = json::has(arguments, "user") ? json::getInt(arguments, "user") : mLastUser;
    mChanged = true;
    return run(*known, world(server), user, arguments);
}

void Worlds::passTime() {
    for (auto& [server, world] : mWorlds)
        world.passTime();
}

bool Worlds::keepIn(const std::string& file) {
    // Made absolute, so that a later change of the working directory doesn't move the file.
    mFile = std::filesystem::absolute(file);
    engine::Files::makeFolder(std::filesystem::path(mFile).parent_path());
    std::error_code error;
    // Looks at the link itself: a link to nowhere counts as present, fails to be read and isn't
    // replaced.
    if (std::filesystem::symlink_status(mFile, error).type() == std::filesystem::file_type::not_found)
        return true;
    std::optional<std::string> text = engine::Files::read(mFile);
    if (!text) {
        std::fprintf(stderr, "demo_server: there is a saved world, but %s can't be read\n", mFile.c_str());
        return false;
    }
    try {
        Json::Value saved;
        require(json::parse(*text, saved) && saved["worlds"].isArray(), "no worlds");
        for (const Json::Value& world : saved["worlds"]) {
            int server = world["server"].asInt();
            require(std::ranges::count(kServers, server, &ServerEntry::id) > 0, "no such server");
            rehearse(server, world);
            mWorlds.try_emplace(server, server, mPresence, world);
        }
        return true;
    } catch (...) {
        // Worlds taken in before the damaged one go too, so that the new start is not a mixture.
        mWorlds.clear();
    }
    const std::string aside = engine::Files::setAside(mFile);
    if (aside.empty())
        std::fprintf(stderr, "demo_server: the saved world %s is damaged, and can't be set aside\n",
                     mFile.c_str());
    else
        std::fprintf(stderr, "demo_server: the saved world is damaged; it is now %s, and a new one begins\n",
                     aside.c_str());
    return !aside.empty();
}

void Worlds::save() {
    if (mFile.empty() || !mChanged) return;
    Json::Value saved;
    saved["worlds"] = Json::arrayValue;
    for (const auto& [server, world] : mWorlds)
        saved["worlds"].append(world.save());
    // A failed write leaves the mark standing, so the next `save` tries again. The message returns
    // only after a write has worked in between.
    mChanged = !engine::Files::write(mFile, json::write(saved));
    if (mChanged && mWritable) std::fprintf(stderr, "demo_server: can't write %s\n", mFile.c_str());
    mWritable = !mChanged;
}
