#pragma once
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/net/GuardedLog.h"
#include "servers/gameserver/Presence.h"
#include "servers/gameserver/Settings.h"
#include "servers/gameserver/catalogue/Catalogue.h"
#include "servers/gameserver/outside/Outside.h"
#include "servers/gameserver/storage/Store.h"

struct Context;

struct SignedAnswer {
    std::string body, signature;
};

// Answers the game's requests, however they get here. Can be called from many threads, and blocks none of them: a request goes to an
// outside host first, if it has a question for one, then to the store, and from there to its reply.
class GameServer {
public:
    GameServer(const std::filesystem::path& dataFolder, const std::filesystem::path& contentFolder,
               const std::string& translationsStamp = "");

    // `signature` came with the request. A wrong one gets no answer: the answer's signature covers it, so strangers could have anything
    // signed. `reply` is called once, immediately or later, on any thread.
    using Reply = std::function<void(std::optional<SignedAnswer>)>;
    void Answer(std::string_view path, std::string_view signature, std::string_view body, Reply reply, std::string_view sender = "");
    std::optional<SignedAnswer> Answer(std::string_view path, std::string_view signature, std::string_view body,
                                       std::string_view sender = "");  // blocks

    // Runs work that may change the database, and gives it everything else that the server knows. `whose` identifies the client, so that
    // many requests of one player don't hold up the others. `done` is as in Store::ReadOrChange.
    void ReadOrChange(std::function<void(const Context&)> work, Store::Done done, std::string_view whose, std::string_view sender = "");

    const Settings& TheSettings() const { return settings; }
    // Call these two before the first request.
    void ListenAt(const std::string& address) { settings.address = address; }
    void PublicAddressIfNone(const std::string& address);  // for links to this server

    // The settings may name players that this database has never had. A newcomer who got such a number would be a moderator, or locked out.
    void NumberNewcomersAboveNamed();
    int PlayerCount() const { return presence.Count(clock()); }
    std::function<double()> clock;  // Unix seconds
    GuardedLog log;                 // refusals, and what games report

private:
    struct Call;
    void AskOutside(const std::shared_ptr<Call>& call);
    std::string WhoseTurn(const Call& call);
    void CarryOut(const std::shared_ptr<Call>& call);
    void Finish(Call& call, std::exception_ptr error);

    Settings settings;
    Catalogue catalogue;
    Json options;
    Presence presence;
    Store store;
    Outside outside;
    AddressShares shares;
};
