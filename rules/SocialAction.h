#pragma once

#include "engine/base/Enum.h"

// What players do in their networks. The game server rewards some of these. `activated`: they have linked the network.
ENUM(SocialAction, bookmarked, joined, shared, invited, activated)
