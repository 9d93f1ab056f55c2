#include "servers/gameserver/GameServer.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cstdio>
#include <future>

#include "engine/net/Digest.h"
#include "engine/net/JournalMarks.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/Secrets.h"
#include "servers/gameserver/requests/Handlers.h"

// One request on its way through the server.
struct GameServer::Call {
    std::string path, signature, sender;
    Reply reply;
    Form form{""};
    const Route* route = nullptr;  // null for the start of a run
    Json outside = Json::object(), answer;
    std::string whose;  // as for Store::ReadOrChange
    int player = 0;     // 0 until it is known
};

static double SystemTime() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

GameServer::GameServer(const std::filesystem::path& dataFolder, const std::filesystem::path& contentFolder,
                       const std::string& translationsStamp)
    : clock(SystemTime),
      log([](const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); }, "refusals and reports"),
      settings(Settings::Load(dataFolder)),
      catalogue(Catalogue::Load(contentFolder / "catalogues", /*own=*/dataFolder / "catalogues")),
      options(catalogue.Options()),
      // An older server's file counts distances in points of so many metres, and is converted.
      store(dataFolder / "players.db", {.metresInOdometerPoint = catalogue.rules.oldOdometerPoint}),
      outside(settings.services.secondsToAnswer) {
    if (!translationsStamp.empty()) options["ClientLocalization"]["current"] = translationsStamp;
    options["SocialSettings"]["groups"] = settings.services.groups;
    options["SocialSettings"]["vkImages"] = settings.services.vkImages;
    options["PushwooshSettings"].update(settings.services.push);
    options["PhotonSettings"]["region"] = settings.realtimeRegion;
}

void GameServer::PublicAddressIfNone(const std::string& address) {
    if (settings.publicAddress.empty()) settings.publicAddress = address;
}

void GameServer::NumberNewcomersAboveNamed() {
    store.Change([&](Database& database) {
        database.Run(
            "INSERT INTO sqlite_sequence SELECT 'players', 0 WHERE NOT EXISTS (SELECT 1 FROM sqlite_sequence WHERE name = 'players')");
        database.Run("UPDATE sqlite_sequence SET seq = max(seq, ?) WHERE name = 'players'", settings.HighestNamed());
    });
}

void GameServer::ReadOrChange(std::function<void(const Context&)> work, Store::Done done, std::string_view whose, std::string_view sender) {
    const auto withContext = [this, work = std::move(work), sender = std::string(sender)](Database& database) {
        work({catalogue, settings, database, presence, log, shares, sender, clock()});
    };
    store.ReadOrChange(withContext, std::move(done), whose);
}

std::optional<SignedAnswer> GameServer::Answer(std::string_view path, std::string_view signature, std::string_view body,
                                               std::string_view sender) {
    auto answer = std::make_shared<std::promise<std::optional<SignedAnswer>>>();
    auto answered = answer->get_future();
    Answer(path, signature, body, [answer](std::optional<SignedAnswer> given) { answer->set_value(std::move(given)); }, sender);
    return answered.get();
}

void GameServer::Answer(std::string_view path, std::string_view signature, std::string_view body, Reply reply, std::string_view sender) {
    if (!SameSecret(signature, Digest({settings.signingKey, body}))) return reply({});
    auto call = std::make_shared<Call>(std::string(path), std::string(signature), std::string(sender), std::move(reply));
    try {
        call->form = Form(body);
        call->route = FindRoute(path);
        if (!call->route && path != "/options/load") throw Refusal("an unknown path");
        call->whose = WhoseTurn(*call);
        AskOutside(call);
    } catch (...) {
        Finish(*call, std::current_exception());
    }
}

void GameServer::AskOutside(const std::shared_ptr<Call>& call) {
    Asker asker = call->route ? call->route->asker : AskAboutLogin;
    std::optional<Question> question = asker ? asker(call->form, settings) : std::nullopt;
    if (!question) return CarryOut(call);

    // AskingPlayer refuses strangers, so that no other host is bothered on their behalf.
    if (call->route) store.Read([&](Database& database) { call->player = AskingPlayer(database, call->form); });
    const auto answered = [this, call](Json answer) {
        call->outside = std::move(answer);
        CarryOut(call);
    };
    outside.Ask(std::move(*question), clock(), answered, /*whose=*/{call->sender, call->player ? std::to_string(call->player) : ""});
}

