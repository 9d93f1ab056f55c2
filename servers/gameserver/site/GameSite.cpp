#include "servers/gameserver/site/GameSite.h"

#include <cmath>

#include "engine/base/UrlCode.h"
#include "engine/net/SteadySeconds.h"
#include "servers/gameserver/Files.h"
#include "servers/gameserver/site/Pages.h"

GameSite::GameSite(GameServer& game, const Translations& translations, int port)
    : game(game),
      translations(translations),
      http({.address = game.TheSettings().address, .port = port},
           [this](HttpRequest request, HttpReply reply) { Serve(std::move(request), std::move(reply)); }) {
    address = "http://" + game.TheSettings().address + ":" + std::to_string(Port());
    game.PublicAddressIfNone(address);
    open = true;
    open.notify_all();
}

void GameSite::Serve(HttpRequest request, HttpReply reply) {
    open.wait(false);  // a game that waited for the port may be here before the constructor has finished
    reply = [this, began = SteadySeconds(), reply = std::move(reply)](HttpResponse response) {
        const double took = SteadySeconds() - began;
        answered++;
        for (double longest = slowest; took > longest && !slowest.compare_exchange_weak(longest, took);) {
        }
        reply(std::move(response));
    };
    if (request.path.starts_with("/public/")) return ServePage(game, std::move(request), std::move(reply));
    if (request.method != "POST") return reply(ServePlain(request.path));

    const auto take = [reply](std::optional<SignedAnswer> answer) {
        if (!answer) return reply({403});  // the request's signature is wrong
        reply({200, "application/json", std::move(answer->body), {{"X-SIGNATURE", std::move(answer->signature)}}});
    };
    game.Answer(request.path, request.Header("x-signature"), request.body, take, request.sender);
}

std::string GameSite::Report() {
    return std::to_string(game.PlayerCount()) + " players, " + std::to_string(answered.exchange(0)) +
           " requests; the slowest answer took " + std::to_string(std::lround(slowest.exchange(0) * 1000)) + " ms";
}

HttpResponse GameSite::ServePlain(std::string_view path) const {
    const Settings& settings = game.TheSettings();
    if (path == "/options/photon") return {200, "application/json", Json{{"region", settings.realtimeRegion}}.dump()};

    // Settings for friends' games in the same network, if ./play has written them.
    if (const auto file = settings.dataFolder / "friends.json"; path == "/friends.json" && exists(file))
        return {200, "application/json", ReadFile(file)};

    // /translations/STAMP/client.LANGUAGE.json, with two letters for the language. Any stamp gets the current texts.
    if (std::string_view file = path.substr(path.rfind('/') + 1); path.starts_with("/translations/") && file.size() == 14) {
        const std::string* texts = translations.Find(std::string(file.substr(7, 2)));
        if (texts && file.starts_with("client.") && file.ends_with(".json")) return {200, "application/json", *texts};
    }

    // /billing/NETWORK/avatar/ID: the answer is the picture's address there.
    for (auto [network, picture] : settings.services.avatars) {
        std::string start = "/billing/" + network + "/avatar/";
        size_t place = picture.find("{uid}");
        if (!path.starts_with(start) || place == std::string::npos) continue;
        std::string_view uid = path.substr(start.size());
        if (uid.empty() || uid.size() > 100 || uid.starts_with('.')) break;  // ".." would lead elsewhere
        return {200, "text/plain", picture.replace(place, 5, UrlEncoded(uid))};
    }
    return {404};
}
