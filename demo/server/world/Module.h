/// How a module of the game joins the server from a file of its own, and all that such a file includes.
///
///     const Module kShop([](Module& module) {
///         module.command(13001, buy);
///         module.onSeasoned += [](Role& role) { role.state("shop")["visits"] = 10; };
///     });
#pragma once

#include <json/value.h>

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/JsonRead.h"
#include "world/Calendar.h"
#include "world/Dice.h"
#include "world/Heroes.h"
#include "world/Ledger.h"
#include "world/Refusal.h"
#include "world/Role.h"
#include "world/Tables.h"
#include "world/World.h"

/// What came with a request, read tolerantly.
struct Arguments {
    const Json::Value& body;

    int number(const char* key) const { return json::getInt(body, key); }
    std::string text(const char* key) const { return json::getString(body, key); }
    const Json::Value& list(const char* key) const { return json::getArray(body, key); }
};

/// A request of a player who is logged in.
struct Request : Arguments {
    World& world;
    Role& role;
    Ledger ledger;
};

/// A request of somebody who needn't be logged in, or of a test.
struct Visit : Arguments {
    World& world;
    int& userId;  ///< who speaks; 0 until his login was accepted

    /// Refuses when he has none.
    Role& role() const;
};

/// Functions that are all called when something happens, in no stated order.
template <class... Parameters>
class Hook {
public:
    void operator+=(std::function<void(Parameters...)> function) {
        mFunctions.push_back(std::move(function));
    }
    void operator()(Parameters... parameters) const {
        for (const auto& function : mFunctions)
            function(parameters...);
    }

private:
    std::vector<std::function<void(Parameters...)>> mFunctions;
};

class Module {
public:
    /// Each gives the whole reply: `success(data)`.
    using Command = std::function<Json::Value(Request&)>;
    using OpenCommand = std::function<Json::Value(Visit&)>;
    using Timers = std::vector<std::pair<int, std::function<void(World&)>>>;

    /// The function runs before `main`, when no table can be read yet: it only registers.
    explicit Module(void (*describe)(Module& module)) { describe(all()); }
    /// What all modules have registered.
    static Module& all();

    /// A number or a name that is registered twice stops the server.
    void command(int number, const Command& command);
    void commandBeforeLogin(int number, OpenCommand command);
    /// For tests: /control/NAME?a=1&b=x. The body holds the query's members and those of a posted object.
    void control(const std::string& name, OpenCommand control);
    /// Whenever the server's clock passes a multiple of so many seconds; once, however far it jumped. A test's
    /// clock moves only when the test shifts it.
    void every(int seconds, std::function<void(World&)> timer);

    /// Every role at its creation, residents too, before it grows into one of the next three.
    Hook<Role&> onNewRole;
    /// Level, heroes, backpack and purse are there already; the module adds its own progress.
    Hook<Role&> onSeasoned;
    /// A seasoned role whose lists are to be as long as they get.
    Hook<Role&> onCrowded;
    /// With his level, line-up and guild ("bangpaiId", "bangpaiName"). The stronger ones aren't there yet.
    Hook<Role&> onResident;
    /// All residents are there, and no player yet.
    Hook<World&> onNewWorld;
    /// To add members to the "data" of the login's reply.
    Hook<Role&, Json::Value&> onLogin;
    Hook<Role&> onNewDay;
    /// After all roles have had theirs.
    Hook<World&> onWorldsNewDay;
    Hook<Role&, const Deed&> onDeed;
    /// To add a bonus to one hero of a role.
    Hook<const Role&, const Json::Value&, HeroNumbers&> onHeroNumbers;

    const OpenCommand* findCommand(int number) const;
    Json::Value listCommands() const;  ///< their numbers
    const OpenCommand* findControl(const std::string& name) const;
    const Timers& timers() const { return mTimers; }

private:
    Module() = default;

    std::map<int, OpenCommand> mCommands;
    std::map<std::string, OpenCommand> mControls;
    Timers mTimers;
};
