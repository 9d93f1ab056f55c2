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

// Everything that the server knows, at one moment.
struct Context {
    const Catalogue& catalogue;
    const Settings& settings;
    Database& database;
    Presence& presence;
    GuardedLog& log;
    AddressShares& shares;
    std::string_view sender;  // the client's network address; "" if unknown
    double now;               // Unix seconds
};

// Keys of the profile in the form that the game reads. An answer holds their new values, the "totals".
using ProfileKeys = std::vector<std::string_view>;

// A handler's input and output. The handler changes the profile in place; if it throws, nothing of that is kept. It may run twice
// (Store::ReadOrChange), so anything that it does outside the database must come after its first write.
struct Request : Context {
    const Form& form;
    std::string_view path;
    std::string_view signature;  // no other request has the same
    Json outside;                // the answer to the route's question; an empty object if there is none
    Profile profile;
    ProfileKeys changed;
};

// Returns what the answer holds besides the changed totals: usually nothing.
using Handler = Json (*)(Request&);

// Returns what another host must be asked first, if anything.
using Asker = std::optional<Question> (*)(const Form&, const Settings&);

struct Route {
    std::string_view path;  // one that ends in a slash covers everything below it
    Handler handler;
    ProfileKeys changed;
    bool once = false;  // costs or gives something: a repeated request only gets the totals again
    Asker asker = nullptr;

    // Shops and boards are refused until the player accepts the terms. The hangar asks for the boards as soon as it opens, so the terms are
    // the first thing that a new player sees. Battles don't need them: they can't be shown there, and the battle may have begun before the
    // host asked for them.
    bool NeedsTerms() const { return path.starts_with("/shop/") || path.starts_with("/statistics/"); }
};

// Finds the route of a player's request; null if there is none. "/options/load" isn't among them, because it is what identifies the player.
const Route* FindRoute(std::string_view path);

// The player whose token the form holds. Throws a Refusal if there is none.
int AskingPlayer(Database& database, const Form& form);

// Does the work with the player's current profile, and stores the profile if anything but the passing of time has changed it.
void AsPlayer(Request& request, int player, const std::function<void()>& work);

// Changes any player's profile, even the request's own.
void ChangeProfile(Request& request, int player, const std::function<void(Profile&)>& change);

// Moves this run, this device and the rest of the request to another player, the one who logged in.
void BecomePlayer(Request& request, int player);

Json ProfileForGame(const Request& request);  // under the game's keys
Json ProfileEnvelope(Request& request);       // all of it, including what no totals hold, such as the clan: it replaces the game's copy

bool HasAcceptedTerms(const Request& request);

// Takes the price from the profile, or throws a Refusal. It also refuses if the game, which only learns prices when it starts, has shown
// a lower one.
void Pay(Request& request, const Price& price);

// A price still holds for so many seconds after it has changed, because the game's clock is up to two seconds late.
constexpr double clockLag = 5;

// Whatever else a player was offered can still be taken for so many seconds after its end. Paying in a store takes minutes, and a message
// with a gift waits until its player is back from battle.
constexpr double timeToAccept = 3600;

void Give(Request& request, const Reward& reward);
void EarnExperience(Request& request, Amount experience);  // also counts on the boards and for the clan

// The price during a sale. The game computes it in single precision, too, and both must get the same.
Price Discounted(const Price& price, const ShopEntry& entry, const Catalogue& catalogue, double now);

// Throws a Refusal if the entry isn't for sale, or the player's level or VIP status doesn't allow it.
void CheckAvailable(const Request& request, const ShopEntry& entry);

// The entry with this id. Throws a Refusal if there is none.
template <class Entry>
const Entry& Find(const std::map<int, Entry>& shop, long long id) {
    auto found = shop.find(int(id));
    if (found == shop.end()) throw Refusal("nothing with the id " + std::to_string(id));
    return found->second;
}
