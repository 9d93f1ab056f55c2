#pragma once

#include "engine/objects/Handler.h"

// While a screen of the system covers the game, the Back key belongs to that screen, as on a phone.
namespace BackKey {
void Claim(Handler<> pressed);  // lasts as long as the handler's owner; the latest claim wins
bool Claimed();                 // such a screen is open
bool OfferPress();              // true if such a screen took it, so the game must not see it
}
