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

// Answers the game's requests, whatever carries them here. May be called from many threads, and makes none of them wait:
// a request goes from the outside host that it has a question for, if any, to the store, and from there to its reply.
class GameServer {
public:
    GameServer(const std::filesystem::path& dataFolder, const std::filesystem::path& contentFolder,
               const std::string& translationsStamp = "");

    // `signature` is the one that came with the request. A wrong one gets no answer: the answer's signature covers it, so strangers could
    // have signed whatever they like. `reply` is called once, at once or later, on any thread.
    using Reply = std::function<void(std::optional<SignedAnswer>)>;
    void Answer(std::string_view path, std::string_view signature, std::string_view body, Reply reply, std::string_view sender = "");
    std::optional<SignedAnswer> Answer(std::string_view path, std::string_view signature, std::string_view body,
                                       std::string_view sender = "");  // waits

    // Does work in the database that may change something, with all else that the server knows at hand. `whose` names who asks: many
    // requests of one player don't hold up the others. `done` as in Store::ReadOrChange.
    void ReadOrChange(std::function<void(const Context&)> work, Store::Done done, std::string_view whose, std::string_view sender = "");

    const Settings& TheSettings() const { return settings; }
    // Both before the first request.
    void ListenAt(const std::string& address) { settings.address = address; }
    void PublicAddressIfNone(const std::string& address);  // for links to this server

    // The settings may name players whom this database has never had. A newcomer who got such a number would be a moderator, or locked out.
    void NumberNewcomersAboveNamed();
    int PlayerCount() const { return presence.Count(clock()); }
    std::function<double()> clock;  // Unix seconds
    GuardedLog log;                 // of refusals and of what games report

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
