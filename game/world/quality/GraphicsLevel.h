#pragma once

#include "engine/data/Enum.h"

// How much the device can draw, chosen by the player; the numbers are those of QualityLevels.
ENUM(GraphicsLevel, lowQuality, mediumQuality, normalQuality, highQuality, ultraQuality)
