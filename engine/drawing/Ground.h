#pragma once

#include <vector>

#include "engine/drawing/MeshBuilder.h"

// A piece of country: meadows in low waves, roads, tufts of grass.
class Ground {
public:
    struct Road {
        float width = 6;
        std::vector<Vec2> points;  // x and z
    };

    Vec2 size{160, 160};
    float cell = 3.4f;   // larger cells look coarse
    float waves = 0.4f;  // their greatest height
    int tufts = 900;
    unsigned seed = 1;
    Colour grass = FromHex(0x7F9A48), meadow = FromHex(0xA3A355), road = FromHex(0xBDA272);
    std::vector<Road> roads;

    float HeightAt(Vec2 point) const;
    void AddTo(MeshBuilder& builder) const;

private:
    float RoadEdge(Vec2 point, Vec2* away = nullptr) const;  // distance to the nearest edge, negative on a road
    void AddTufts(MeshBuilder& builder) const;
};
