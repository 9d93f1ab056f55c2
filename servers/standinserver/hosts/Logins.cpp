// Logins to the social networks. Users have no passwords here: everybody who asks is let in.
#include <set>

#include "servers/standinserver/StandInServer.h"
#include "servers/standinserver/hosts/Hosts.h"

using Server = StandInServer;

static std::string NetworkOf(const HttpRequest& request) {
    static const std::set<std::string> networks = {"facebook", "vkontakte", "odnoklassniki", "mailru"};
    std::string network = Server::Required(request, "network");
    if (!networks.contains(network)) throw Server::Refusal(400, "there is no such network");
    return network;
}

std::string ProofOfLogin(const Server& server, const std::string& network, const std::string& userId) {
    return server.notary.Seal({"login", network, userId});
}

bool IsProofOfLogin(const Server& server, const std::string& network, const std::string& userId, const std::string& proof) {
    return server.notary.IsSealed({"login", network, userId}, proof);
}

void AddLogins(Server& server) {
    server.On("POST", "/login", [&server](const HttpRequest& request) {
        const std::string network = NetworkOf(request), user = Server::Required(request, "user");
        server.NoteReceived(network, "login", {{"user", user}});
        return Server::Reply({{"id", user}, {"token", ProofOfLogin(server, network, user)}});
    });

    // The field named after the network holds the user's id. Phones prove it with a token, web pages with a signature.
    server.On("POST", "/verify/login", [&server](const HttpRequest& request) {
        const std::string network = NetworkOf(request), user = Server::Required(request, network);
        const auto proves = [&](const char* field) { return IsProofOfLogin(server, network, user, Server::Field(request, field)); };
        const bool isGood = proves("socialToken") || proves("signature");
        server.NoteReceived("verifier", "login", {{"network", network}, {"user", user}, {"confirmed", isGood}});
        if (!isGood) throw Server::Refusal(403, "this login wasn't handed out here");
        return Server::Reply({{"id", user}});
    });
}
