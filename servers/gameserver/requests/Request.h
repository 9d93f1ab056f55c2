#pragma once
#include <string_view>
#include <vector>

#include "servers/gameserver/Database.h"
#include "servers/gameserver/Form.h"
#include "servers/gameserver/Profile.h"
#include "servers/gameserver/Refusal.h"
#include "servers/gameserver/Settings.h"
#include "servers/gameserver/catalogue/Catalogue.h"

// What a handler works with. It changes the profile in place; when it throws, nothing of it is kept.
struct Request {
    const Form& form;
    const Catalogue& catalogue;
    const Settings& settings;
    Database& database;
    std::string_view signature;  // no other request has the same
    double now;                  // Unix seconds
    Profile profile;
    std::vector<std::string_view> changed;  // profile keys whose new totals the answer carries
};

// Gives what the answer holds beside the changed totals; most often nothing.
using Handler = Json (*)(Request&);

struct Route {
    std::string_view path;
    Handler handler;
    std::vector<std::string_view> changed;
    bool once = false;  // costs or gives something: the same request a second time only tells the totals again
};

// All requests of players that the server knows. "/options/load" stands apart: it is what makes a player known.
const Route* FindRoute(std::string_view path);

// The server's copy of the profile, in the form in which the game adopts it whole.
Json ProfileEnvelope(const Request& request);

// Takes the price from the profile, or refuses.
void Pay(Profile& profile, const Price& price);

// The price during a sale. The game computes it in single precision too, and both must get the same.
Price Discounted(const Price& price, const ShopEntry& entry, const Catalogue& catalogue, double now);

// Refuses what the player's level or missing VIP status bars.
void CheckAvailable(const Request& request, const ShopEntry& entry);

// Numbers in JSON that the game sent; there they may stand as text. A missing one is 0, one out of its range a refusal.
double NumberAt(const Json& object, const char* key, double least, double most);
long long IntegerAt(const Json& object, const char* key, long long least, long long most);

// The entry with this id, or a refusal.
template <class Entry>
const Entry& Find(const std::map<int, Entry>& shop, long long id) {
    auto found = shop.find(int(id));
    if (found == shop.end()) throw Refusal(ErrorCode::BadRequest, "nothing with the id " + std::to_string(id));
    return found->second;
}
