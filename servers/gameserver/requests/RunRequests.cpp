#include <sstream>

#include "engine/net/RoomProtocol.h"
#include "rules/GameVersion.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/community/Countries.h"
#include "servers/gameserver/requests/Handlers.h"

// "1.10" comes after "1.9", and "1.0" is the same as "1". An invalid version comes before all others.
static std::vector<int> NumbersOf(std::string_view version) {
    std::vector<int> numbers;
    std::istringstream text{std::string(version)};
    for (int number; text >> number; text.ignore()) numbers.push_back(number);
    while (!numbers.empty() && numbers.back() == 0) numbers.pop_back();
    return numbers;
}

static Json OptionsFor(const Request& request, Json options) {
    options["TournamentAwards"]["endTime"] = EndOfWeek(request.now);
    options["DiscountOfferItems"] = request.catalogue.SalesForGame(request.now);
    if (request.profile.services.adFreeUntil > request.now)
        for (auto* network : adNetworks)
            for (auto* place : adPlaces) options["AdsServices"][network][place] = false;

    // Games before 2.3 know "Regeneration" only in points. A share of the armour would do nothing there, so they get 15 points a second, as
    // before 2.3.
    if (NumbersOf(request.form.IfGiven("version")) < std::vector{2, 3})
        for (Json& consumable : options["TanksData"]["consumables"])
            for (Json& effect : consumable["effects"])
                if (effect["parameter"] == "Regeneration" && effect["modifier"] == "Product")
                    effect.update({{"modifier", "Fixed"}, {"value", 15}});
    return options;
}

// Players whose game is older than this server's only meet others with the same version, and are offered the newer one; version "0" offers
// none. If the room server refuses their game, they must update: in battle they would only read that the connection was lost. A game that
// doesn't name its version must update only if the host has set an `oldestVersion`.
static Json UpdateFor(const Request& request) {
    const Settings& settings = request.settings;
    const auto own = NumbersOf(request.form.IfGiven("version"));
    const bool isRefused = !own.empty() && own < NumbersOf(RoomLimits::oldestGame);
    return {{"version", own < NumbersOf(gameVersion) ? gameVersion : "0"},
            {"important", int(isRefused || own < NumbersOf(settings.oldestVersion))},
            {"market", settings.services.market}};
}

// Makes a new player. The address's share is checked first, so that a flood of strangers never gets as far as the disk. It is taken last,
// because a request may run twice (Store::ReadOrChange) and must take it only once.
static int Welcome(Request& request) {
    Shares& newcomers = request.shares.newcomers;
    if (!newcomers.Offers(request.sender)) throw Refusal(Http::Error::InternalServerError, "too many new players at one address");
    const int player = AddPlayer(request.database, request.catalogue, request.now);
    newcomers.Take(request.sender);
    return player;
}

// The only request from a game that isn't known yet. It gets its player, a token for this run, and everything that doesn't change
// during the run.
Json StartRun(Request& request, const Json& options) {
    Database& database = request.database;
    Json answer = {{"status", 1}};

    // 1. Find the player: that of a confirmed login, otherwise the device's, otherwise a new one.
    std::string_view device = request.form.IfGiven("device");
    int ofDevice = FindPlayerByDevice(database, device), player = PlayerOfLogin(request);
    if (!player) player = ofDevice ? ofDevice : Welcome(request);
    if (!ofDevice)
        answer["device"] = AddDevice(database, player);
    else if (ofDevice != player)
        MoveTo(database, player, /*token=*/"", device);
    answer["token"] = StartSession(database, player);
    NoteStart(database, player, request.now);
    // Not within AsPlayer, which keeps every player that it changes for good. Those who only ever start the game are to be forgotten.
    ChangeProfile(request, player, [&](Profile& profile) {
        const std::string_view country = request.form.IfGiven("country");
        if (profile.services.country.empty() && !NameOfCountry(country).empty()) profile.services.country = country;
    });

    // 2. Finish what the last run left undone, and gather what this one needs.
    AsPlayer(request, player, [&] {
        if (ofDevice) TakePurchasesAlong(request, ofDevice);  // if a login has led from the device's player to another one
        LinkLogin(request);
        SettleAbandonedBattles(request);
        answer["location"] = {{"country_code", CountryOf(request.profile, request.settings).code}};
        StoreProfile(database, request.profile);  // even if only the time of the visit has changed
    });
    answer["version"] = UpdateFor(request);
    answer["time"] = (long long)request.now;
    answer["playerId"] = player;
    answer["playerPrivilege"] = int(request.settings.PrivilegeOf(player));
    answer["options"] = OptionsFor(request, options);
    return answer;
}
