#pragma once

#include "engine/data/Enum.h"

// What can be done with the entry that is selected in a shop. A bodykit that the vehicle has rented and wears is Renting, one that it
// has rented and could put on is Rented.
ENUM(ActionBoxType, None, Buy, Install, Installed, Inaccessible, Rent, Renting, Rented, Sale, RentSale, FreeTank, ComingSoon)
