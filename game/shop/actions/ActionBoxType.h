#pragma once

#include "engine/base/Enum.h"

// What can be done with the entry that is selected in a shop. A bodykit that the vehicle has rented and wears is Renting, one that it
// has rented and could put on is Rented. Inaccessible is what the player's level doesn't allow yet, and FreeTank a vehicle that is only
// given as a gift.
ENUM(ActionBoxType, None, Buy, Install, Installed, Inaccessible, Rent, Renting, Rented, Sale, RentSale, FreeTank, ComingSoon)
