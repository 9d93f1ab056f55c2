#pragma once

#include "engine/base/Enum.h"

// What players do in their networks, named as the game server expects. It rewards some of these. `activated`: they have linked the network.
ENUM(SocialAction, bookmarked, joined, shared, invited, activated)
