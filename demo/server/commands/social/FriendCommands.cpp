// Friends: requests, the daily gifts of stamina, and what residents do about both.
//
// A role's state("friends") holds "list" and "requests" (role ids) and "gifts" (of those whose gift waits);
// today("friends") holds "given" (ids) and "taken" (stamina).

#include "social/friends/FriendCommand.h"
#include "world/Module.h"

namespace {

// Unsigned, like the sizes of the JSON lists that they are compared with.
constexpr unsigned kMostFriends = 30, kMostRequests = 20, kRecommended = 6, kMostFound = 20;
constexpr int kGift = 2, kMostStaminaADay = 20;
constexpr unsigned kSeasonedFriends = 6, kFewRequests = 3;

// Gives a reference into the role's state, so changes made through it are kept. Before the first
// entry the list is null, which counts as empty and becomes an array on append(); the same goes
// for the three lists below.
Json::Value& friendsOf(Role& role) {
    return role.state("friends")["list"];
}
Json::Value& requestsTo(Role& role) {
    return role.state("friends")["requests"];
}
Json::Value& giftsFor(Role& role) {
    return role.state("friends")["gifts"];
}
Json::Value& givenBy(Role& role) {
    return role.today("friends")["given"];
}
int takenBy(Role& role) {
    return role.today("friends")["taken"].asInt();
}

// A copy, so that a caller can go through the ids while befriend() or drop() changes the list
// itself.
std::vector<int> idsIn(const Json::Value& list) {
    std::vector<int> ids;
    for (const Json::Value& id : list)
        ids.push_back(id.asInt());
    return ids;
}

bool holds(const Json::Value& list, int id) {
    return std::ranges::any_of(list, [id](const Json::Value& entry) { return entry.asInt() == id; });
}

/// False when it wasn't there.
bool drop(Json::Value& list, int id) {
    for (Json::ArrayIndex i = 0; i < list.size(); ++i)
        if (list[i].asInt() == id) return list.removeIndex(i, nullptr);
    return false;
}

bool isFull(Role& role) {
    return friendsOf(role).size() >= kMostFriends;
}

Json::Value card(const Role& role) {
    Json::Value card;
    card["id"] = role.id();
    card["resId"] = role.protagonist()["templateId"];
    card["nickname"] = role.name();
    card["totalAtk"] = role.battlePower();
    card["level"] = role.level();
    return card;
}

Json::Value listOf(const char* key, const std::vector<Role*>& roles) {
    Json::Value data;
    data[key] = Json::arrayValue;
    for (const Role* role : roles)
        data[key].append(card(*role));
    return success(data);
}

void tell(const Role& role, FriendNews news) {
    Json::Value data;
    data["flg"] = news;
    role.push(kFriendNews, data);
}

// Enters each in the other's list and clears the requests in both directions, as the two may have
// asked each other. It doesn't test whether there is room: callers must do so first.
void link(Role& one, Role& other) {
    for (auto [role, id] : {std::pair(&one, other.id()), std::pair(&other, one.id())}) {
        friendsOf(*role).append(id);
        drop(requestsTo(*role), id);
    }
}

// surround() calls link() directly, so the friends that it makes count as no deed.
void befriend(Role& one, Role& other) {
    link(one, other);
    one.did(Deed::MadeFriend);
    other.did(Deed::MadeFriend);
}

/// Those of the roles with whom he has nothing to do yet, the nearest in level first.
std::vector<Role*> strangers(Role& role, std::vector<Role*> roles) {
    // The vector is a copy, so erasing leaves the caller's list alone. A request in either
    // direction rules a role out.
    std::erase_if(roles, [&](Role* other) {
        return other == &role || holds(friendsOf(role), other->id()) ||
               holds(requestsTo(role), other->id()) || holds(requestsTo(*other), role.id());
    });
    // For a role of level 20, others of 25, 18 and 21 come out as 21, 18, 25; equal distances keep
    // their order.
    std::ranges::stable_sort(roles, {}, [&](Role* other) { return std::abs(other->level() - role.level()); });
    return roles;
}

// --- Lists

Json::Value listFriends(Request& request) {
    Role& role = request.role;
    Json::Value data;
    data["maxFriends"] = kMostFriends;
    data["giftPower"] = takenBy(role);
    data["maxPower"] = kMostStaminaADay;
    data["friendlist"] = Json::arrayValue;
    // "sendTyp" is 1 while he can still give to this friend today, and "getTyp" is 1 while that
    // friend's gift waits for him.
    for (int id : idsIn(friendsOf(role))) {
        const Role& other = request.world.role(id);
        Json::Value& entry = data["friendlist"].append(card(other));
        entry["sendTyp"] = holds(givenBy(role), id) ? 0 : 1;
        entry["getTyp"] = holds(giftsFor(role), id) ? 1 : 0;
        entry["online"] = other.isResident() || request.world.isOnline(other) ? 1 : 0;
    }
    return success(data);
}

Json::Value recommend(Request& request) {
    std::vector<Role*> roles = strangers(request.role, request.world.roles());
    // Takes the 18 nearest in level first, then drops some by chance until 6 are left, so the
    // choice varies but stays near. Erasing keeps the order, and with 6 or fewer no dice are
    // rolled.
    roles.resize(std::min<size_t>(roles.size(), 3 * kRecommended));
    while (roles.size() > kRecommended)
        roles.erase(roles.begin() + dice::roll(0, static_cast<int>(roles.size()) - 1));
    return listOf("friendlist", roles);
}

Json::Value search(Request& request) {
    const std::string key = request.text("key");
    require(!key.empty(), "请输入好友名字");
    std::vector<Role*> roles = request.world.roles();
    std::erase_if(roles, [&](const Role* role) {
        return role == &request.role || role->name().find(key) == std::string::npos;
    });
    // The shortest names come first, so an exact match leads: "fox" before "foxglove". Sorting
    // must come before the cut, which could otherwise drop that match.
    std::ranges::stable_sort(roles, {}, [](const Role* role) { return role->name().size(); });
    roles.resize(std::min<size_t>(roles.size(), kMostFound));
    return listOf("friendlist", roles);
}

Json::Value listRequests(Request& request) {
    std::vector<Role*> roles;
    for (int id : idsIn(requestsTo(request.role)))
        roles.push_back(&request.world.role(id));
    return listOf("applylist", roles);
}

// --- Making and losing friends

Json::Value ask(Request& request) {
    // Room on both sides is tested now and again when the request is answered, as either list may
    // fill up in between.
    Role &role = request.role, &other = request.world.role(request.number("friendId"));
    require(&other != &role, "不能添加自己为好友");
    require(!holds(friendsOf(role), other.id()), "对方已经是您的好友");
    require(!isFull(role), "您的好友数量已达上限");
    require(!isFull(other), "对方的好友数量已达上限");
    require(!holds(requestsTo(other), role.id()), "已经申请过了，请等待对方回应");
    require(requestsTo(other).size() < kMostRequests, "对方的好友申请已满");
    requestsTo(other).append(role.id());
    tell(other, kNewsOfRequest);
    return success();
}

Json::Value answer(Request& request) {
    Role &role = request.role, &other = request.world.role(request.number("friendId"));
    // Dropping the request is also the test that it was still there, so declining needs nothing
    // more.
    require(drop(requestsTo(role), other.id()), "该好友申请已失效");
    if (request.number("fResult") != kFriendAgreed) return success();
    require(!isFull(role), "您的好友数量已达上限");
    require(!isFull(other), "对方的好友数量已达上限");
    befriend(role, other);
    return success();
}

Json::Value answerAll(Request& request) {
    Role& role = request.role;
    // Copied, because befriend() takes ids out of the list. With 28 friends and 5 requests from
    // roles that have room, the first 2 become friends and 3 requests stay; the size test below
    // refuses only when nobody could be added.
    const std::vector<int> ids = idsIn(requestsTo(role));
    require(!ids.empty(), "暂时没有好友请求");
    if (request.number("type") == kAllFriendsAgreed) {
        for (int id : ids)
            if (Role& other = request.world.role(id); !isFull(role) && !isFull(other)) befriend(role, other);
        require(requestsTo(role).size() < ids.size(), "好友数量已达上限");
    } else {
        requestsTo(role).clear();
    }
    return listRequests(request);
}

Json::Value deleteFriend(Request& request) {
    Role &role = request.role, &other = request.world.role(request.number("friendId"));
    require(drop(friendsOf(role), other.id()), "对方不是您的好友");
    // The friendship and any waiting gifts go on both sides. What was given today stays noted, so
    // becoming friends again doesn't allow a second gift that day.
    drop(friendsOf(other), role.id());
    drop(giftsFor(role), other.id());
    drop(giftsFor(other), role.id());
    return success();
}

// --- Gifts

/// False when he has had today's. Gifts from one friend don't pile up.
bool give(Role& role, Role& other) {
    if (holds(givenBy(role), other.id())) return false;
    givenBy(role).append(other.id());
    // If an older gift from him is still waiting, the new one adds nothing to take, though it
    // counts as given.
    if (!holds(giftsFor(other), role.id())) giftsFor(other).append(role.id());
    tell(other, kNewsOfGift);
    role.did(Deed::SentFriendGift);
    return true;
}

Json::Value giveOne(Request& request) {
    const int id = request.number("friendId");
    require(holds(friendsOf(request.role), id), "对方不是您的好友");
    require(give(request.role, request.world.role(id)), "一天只能赠送一次体力");
    return success();
}

Json::Value giveAll(Request& request) {
    int given = 0;
    for (int id : idsIn(friendsOf(request.role)))
        given += give(request.role, request.world.role(id));
    require(given > 0, "没有体力可以赠送");
    return success();
}

/// As many of these friends' gifts as the day allows.
Json::Value take(Request& request, const std::vector<int>& givers) {
    Role& role = request.role;
    require(takenBy(role) < kMostStaminaADay, "今日领取的体力已达上限");
    Json::Value data;
    for (int id : givers) {
        // The limit is tested before drop(), so a gift beyond it stays in the list. With 16 taken
        // and five gifts waiting, two bring him to 20 and three stay.
        if (takenBy(role) >= kMostStaminaADay || !drop(giftsFor(role), id)) continue;
        role.today("friends")["taken"] = takenBy(role) + kGift;
        request.ledger.gain(kStamina, kGift);
        data["giverId"].append(id);
    }
    // "giverId" appears with the first gift taken, so its absence means that there was none.
    require(data.isMember("giverId"), "没有体力可以领取");
    data["giftPower"] = takenBy(role);
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

// --- Residents

void answerPlayers(World& world) {
    // Residents accept the requests for which both sides have room; the others stay for the next
    // round. A gift is answered with one, unless the resident has already given to that role
    // today, and then the list is emptied without any stamina being taken.
    for (Role* resident : world.residents()) {
        for (int id : idsIn(requestsTo(*resident)))
            if (Role& player = world.role(id); !isFull(player) && !isFull(*resident))
                befriend(*resident, player);
        for (int id : idsIn(giftsFor(*resident)))
            give(*resident, world.role(id));
        giftsFor(*resident).clear();
    }
}

void askPlayers(World& world) {
    for (Role* player : world.online()) {
        // strangers() leaves out the residents who have asked already, so the next round brings
        // another one, again the nearest in level. With three open requests or a full list of
        // friends the player is passed over.
        const std::vector<Role*> willing = strangers(*player, world.residents());
        if (willing.empty() || isFull(*player) || requestsTo(*player).size() >= kFewRequests) continue;
        requestsTo(*player).append(willing.front()->id());
        tell(*player, kNewsOfRequest);
    }
}

/// Every other resident among the friends has left a gift.
void surround(Role& role, const std::vector<Role*>& among, unsigned friends, unsigned requests) {
    // The nearest strangers become friends until the role has as many as `friends` says, and those
    // after them only send requests, as does one whose own list is full. strangers() has finished
    // its list beforehand, so link() doesn't disturb the loop.
    for (Role* other : strangers(role, among)) {
        if (friendsOf(role).size() < friends && !isFull(*other)) {
            link(role, *other);
            // The size after linking is odd for the 1st, 3rd and 5th friend, so six new friends
            // who are residents leave three gifts.
            if (other->isResident() && friendsOf(role).size() % 2 == 1) giftsFor(role).append(other->id());
        } else if (requestsTo(role).size() < requests) {
            requestsTo(role).append(other->id());
        }
    }
}

const Module kFriends([](Module& module) {
    module.command(kFriendList, listFriends);
    module.command(kFriendRecommend, recommend);
    module.command(kFriendSearch, search);
    module.command(kFriendRequests, listRequests);
    module.command(kFriendAsk, ask);
    module.command(kFriendAnswer, answer);
    module.command(kFriendAnswerAll, answerAll);
    module.command(kFriendDelete, deleteFriend);
    module.command(kFriendGive, giveOne);
    module.command(kFriendGiveAll, giveAll);
    // Taking one gift is taking all with a list of one id; if no gift from that id waits, take()
    // refuses.
    module.command(kFriendTake, [](Request& request) { return take(request, {request.number("friendId")}); });
    module.command(kFriendTakeAll,
                   [](Request& request) { return take(request, idsIn(giftsFor(request.role))); });
    module.every(15, answerPlayers);
    module.every(300, askPlayers);
    module.onSeasoned +=
        [](Role& role) { surround(role, role.world().residents(), kSeasonedFriends, kFewRequests); };
    // Only players are used here: up to 28 friends, which leaves two places free, and then up to
    // 20 requests.
    module.onCrowded += [](Role& role) {
        std::vector<Role*> players = role.world().roles();
        std::erase_if(players, [](const Role* other) { return other->isResident(); });
        surround(role, players, kMostFriends - 2, kMostRequests);
    };
});

}  // namespace
