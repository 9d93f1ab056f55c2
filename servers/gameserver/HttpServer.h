#pragma once
#include <httplib.h>

#include "servers/gameserver/GameServer.h"
#include "servers/gameserver/Translations.h"

// Carries requests and answers over HTTP. Beside the game's signed requests it answers two plain ones: where the region's
// battles are, and translations.
class HttpServer {
public:
    HttpServer(GameServer& game, const Translations& translations);

    int Bind(const std::string& address, int port);  // 0 for any free port; gives the port
    void Run();                                      // until Stop
    bool Runs() const { return http.is_running(); }
    void Stop() { http.stop(); }

private:
    // The library lets five connections queue up; more players than that may come in the same moment.
    struct Listener : httplib::Server {
        void QueueMore() { ::listen(svr_sock_, SOMAXCONN); }
    };
    Listener http;
};
