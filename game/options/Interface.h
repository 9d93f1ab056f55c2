#pragma once

#include "engine/base/Enum.h"

// The editions, as an index of their scenes, templates, resource folders and servers.
ENUM(Interface, Drovane, Quillon, Pemzik, Orvalis, Zentrik, Halvren, Morkane, Yselle, Nortage, Kestrane)
