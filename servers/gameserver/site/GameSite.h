#pragma once
#include <atomic>

#include "servers/gameserver/GameServer.h"
#include "servers/gameserver/Translations.h"
#include "servers/http/HttpServer.h"

// Puts the game server on HTTP, from construction on. Besides the game's signed requests, it answers plain ones: for the region of the
// battles, for translations, for the addresses of players' pictures, and for web pages.
class GameSite {
public:
    GameSite(GameServer& game, const Translations& translations, int port);  // 0 takes any free port

    int Port() const { return http.Port(); }
    const std::string& Address() const { return address; }
    std::string Report();  // for people: the load since the last report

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
