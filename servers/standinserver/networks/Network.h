#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "servers/standinserver/StandInServer.h"

// A social network. All of them have the same few users, who are all friends, but each has its own style of API: POST /NETWORK/method/NAME,
// with the user's access_token among the fields.
class Network {
public:
    using Json = StandInServer::Json;

    struct User {
        std::string id, firstName, lastName;
        bool plays = false;
    };
    struct Group {
        std::string id, name, shortName;
        std::set<std::string> members;
    };
    struct Call {
        const HttpRequest& request;
        const User& user;
        std::string tail;  // the rest of the path, if the method's name ends in "/"

        std::string Field(const std::string& name) const { return StandInServer::Field(request, name); }
        std::vector<std::string> List(const std::string& name) const;  // a comma-separated field
        std::string Address(const std::string& path) const;            // on this server
        std::string PictureOf(const User& shown) const { return Address("/pictures/" + shown.id + ".png"); }
        std::vector<User> FriendsWhoPlay() const;
        std::vector<User> FriendsToInvite() const;  // the friends who don't play yet
    };
    using Method = std::function<Json(const Call&)>;

    static const std::vector<User> users;
    static const User* FindUser(const std::string& id);

    // It lives as long as the server. `refusal` is its answer to a token that it didn't issue.
    static Network& Add(StandInServer& server, std::string name, std::vector<Group> groups, HttpResponse refusal);

    void On(const std::string& method, Method answer) { methods[method] = std::move(answer); }
    void OnUpload(std::function<Json(const std::string& photoId)> answer);  // POST /NETWORK/upload takes a JPEG
    std::string UploadAddress(const Call& call) const { return call.Address("/" + name + "/upload"); }
    Group* FindGroup(const std::string& id);
    bool IsMember(const User& user, const std::string& groupId);

    Network(StandInServer& server, std::string name, std::vector<Group> groups, HttpResponse refusal);

private:
    HttpResponse Answer(const HttpRequest& request);
    void AddDialogs();

    StandInServer& server;
    const std::string name;
    std::vector<Group> groups;
    const HttpResponse refusal;
    std::map<std::string, Method> methods;
    int posts = 0, photos = 0;
};
