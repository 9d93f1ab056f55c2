#pragma once

#include "engine/base/Enum.h"

// What players do in their networks, named as the game server expects. It rewards some of these.
ENUM(SocialAction, bookmarked, joined, shared, invited, activated)
