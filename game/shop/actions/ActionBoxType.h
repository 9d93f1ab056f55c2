#pragma once

#include "engine/base/Enum.h"

// What can be done with the selected item of a shop. Sale and RentSale are Buy and Rent at a discount. Renting is a bodykit that is rented
// and installed, Rented one that is rented but not installed. Inaccessible means that the player's level is too low, FreeTank that the
// vehicle comes with a pack of gold.
ENUM(ActionBoxType, None, Buy, Install, Installed, Inaccessible, Rent, Renting, Rented, Sale, RentSale, FreeTank, ComingSoon)
