#pragma once

#include "engine/base/Enum.h"

// The editions as an index of what belongs to each: scenes, templates, resource folders, servers.
ENUM(Interface, Drovane, Quillon, Pemzik, Orvalis, Zentrik, Halvren, Morkane, Yselle, Nortage, Kestrane)
