// The push service. Devices register and are tagged, and the game's maker creates and deletes messages. None is ever delivered.

#include "servers/standinserver/StandInServer.h"
#include "servers/standinserver/hosts/Hosts.h"

using Server = StandInServer;

void AddPushService(Server& server) {
    server.On("POST", "/push/register", [&server](const HttpRequest& request) {
        const std::string device = Server::Required(request, "hwid");
        server.NoteReceived("push", "register", {{"hwid", device}});
        return Server::Reply({{"token", "push-" + device}});
    });

    for (const std::string operation : {"setTags", "createMessage", "deleteMessage"}) {
        server.On("POST", "/json/1.3/" + operation, [&server, operation](const HttpRequest& request) {
            constexpr int deepest = 6;  // anything deeper is dropped
            const auto isShallow = [](int depth, Server::Json::parse_event_t, Server::Json&) { return depth < deepest; };
            Server::Json details = Server::Json::parse(request.body, isShallow).at("request");
            details.erase("auth");
            server.NoteReceived("push", operation, details);
            return Server::Reply({{"status_code", 200}, {"status_message", "OK"}});
        });
    }
}
