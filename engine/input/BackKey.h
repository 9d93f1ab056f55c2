#pragma once

#include "engine/objects/Handler.h"

// A screen of the system that lies over the game has the key for Back to itself, as on a phone.
namespace BackKey {
void Claim(Handler<> pressed);  // for as long as the handler's owner lives; the latest claim holds
bool Claimed();                 // such a screen is open
bool OfferPress();              // true when somebody has taken it, so that the game must not see it
}
