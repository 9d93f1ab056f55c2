#pragma once

#include <optional>

#include "engine/objects/Handler.h"
#include "engine/objects/Shared.h"
#include "game/link/profile/Price.h"
#include "game/link/requests/NamePrice.h"

class WebForm;
namespace Http {
class Request;
class Response;
}

// The steps of every purchase for gold or silver.
namespace Checkout {
enum class Voice { Speaks, Silent };  // consumables and kits open the bank silently
// If the player can't afford the price, this opens the bank at that currency, and the voice says why.
bool AffordsOrGoesToBank(const ProfileInfo::Price& price, Voice voice = Voice::Speaks);

// Ask this before sending. There is only one request at a time, so that a double tap buys only once.
bool IsBusy();

// Sends a purchase. Until the response arrives, IsBusy() is true and `showWaiting` shows that the game is waiting: on a slow connection, a
// tap without a visible effect would seem lost. `callback` runs only if the player is still in the same hangar. `announce` runs after each
// success, wherever the player is. After a failure the profile is fetched again, because only the response may have been lost.
using Waiting = Handler<bool>;                          // true when the waiting starts, false when it ends
using Callback = Handler<bool, const Http::Response&>;  // whether it succeeded
void Send(const Shared<Http::Request>& request, Waiting showWaiting, Callback callback, std::function<void()> announce = {});
}
