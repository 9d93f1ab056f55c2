#pragma once

#include <optional>

#include "engine/objects/Handler.h"
#include "engine/objects/Shared.h"
#include "game/link/profile/Price.h"

class WebForm;
namespace Http {
class Request;
class Response;
}

// The steps that every purchase for gold or silver takes.
namespace Checkout {
// When the player has too little, it opens the bank at that currency, and the voice tells him why.
enum class Voice { Speaks, Silent };
bool AffordsOrGoesToBank(const ProfileInfo::Price& price, Voice voice = Voice::Speaks);

// Adds to the form of a purchase the price that the player has read. The game server may have other prices by now, and never takes more.
void NamePrice(WebForm& form, const ProfileInfo::Price& price);

// One request at a time, so that a double tap buys once: ask before sending.
bool IsBusy();

// Sends a purchase. Until its answer IsBusy() is true and the page shows that it waits: on a slow line a tap that changes nothing
// seems lost. `callback` runs only if the player is still in that hangar, `announce` after each success, wherever he is by then.
// A failure may mean that only the answer was lost, so the profile is then fetched anew.
using Waiting = Handler<bool>;                          // true when the waiting begins, false when it ends
using Callback = Handler<bool, const Http::Response&>;  // whether it succeeded
void Send(const Shared<Http::Request>& request, Waiting showWaiting, Callback callback, std::function<void()> announce = {});

void FetchProfile();  // tries again until the game server answers

void TellFailure(const Http::Response& response, const Handler<>& closed = {});
}
