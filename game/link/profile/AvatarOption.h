#pragma once

#include "engine/base/Enum.h"

// What the player wants to see beside other players' names.
ENUM(AvatarOption, showEverything, showOnlyFlags, showNothing, showOnlyAvatars)
