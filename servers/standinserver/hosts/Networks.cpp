// The social networks' APIs. Boris is in the game's group in every network. A user who joins a group stays in it until this server ends.
#include <memory>

#include "servers/standinserver/hosts/Hosts.h"
#include "servers/standinserver/networks/Network.h"

namespace {
using Server = StandInServer;
using Json = Server::Json;
using Call = const Network::Call&;
using User = const Network::User&;

constexpr const char* boris = "102";  // his id in Network::users

template <class Describe>
Json ListOf(const std::vector<Network::User>& users, Describe describe) {
    Json list = Json::array();
    for (User user : users) list.push_back(describe(user));
    return list;
}

Json IdsOf(const std::vector<Network::User>& users) {
    return ListOf(users, [](User user) { return user.id; });
}

std::vector<Network::User> UsersNamed(Call call, const std::string& field) {
    if (call.Field(field).empty()) return {call.user};
    std::vector<Network::User> named;
    for (const std::string& id : call.List(field))
        if (const auto* user = Network::FindUser(id)) named.push_back(*user);
    return named;
}

// Each network is added with its groups, and with its answer to an invalid login.

void AddFacebook(Server& server) {
    Network& network = Network::Add(server, "facebook", {{"9001", "The game", "game", {boris}}},
                                    Server::Reply({{"error", {{"type", "OAuthException"}}}}, 400));
    network.On("me", [](Call call) { return Json{{"first_name", call.user.firstName}, {"last_name", call.user.lastName}}; });
    network.On("me/friends",
               [](Call call) { return Json{{"data", ListOf(call.FriendsWhoPlay(), [](User user) { return Json{{"id", user.id}}; })}}; });
    network.On("me/likes/", [&network](Call call) {
        Json liked = Json::array();
        if (network.IsMember(call.user, call.tail)) liked.push_back({{"id", call.tail}});
        return Json{{"data", liked}};
    });
    network.On("me/permissions", [](Call) {
        Json granted = Json::array();
        for (const char* name : {"public_profile", "email", "user_friends", "user_likes"})
            granted.push_back({{"permission", name}, {"status", "granted"}});
        return Json{{"data", granted}};
    });
}

void AddVkontakte(Server& server) {
    Network& network = Network::Add(server, "vkontakte", {{"9002", "Клуб игроков", "game", {boris}}, {"9004", "Новости игр", "gaming"}},
                                    Server::Reply({{"error", {{"error_code", 5}}}}));
    const auto on = [&network](const char* method, Network::Method answer) {
        network.On(method, [answer](Call call) { return Json{{"response", answer(call)}}; });
    };
    const auto describe = [](Call call, const std::vector<Network::User>& users) {
        return ListOf(users, [&](User user) {
            return Json{{"id", std::stoi(user.id)},   {"uid", std::stoi(user.id)},        {"first_name", user.firstName},
                        {"last_name", user.lastName}, {"photo_50", call.PictureOf(user)}, {"photo", call.PictureOf(user)}};
        });
    };

    on("users.get", [=](Call call) { return describe(call, UsersNamed(call, "user_ids")); });
    for (const char* method : {"friends.getAppUsers", "friends.getOnline"})
        on(method, [](Call call) { return IdsOf(call.FriendsWhoPlay()); });
    on("apps.getFriendsList", [=](Call call) { return Json{{"items", describe(call, call.FriendsToInvite())}}; });
    on("apps.sendRequest", [](Call) { return 1; });
    on("account.getAppPermissions", [](Call) { return 0x7FFFFFFF; });  // all of them

    on("groups.getById", [&network](Call call) {
        Json groups = Json::array();
        for (const std::string& id : call.List("group_ids"))
            if (const auto* group = network.FindGroup(id))
                groups.push_back({{"id", std::stoi(id)},
                                  {"name", group->name},
                                  {"screen_name", group->shortName},
                                  {"is_member", int(network.IsMember(call.user, id))}});
        return groups;
    });
    on("groups.isMember", [&network](Call call) { return int(network.IsMember(call.user, call.Field("group_id"))); });
    on("groups.join", [&network](Call call) {
        auto* group = network.FindGroup(call.Field("group_id"));
        if (group) group->members.insert(call.user.id);
        return group ? 1 : 0;
    });

    on("photos.getWallUploadServer", [&network](Call call) { return Json{{"upload_url", network.UploadAddress(call)}}; });
    network.OnUpload(
        [&server](const std::string& id) { return Json{{"server", 1}, {"photo", id}, {"hash", server.notary.Seal({"photo", id})}}; });
    on("photos.saveWallPhoto", [&server](Call call) {
        if (!server.notary.IsSealed({"photo", call.Field("photo")}, call.Field("hash"))) throw Server::Refusal(400, "no such upload");
        return Json::array({Json{{"id", call.Field("photo")}}});
    });
}

void AddOdnoklassniki(Server& server) {
    Network& network =
        Network::Add(server, "odnoklassniki", {{"9003", "Клуб игроков", "game", {boris}}}, Server::Reply({{"error_code", 102}}, 401));
    network.On("users.hasAppPermission", [](Call) { return true; });
    network.On("users.getInfo", [](Call call) {
        return ListOf(UsersNamed(call, "uids"),
                      [](User user) { return Json{{"uid", user.id}, {"first_name", user.firstName}, {"last_name", user.lastName}}; });
    });
    network.On("friends.get", [](Call call) { return IdsOf(call.FriendsWhoPlay()); });
    network.On("friends.getAppUsers", [](Call call) { return Json{{"uids", IdsOf(call.FriendsWhoPlay())}}; });
    network.On("group.getInfo", [&network](Call call) {
        Json groups = Json::array();
        if (const auto* group = network.FindGroup(call.Field("uids")))
            groups.push_back({{"uid", group->id}, {"name", group->name}, {"shortname", group->shortName}});
        return groups;
    });
    network.On("group.getUserGroupsByIds", [&network](Call call) {
        return ListOf(UsersNamed(call, "uids"), [&](User user) {
            return Json{{"userId", user.id}, {"status", network.IsMember(user, call.Field("group_id")) ? "ACTIVE" : "UNKNOWN"}};
        });
    });
    network.On("sdk.reportPayment", [](Call) { return Json{{"result", true}}; });
    network.On("photosV2.getUploadUrl", [&network](Call call) { return Json{{"upload_url", network.UploadAddress(call)}}; });
    network.OnUpload([](const std::string& id) { return Json{{"photos", {{id, {{"token", id}}}}}}; });
}

// Mail keeps no photos: they stay at the address that the game has given.
void AddMail(Server& server) {
    Network& network = Network::Add(server, "mailru", {}, Server::Reply({{"error", {{"error_code", 102}}}}, 401));
    const auto lastPhoto = std::make_shared<std::map<std::string, std::string>>();  // by user
    network.On("mailru.common.photos.upload", [lastPhoto](Call call) {
        (*lastPhoto)[call.user.id] = call.Field("url");
        return Json{{"pid", "1"}};
    });
    network.On("mailru.common.photos.get", [lastPhoto](Call call) { return Json::array({Json{{"src", (*lastPhoto)[call.user.id]}}}); });
}
}

void AddNetworks(Server& server) {
    AddFacebook(server);
    AddVkontakte(server);
    AddOdnoklassniki(server);
    AddMail(server);
    server.On("GET", "/site/", [](const HttpRequest&) {
        return HttpResponse{200, "text/plain", "This stands in for a page of a social network. Nothing can be done here.\n"};
    });
}
