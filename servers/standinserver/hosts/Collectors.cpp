// The hosts that only listen: analytics, attribution, ads and the game service.
#include "servers/standinserver/StandInServer.h"
#include "servers/standinserver/hosts/Hosts.h"

using Server = StandInServer;

void AddCollectors(Server& server) {
    // [{"host": "ads", "what": "video", "details": {"result": "Finished"}}, ...]
    server.On("POST", "/collect", [&server](const HttpRequest& request) {
        constexpr int deepest = 4;  // list, entry, details, value; anything deeper is dropped
        const auto isShallow = [](int depth, Server::Json::parse_event_t, Server::Json&) { return depth < deepest; };
        for (const Server::Json& entry : Server::Json::parse(request.body, isShallow))
            server.NoteReceived(entry.at("host"), entry.at("what"), entry.value("details", Server::Json::object()));
        return Server::Reply(Server::Json::object());
    });

    // There are no campaigns, so every installation counts as organic.
    server.On("POST", "/attribution/conversion", [](const HttpRequest& request) {
        Server::Required(request, "key");
        return Server::Reply({{"af_status", "Organic"}, {"af_message", "organic install"}});
    });
}
