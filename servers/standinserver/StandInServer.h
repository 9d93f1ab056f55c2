#pragma once
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>

#include "servers/http/HttpMessages.h"
#include "servers/standinserver/Notary.h"

// Plays all outside hosts of the game on this machine. Each host is a file in hosts/ that adds its routes. Requests are handled
// one at a time.
class StandInServer {
public:
    using Json = nlohmann::ordered_json;
    using Route = std::function<HttpResponse(const HttpRequest&)>;
    struct Refusal : std::runtime_error {  // thrown by a route
        Refusal(int status, const std::string& why) : runtime_error(why), status(status) {}
        int status;
    };

    StandInServer(std::filesystem::path data, std::filesystem::path content);

    HttpResponse Answer(const HttpRequest& request);

    // Used by the hosts.
    void On(const std::string& method, const std::string& path, Route route);           // a path that ends in "/" covers all below it
    void NoteReceived(const std::string& host, const std::string& what, Json details);  // for GET /received; must not hold secrets
    static HttpResponse Reply(const Json& body, int status = 200);
    static std::string Field(const HttpRequest& request, const std::string& name);     // from the posted form or the query; empty if absent
    static std::string Required(const HttpRequest& request, const std::string& name);  // refuses the request if it is empty

    const std::filesystem::path data, content;  // its own folder, and the edition's packed content, which may be empty
    const Notary notary;

private:
    const Route* Find(const HttpRequest& request) const;
    HttpResponse ListReceived() const;

    std::mutex mutex;
    std::map<std::string, Route> routes;  // by "POST /store/buy"
    std::deque<std::string> received;
};
