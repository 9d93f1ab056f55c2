#include "engine/drawing/scene/QualityLevels.h"

#include <algorithm>

static const Renderer::Quality levels[] = {
    {.shadows = false, .shadowDistance = 0, .clouds = false, .sharpness = 0.6f},
    {.shadowDistance = 60, .shadowMapLines = 960, .clouds = false},
    {.shadowDistance = 100, .shadowMapLines = 960},
    {.shadowDistance = 150},
    {.shadowDistance = 250},
};

static int current = 3;
static float shadowDistance = levels[current].shadowDistance;

int QualityLevels::Current() {
    return current;
}

void QualityLevels::Current(int level) {
    current = std::clamp(level, 0, int(std::size(levels)) - 1);
    shadowDistance = levels[current].shadowDistance;
}

const std::vector<std::string>& QualityLevels::Names() {
    static const std::vector<std::string> names{"lowQuality", "mediumQuality", "normalQuality", "highQuality", "ultraQuality"};
    return names;
}

float QualityLevels::ShadowDistance() {
    return shadowDistance;
}

void QualityLevels::ShadowDistance(float distance) {
    shadowDistance = std::max(distance, 0.f);
}

Renderer::Quality QualityLevels::Drawing() {
    Renderer::Quality quality = levels[current];
    quality.shadowDistance = shadowDistance;
    quality.shadows = quality.shadows && shadowDistance > 0;
    return quality;
}
