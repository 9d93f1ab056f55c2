#pragma once

#include <vector>

#include "engine/models/MeshBuilder.h"

// Islands in a sea at height 0, made to be seen from the air: beaches, meadows, cliffs, and water that shows its depth.
class Archipelago {
public:
    // Overlapping islands grow together: a low, flat one beside a mountain makes room for a town.
    struct Island {
        Vec2 at, size{400, 400};  // of the coast, roughly
        Quat turnedBack;          // the inverse of the island's rotation
        float height = 80;        // of the peak, unless `top` cuts it off
        float top = INFINITY;     // height at which the peak is cut off; far below `height`, this leaves a plateau with cliffs
        float hollow = 0;         // share of the width that is sunk: a crater, or a lagoon if `floor` is below 0
        float floor = 0;          // height of the hollow's centre
    };

    float size = 8000;  // side length of the square sea
    float cell = 20;    // side length of the squares on and near land; open water has far larger ones
    unsigned seed = 1;
    Colour sand = FromHex(0xE9D7A0), grass = FromHex(0x5E9640), meadow = FromHex(0x9DB650), rock = FromHex(0x8D8072);
    Colour foam = FromHex(0xF4FBF6), shallows = FromHex(0x4FD6C4), deep = FromHex(0x1668A0);
    Colour snow = FromHex(0xF2F7FB);
    float snowline = INFINITY;  // snow lies above this height
    std::vector<Island> islands;

    float HeightAt(Vec2 point) const;  // below 0, it is that of the sea bed
    void AddLandTo(MeshBuilder& builder) const;
    void AddSeaTo(MeshBuilder& builder) const;  // with holes where the land is

private:
    float HeightOf(const Island& island, Vec2 point) const;
    bool IsCoastal(int column, int row) const;  // whether this square is near an island, and so has the fine grid
    Vec3 Corner(int x, int z) const;            // corner x, z of the fine grid
    Shapes::Shape Triangles() const;            // of the land and the sea bed
    Colour LandColour(const Shapes::Polygon& triangle) const;
    Colour SeaColour(Vec3 bed) const;
};
