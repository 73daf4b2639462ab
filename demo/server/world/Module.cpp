/*
 * Keeps the one registry that modules fill while static objects are constructed and that requests
 * are looked up in later. Commands for logged-in players are stored as open commands in a wrapper
 * that checks the login first.
 */
#include "world/Module.h"

#include <cstdio>
#include <cstdlib>

namespace {

[[noreturn]] void stopForDouble(const std::string& what) {
    std::fprintf(stderr, "demo_server: %s is registered twice\n", what.c_str());
    // Ends at once, without running the destructors of static objects.
    std::_Exit(1);
}

}  // namespace

Role& Visit::role() const {
    Role* role = world.findByUser(userId);
    require(role, "请先登录");
    return *role;
}

Module& Module::all() {
    // Created at its first use, so it exists whichever file registers first.
    static Module all;
    return all;
}

void Module::command(int number, const Command& command) {
    commandBeforeLogin(number, [command](Visit& visit) {
        Role& role = visit.role();
        // Each request gets a fresh ledger before its command runs, so the changes it reports are
        // those of this request.
        Request request{{visit.body}, visit.world, role, Ledger(role)};
        return command(request);
    });
}

void Module::commandBeforeLogin(int number, OpenCommand command) {
    // emplace keeps the first entry and reports the clash.
    if (!mCommands.emplace(number, std::move(command)).second)
        stopForDouble("command " + std::to_string(number));
}

void Module::control(const std::string& name, OpenCommand control) {
    if (!mControls.emplace(name, std::move(control)).second) stopForDouble("control " + name);
}

void Module::every(int seconds, std::function<void(World&)> timer) {
    mTimers.emplace_back(seconds, std::move(timer));
}

const Module::OpenCommand* Module::findCommand(int number) const {
    auto known = mCommands.find(number);
    return known == mCommands.end() ? nullptr : &known->second;
}

Json::Value Module::listCommands() const {
    Json::Value numbers(Json::arrayValue);
    for (const auto& [number, command] : mCommands)
        numbers.append(number);
    return numbers;
}

const Module::OpenCommand* Module::findControl(const std::string& name) const {
    auto known = mControls.find(name);
    return known == mControls.end() ? nullptr : &known->second;
}
