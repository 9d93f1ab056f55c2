#include "servers/standinserver/networks/Network.h"

#include <algorithm>
#include <memory>
#include <sstream>

#include "servers/standinserver/hosts/Hosts.h"

using Server = StandInServer;

const std::vector<Network::User> Network::users = {{"101", "Anna", "Sokolova", true},
                                                   {"102", "Boris", "Orlov", true},
                                                   {"103", "Clara", "Weiss", true},
                                                   {"104", "Dmitri", "Volkov"},
                                                   {"105", "Eva", "Novak"}};

const Network::User* Network::FindUser(const std::string& id) {
    const auto found = std::ranges::find(users, id, &User::id);
    return found == users.end() ? nullptr : &*found;
}

// ---- A call

std::vector<std::string> Network::Call::List(const std::string& name) const {
    std::vector<std::string> list;
    std::istringstream text(Field(name));
    for (std::string one; std::getline(text, one, ',');) list.push_back(one);
    return list;
}

std::string Network::Call::Address(const std::string& path) const {
    return "http://" + std::string(request.Header("host")) + path;
}

static std::vector<Network::User> FriendsOf(const Network::User& user, bool whoPlay) {
    std::vector<Network::User> friends;
    std::ranges::copy_if(Network::users, std::back_inserter(friends),
                         [&](const Network::User& one) { return one.plays == whoPlay && one.id != user.id; });
    return friends;
}

std::vector<Network::User> Network::Call::FriendsWhoPlay() const {
    return FriendsOf(user, true);
}

std::vector<Network::User> Network::Call::FriendsToInvite() const {
    return FriendsOf(user, false);
}

// ---- The network

Network::Network(Server& server, std::string name, std::vector<Group> groups, HttpResponse refusal)
    : server(server), name(std::move(name)), groups(std::move(groups)), refusal(std::move(refusal)) {}

Network& Network::Add(Server& server, std::string name, std::vector<Group> groups, HttpResponse refusal) {
    const auto network = std::make_shared<Network>(server, name, std::move(groups), std::move(refusal));
    server.On("POST", "/" + name + "/method/", [network](const HttpRequest& request) { return network->Answer(request); });
    network->AddDialogs();
    return *network;
}

HttpResponse Network::Answer(const HttpRequest& request) {
    // 1. Find the caller.
    const std::string token = Server::Field(request, "access_token");
    const auto user = std::ranges::find_if(users, [&](const User& one) { return IsProofOfLogin(server, name, one.id, token); });
    if (user == users.end()) return refusal;

    // 2. Find the method.
    const std::string called = request.path.substr(("/" + name + "/method/").size());
    const std::string known = methods.contains(called) ? called : called.substr(0, called.rfind('/') + 1);
    if (!methods.contains(known)) throw Server::Refusal(404, "there is no such method");
    const Call call{request, *user, called.substr(known.size())};

    // 3. Note for GET /received what the game has asked for.
    Json details = {{"user", user->id}};
    for (const char* field : {"text", "picture", "link", "url", "group_id", "user_id", "trx_id", "amount", "currency"})
        if (const std::string value = call.Field(field); !value.empty()) details[field] = value;
    server.NoteReceived(name, called, details);
    return Server::Reply(methods.at(known)(call));
}

// Requests that the stand-ins on the device send to every network alike.
void Network::AddDialogs() {
    On("dialog.post", [this](const Call&) { return Json{{"post_id", std::to_string(++posts)}}; });
    On("dialog.invite", [](const Call& call) {
        Json invited = Json::array();
        for (const User& one : call.FriendsToInvite()) invited.push_back(one.id);
        return Json{{"to", invited}};
    });
    On("page.getFriends", [](const Call& call) {
        Json friends = Json::array();
        for (const User& one : call.FriendsWhoPlay()) friends.push_back({{"uid", one.id}});
        return friends;
    });
    On("users.getCurrentUser", [](const Call& call) {
        const User& user = call.user;
        return Json{{"uid", user.id},
                    {"first_name", user.firstName},
                    {"last_name", user.lastName},
                    {"pic_1", call.PictureOf(user)},
                    {"pic_small", call.PictureOf(user)}};
    });
}

void Network::OnUpload(std::function<Json(const std::string&)> answer) {
    server.On("POST", "/" + name + "/upload", [this, answer](const HttpRequest& request) {
        if (!request.body.starts_with("\xff\xd8\xff")) throw Server::Refusal(400, "that is no JPEG");
        server.NoteReceived(name, "upload", {{"bytes", request.body.size()}});
        return Server::Reply(answer("photo" + std::to_string(++photos)));
    });
}

Network::Group* Network::FindGroup(const std::string& id) {
    const auto found = std::ranges::find(groups, id, &Group::id);
    return found == groups.end() ? nullptr : &*found;
}

bool Network::IsMember(const User& user, const std::string& groupId) {
    const Group* group = FindGroup(groupId);
    return group && group->members.contains(user.id);
}
