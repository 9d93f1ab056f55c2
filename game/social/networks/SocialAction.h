#pragma once

#include "engine/base/Enum.h"

// What players do in their networks, by the names that the game server knows. The server rewards some of them.
ENUM(SocialAction, bookmarked, joined, shared, invited, activated)
