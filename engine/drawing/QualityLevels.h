#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Renderer.h"

// How much work a picture may be, from 0 to 4.
namespace QualityLevels {
int Current();
void Current(int level);  // the nearest there is; it brings its own shadow distance
const std::vector<std::string>& Names();

float ShadowDistance();  // world units
void ShadowDistance(float distance);

Renderer::Quality Drawing();  // what the renderer makes of it
}
