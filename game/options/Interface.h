#pragma once

#include "engine/base/Enum.h"

// The editions, counted from 0, while Game has a bit for each. Their scenes, templates and resource folders are found by these names and
// numbers.
ENUM(Interface, Drovane, Quillon, Pemzik, Orvalis, Zentrik, Halvren, Morkane, Yselle, Nortage, Kestrane)
