#pragma once
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "rules/GameRules.h"
#include "servers/gameserver/Form.h"
#include "servers/gameserver/Profile.h"
#include "servers/gameserver/Refusal.h"
#include "servers/gameserver/Settings.h"
#include "servers/gameserver/Shares.h"
#include "servers/gameserver/catalogue/Catalogue.h"
#include "servers/gameserver/outside/Outside.h"
#include "servers/gameserver/storage/Database.h"

class GuardedLog;
class Presence;

// All that the server knows, at one moment.
struct Context {
    const Catalogue& catalogue;
    const Settings& settings;
    Database& database;
    Presence& presence;
    GuardedLog& log;
    AddressShares& shares;
    std::string_view sender;  // the network address that asks; "" when it isn't known
    double now;               // Unix seconds
};

// Keys of the profile as the game reads it. An answer tells their new values, the "totals".
using ProfileKeys = std::vector<std::string_view>;

// What a handler works with. It changes the profile in place; when it throws, nothing of it is kept. It may be begun twice
// (Store::ReadOrChange), so whatever it does beside the database comes after its first write.
struct Request : Context {
    const Form& form;
    std::string_view path;
    std::string_view signature;  // no other request has the same
    Json outside;                // the answer to the route's question; an empty object when there is none
    Profile profile;
    ProfileKeys changed;
};

// Gives what the answer holds beside the changed totals; most often nothing.
using Handler = Json (*)(Request&);

// Gives what another host must be asked first, if anything.
using Asker = std::optional<Question> (*)(const Form&, const Settings&);

struct Route {
    std::string_view path;  // one that ends in a slash stands for all below it
    Handler handler;
    ProfileKeys changed;
    bool once = false;  // costs or gives something: the same request a second time only tells the totals again
    Asker asker = nullptr;

    // Until he accepts the terms, a player is refused shops and boards. The hangar asks for the boards as soon as it opens, so the terms
    // are the first thing that a new player meets. Battles need none: they can't be shown there, and may have begun before the host asked
    // for them.
    bool NeedsTerms() const { return path.starts_with("/shop/") || path.starts_with("/statistics/"); }
};

// All requests of players that the server knows. "/options/load" stands apart: it is what makes a player known.
const Route* FindRoute(std::string_view path);

// The player whose token the form holds, or a refusal.
int AskingPlayer(Database& database, const Form& form);

// Does the work with the player's profile as it is now, and stores that if anything but the time has changed it.
void AsPlayer(Request& request, int player, const std::function<void()>& work);

// Changes any player's profile, which may be the request's own.
void ChangeProfile(Request& request, int player, const std::function<void(Profile&)>& change);

// From now on this run and this device belong to another player, the one who logged in, and so does the rest of the request.
void BecomePlayer(Request& request, int player);

Json ProfileForGame(const Request& request);  // under the game's keys
Json ProfileEnvelope(Request& request);       // whole, with what no totals tell, such as the clan: it replaces the game's copy

bool HasAcceptedTerms(const Request& request);

// Takes the price from the profile, or refuses. It also refuses when the game, which learns of prices at its start, has shown a lower one.
void Pay(Request& request, const Price& price);
void Give(Request& request, const Reward& reward);
void EarnExperience(Request& request, Amount experience);  // counts on the boards and for the clan, too

// The price during a sale. The game computes it in single precision too, and both must get the same.
Price Discounted(const Price& price, const ShopEntry& entry, const Catalogue& catalogue, double now);

// Refuses what the player's level or missing VIP status bars.
void CheckAvailable(const Request& request, const ShopEntry& entry);

// The entry with this id, or a refusal.
template <class Entry>
const Entry& Find(const std::map<int, Entry>& shop, long long id) {
    auto found = shop.find(int(id));
    if (found == shop.end()) throw Refusal(ErrorCode::BadRequest, "nothing with the id " + std::to_string(id));
    return found->second;
}
