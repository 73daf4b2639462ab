/*
 * Holds the roles of one server by id and carries commands and time to them. A new world is
 * peopled by settleResidents, a saved one rebuilt from what save gave. Lookups end in find, which
 * copies a role before handing it out while attempt runs a command, so that a refusal can put it
 * back; a role changed without going through find isn't restored.
 */
#include "world/World.h"

#include "world/Module.h"
#include "world/Population.h"

namespace {
constexpr int kFirstRole = 100001;
}

World::World(int server, Presence presence, const Json::Value& saved)
    : mServer(server),
      mPresence(std::move(presence)),
      mFirstDay(calendar::today()),
      mDay(mFirstDay),
      mLastTick(calendar::now()) {
    if (saved.isNull()) {
        settleResidents(*this);
        Module::all().onNewWorld(*this);
        return;
    }
    mFirstDay = saved["firstDay"].asInt();
    mDay = saved["day"].asInt();
    mState = saved["state"];
    require(mState.isObject() && saved["roles"].isArray() && !saved["roles"].empty(), "no world");
    for (const Json::Value& entry : saved["roles"]) {
        Role role(*this, entry);
        // The id is read before emplace moves the role.
        mRoles.emplace(role.id(), std::move(role));
    }
}

Json::Value World::save() const {
    Json::Value saved;
    saved["server"] = mServer;
    saved["firstDay"] = mFirstDay;
    saved["day"] = mDay;
    saved["state"] = mState;
    for (const auto& [id, role] : mRoles)
        saved["roles"].append(role.save());
    return saved;
}

std::vector<Role*> World::select(const std::function<bool(const Role&)>& wanted) {
    std::vector<Role*> found;
    // The test sees a const role, and just the matches go through find, so attempt copies no roles
    // that were merely looked at.
    for (auto& [id, role] : mRoles)
        if (wanted(role)) found.push_back(find(id));
    return found;
}

Role* World::find(int id) {
    auto entry = mRoles.find(id);
    if (entry == mRoles.end()) return nullptr;
    // try_emplace keeps the first copy, which is the state before the command; later lookups don't
    // overwrite it with changed data.
    if (mUntouched) mUntouched->try_emplace(id, entry->second);
    return &entry->second;
}

Role& World::role(int id) {
    Role* role = find(id);
    require(role, "该玩家不存在");
    return *role;
}

Role* World::findByName(const std::string& name) {
    auto found = select([&](const Role& role) { return role.name() == name; });
    return found.empty() ? nullptr : found[0];
}

Role* World::findByUser(int userId) {
    auto found = select([&](const Role& role) { return !role.isResident() && role.userId() == userId; });
    return found.empty() ? nullptr : found[0];
}

std::vector<Role*> World::roles() {
    return select([](const Role&) { return true; });
}

std::vector<Role*> World::residents() {
    return select(&Role::isResident);
}

std::vector<Role*> World::online() {
    return select([this](const Role& role) { return isOnline(role); });
}

bool World::isOnline(const Role& role) const {
    return !role.isResident() && mPresence(mServer, role.userId());
}

Role& World::create(int userId, const std::string& name, int protagonist) {
    int id = mRoles.empty() ? kFirstRole : mRoles.rbegin()->first + 1;
    Role& role = mRoles.try_emplace(id, *this, id, userId, name, protagonist).first->second;
    if (!role.isResident()) giveStartingGifts(role);
    Module::all().onNewRole(role);
    computeHeroes(role);
    return role;
}

Json::Value World::attempt(const std::function<Json::Value()>& command) {
    Json::Value state = mState, reply;
    size_t pushCount = pushes.size();
    std::map<int, Role> untouched;
    mUntouched = &untouched;
    try {
        reply = command();
    } catch (const Refusal& refused) {
        reply = refusal(refused.message);
    }
    mUntouched = nullptr;
    // A command that returns a refusal is undone just like one that throws it.
    if (reply["result"] == 1) return reply;
    mState = std::move(state);
    pushes.resize(pushCount);
    // Assigned in place, so pointers to these roles still lead to them.
    for (auto& [id, role] : untouched)
        mRoles.at(id) = std::move(role);
    return reply;
}

void World::passTime() {
    if (mDay != calendar::today()) {
        mDay = calendar::today();
        for (Role* role : roles())
            role->passTime();
        Module::all().onWorldsNewDay(*this);
    }
    // Moved on even while rests is set, so that timers don't catch up afterwards.
    int64_t last = std::exchange(mLastTick, calendar::now());
    if (rests) return;
    // A timer runs when a multiple of its seconds has been crossed: with 300, it does from 899 to
    // 905 (2 becomes 3), but not from 905 to 1190. Several multiples crossed at once still give
    // one run.
    for (const auto& [seconds, timer] : Module::all().timers())
        if (mLastTick / seconds > last / seconds) timer(*this);
}