static long long NumberInRun(const Form& form) {
    const std::string_view text = form.IfGiven("requestNum");
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::max(number, 0);
}

// Warns of a total that has changed and that the answer doesn't hold: the player would go on seeing the old one.
static void CheckTotal(const Request& request, std::string_view key, Amount before, Amount now) {
    if (now == before || std::ranges::count(request.changed, key)) return;
    request.log.Tell("routes",
                     std::string(warningMark) + "Routes.cpp lacks the key " + std::string(key) + " for " + std::string(request.path),
                     request.now);
}

static Json Follow(const Route& route, Request& request) {
    if (route.NeedsTerms() && !HasAcceptedTerms(request)) throw Refusal(Http::Error::PlayerEulaNotAccepted, "the terms aren't accepted");
    request.changed.insert(request.changed.end(), route.changed.begin(), route.changed.end());

    // 1. Carry out the request, unless this very one came before. Then its answer got lost, or somebody has recorded and replayed it.
    Json answer = {{"status", 1}};
    const std::string_view token = request.form.IfGiven("token");
    const long long number = NumberInRun(request.form);
    if (!route.once || !WasCarriedOut(request.database, token, number)) {
        const Amount silver = request.profile.silver, gold = request.profile.gold;
        if (Json more = route.handler(request); !more.is_null()) answer.update(more);
        if (route.once) {
            NoteCarriedOut(request.database, request.profile.id, token, number);
            CheckTotal(request, "Silver", silver, request.profile.silver);
            CheckTotal(request, "Gold", gold, request.profile.gold);
        }
    }

    // 2. Add the new totals.
    if (request.changed.empty()) return answer;
    Json copy = ProfileForGame(request);
    for (auto key : request.changed) answer["profileChanges"][std::string(key)] = copy.at(std::string(key));
    return answer;
}

// Who is asking, for taking turns in the store. All strangers at one address take turns as one, because somebody could pretend to be any
// number of them.
std::string GameServer::WhoseTurn(const Call& call) {
    if (call.route) return std::string(call.form.IfGiven("token"));
    const std::string_view device = call.form.IfGiven("device");
    bool isKnown = false;
    store.Read([&](Database& database) { isKnown = FindPlayerByDevice(database, device); });
    return isKnown ? std::string(device) : "a newcomer at " + call.sender;
}

void GameServer::CarryOut(const std::shared_ptr<Call>& call) {
    auto work = [this, call](const Context& context) {
        Request request{context, call->form, call->path, call->signature, call->outside};
        if (call->route) {
            call->player = AskingPlayer(context.database, call->form);
            AsPlayer(request, call->player, [&] { call->answer = Follow(*call->route, request); });
            presence.NoteRun(call->form.IfGiven("token"), DayOf(context.now));
        } else {
            call->answer = StartRun(request, options);
        }
    };
    ReadOrChange(work, [this, call](std::exception_ptr error) { Finish(*call, error); }, call->whose, call->sender);
}

void GameServer::Finish(Call& call, std::exception_ptr error) {
    auto refuse = [&](Http::Error code, const char* reason, const char* mark = "") {
        const std::string who = call.player ? "player " + std::to_string(call.player) : "a stranger";
        // A failure of the server has a line of its own, even if the player was refused for another reason a moment ago.
        log.Tell(mark + who, mark + who + " is refused: " + reason + ": " + call.path, clock());
        call.answer = {{"status", 0}, {"error", int(code)}};
        if (settings.banned.contains(call.player)) call.answer["banned"] = true;  // a running game quits; one that is starting says why
    };
    try {
        if (error) std::rethrow_exception(error);
    } catch (const Refusal& refusal) {
        refuse(refusal.code, refusal.what());
    } catch (const Json::exception&) {  // its text would quote what the player sent
        refuse(Http::Error::InternalInvalidParameters, "bad JSON");
    } catch (const std::exception& failure) {
        refuse(Http::Error::InternalServerError, failure.what(), errorMark);
    }
    std::string text = call.answer.dump(-1, ' ', false, Json::error_handler_t::replace);
    std::string signature = Digest({settings.signingKey, call.signature, text});
    call.reply(SignedAnswer{std::move(text), std::move(signature)});
}
