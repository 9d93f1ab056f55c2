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
// When the player has too little, it opens the bank at that currency.
bool AffordsOrGoesToBank(const ProfileInfo::Price& price, bool voiceRequired = true);

// Into the form of a purchase, as what the player has read. The game server may have other prices by now, and never takes more.
void NamePrice(WebForm& form, const ProfileInfo::Price& price);

// One request at a time, so that a double tap buys once: ask before sending.
bool IsBusy();

// The hangar is busy until the callback runs, which it doesn't when the hangar is gone by then. `showWaiting` is told when that
// begins and ends: on a slow line a tap that changes nothing seems lost. The answer to a request that the game server carried out
// may be lost, so after a failure the profile is fetched anew, if need be in the next hangar. `announce` follows a success wherever the
// player is by then.
using Waiting = Handler<bool>;
using Callback = Handler<bool, const Http::Response&>;  // whether it succeeded
void Send(const Shared<Http::Request>& request, Waiting showWaiting, Callback callback, std::function<void()> announce = {});

void FetchProfile();  // again and again while the game server doesn't answer

void TellFailure(const Http::Response& response, const Handler<>& closed = {});
}
