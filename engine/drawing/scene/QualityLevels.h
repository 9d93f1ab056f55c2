#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Renderer.h"

// How much work drawing a picture may take, in levels from 0 to 4.
namespace QualityLevels {
int Current();
void Current(int level);  // or the nearest level there is; also sets that level's shadow distance
const std::vector<std::string>& Names();

float ShadowDistance();  // metres
void ShadowDistance(float distance);

Renderer::Quality Drawing();  // the renderer's settings at the current level
}
