#pragma once

#include "engine/data/Enum.h"

// What can be done with the entry that is selected in a shop.
ENUM(ActionBoxType, None, Buy, Install, Installed, Inaccessible, Rent, Renting, Rented, Sale, RentSale, FreeTank, ComingSoon)
