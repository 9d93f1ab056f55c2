#pragma once

#include "engine/base/Enum.h"

// The picture quality that the player has chosen. The numbers, from 0, are those of QualityLevels.
ENUM(GraphicsLevel, lowQuality, mediumQuality, normalQuality, highQuality, ultraQuality)
