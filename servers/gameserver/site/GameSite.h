#pragma once
#include "servers/gameserver/GameServer.h"
#include "servers/gameserver/Translations.h"
#include "servers/http/HttpServer.h"

// The game server on HTTP, from its construction on. Beside the game's signed requests it answers plain ones: where the region's
// battles are, translations, where a player's picture is, and the pages for browsers.
class GameSite {
public:
    GameSite(GameServer& game, const Translations& translations, int port);  // 0 for any free port

    int Port() const { return http.Port(); }
    const std::string& Address() const { return address; }
    std::string Report();  // for people: how it has fared since the last one

private:
    void Serve(HttpRequest request, HttpReply reply);
    HttpResponse ServePlain(std::string_view path) const;

    GameServer& game;
    const Translations& translations;
    std::string address;
    std::atomic<bool> open = false;
    std::atomic<int> answered = 0;
    std::atomic<double> slowest = 0;  // seconds
    HttpServer http;
};
