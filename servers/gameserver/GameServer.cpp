#include "servers/gameserver/GameServer.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "servers/gameserver/Form.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/Signing.h"
#include "servers/gameserver/Text.h"
#include "servers/gameserver/Week.h"
#include "servers/gameserver/requests/Request.h"

static double SystemTime() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

GameServer::GameServer(const std::filesystem::path& dataFolder, const std::filesystem::path& contentFolder,
                       const std::string& translationsStamp)
    : clock(SystemTime),
      settings(Settings::Load(dataFolder)),
      catalogue(Catalogue::Load(contentFolder / "catalogues")),
      options(catalogue.Options()),
      store(dataFolder / "players.db") {
    if (!translationsStamp.empty()) options["ClientLocalization"]["current"] = translationsStamp;
}

std::optional<SignedAnswer> GameServer::Answer(std::string_view path, std::string_view signature, std::string_view body) {
    if (!SameSecret(signature, Digest({settings.signingKey, body}))) return {};

    Json answer;
    try {
        answer = Carry(path, signature, body);
    } catch (const Refusal& refusal) {
        std::fprintf(stderr, "%s refused: %s\n", ForLog(path).c_str(), refusal.what());
        answer = {{"status", 0}, {"error", int(refusal.code)}};
    } catch (const Json::exception&) {  // its text would quote what the player sent
        std::fprintf(stderr, "%s refused: bad JSON\n", ForLog(path).c_str());
        answer = {{"status", 0}, {"error", int(ErrorCode::BadRequest)}};
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        answer = {{"status", 0}, {"error", int(ErrorCode::ServerError)}};
    }
    std::string text = answer.dump();
    std::string answerSignature = Digest({settings.signingKey, signature, text});
    return SignedAnswer{std::move(text), std::move(answerSignature)};
}

// The one request of a game that isn't known yet: it gets its player, a token for this run, and all that doesn't change during it.
Json GameServer::StartRun(const Form& form, Database& database) {
    double now = clock();
    Json answer = {{"status", 1}};
    int player = FindPlayerByDevice(database, form.Shared("device"));
    if (!player) {
        NewPlayer added = AddPlayer(database, catalogue, now);
        player = added.profile.id;
        answer["device"] = added.device;
    }
    answer["version"] = {{"version", "0"}, {"important", 0}};
    answer["time"] = (long long)now;
    answer["location"] = {{"country_code", settings.countryCode}};
    answer["playerId"] = player;
    answer["playerPrivilege"] = 0;
    answer["token"] = StartSession(database, player);
    answer["options"] = options;
    answer["options"]["TournamentAwards"]["endTime"] = EndOfWeek(now);
    return answer;
}

Json GameServer::Carry(std::string_view path, std::string_view signature, std::string_view body) {
    Form form(body);
    Json answer;
    if (path == "/options/load") {
        store.Change([&](Database& database) { answer = StartRun(form, database); });
        return answer;
    }
    const Route* route = FindRoute(path);
    if (!route) throw Refusal(ErrorCode::BadRequest, "an unknown path");

    store.Change([&](Database& database) {
        // 1. Who asks, and how things stand now.
        int player = FindPlayerByToken(database, form.Shared("token"));
        if (!player) throw Refusal(ErrorCode::BadRequest, "an unknown token");
        Request request{form, catalogue, settings, database, signature, clock(), LoadProfile(database, player), route->changed};
        Profile& profile = request.profile;
        profile.CatchUp(request.now, catalogue);

        // 2. What is asked for, unless this very request came before and only its answer got lost.
        std::string mark(signature.substr(0, 32));
        Json more;
        if (!route->once || !std::ranges::count(profile.carriedOut, mark)) {
            more = route->handler(request);
            if (route->once) profile.carriedOut.push_back(mark);
            if (profile.carriedOut.size() > 16) profile.carriedOut.pop_front();
        }
        StoreProfile(database, profile);

        // 3. The new totals.
        answer = {{"status", 1}};
        if (!more.is_null()) answer.update(more);
        if (!request.changed.empty()) {
            Json copy = profile.ForGame(request.now);
            for (auto key : request.changed) answer["profileChanges"][std::string(key)] = std::move(copy[std::string(key)]);
        }
    });
    return answer;
}
