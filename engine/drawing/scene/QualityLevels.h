#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Renderer.h"

// How much work a picture may cost: levels from 0 to 4.
namespace QualityLevels {
int Current();
void Current(int level);  // or the nearest there is; the level brings its own shadow distance
const std::vector<std::string>& Names();

float ShadowDistance();  // world units
void ShadowDistance(float distance);

Renderer::Quality Drawing();  // what the current level means to the renderer
}
