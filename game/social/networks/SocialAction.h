#pragma once

#include "engine/data/Enum.h"

// What players are rewarded for, by the names that the game server knows.
ENUM(SocialAction, bookmarked, joined, shared, invited, activated)
