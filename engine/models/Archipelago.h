#pragma once

#include <vector>

#include "engine/models/MeshBuilder.h"

// Islands in a sea that lies at height 0, made to be seen from the air: beaches, meadows, cliffs, and water that shows its depth.
class Archipelago {
public:
    // Islands that overlap grow together: a low flat one beside a mountain makes room for a town.
    struct Island {
        Vec2 at, size{400, 400};  // of its coast, roughly
        Quat turnedBack;          // against its own turn
        float height = 80;        // of the peak, before `top` cuts it off
        float top = INFINITY;     // cuts the peak off; far below `height` that leaves a table with cliffs
        float hollow = 0;         // share of its width that is sunk: a crater, or with a `floor` below 0 a lagoon
        float floor = 0;          // height of the hollow's middle
    };

    float size = 8000;  // of the square sea, along one side
    float cell = 20;    // of the grid on and near land; open water has far larger cells
    unsigned seed = 1;
    Colour sand = FromHex(0xE9D7A0), grass = FromHex(0x5E9640), meadow = FromHex(0x9DB650), rock = FromHex(0x8D8072);
    Colour foam = FromHex(0xF4FBF6), shallows = FromHex(0x4FD6C4), deep = FromHex(0x1668A0);
    Colour snow = FromHex(0xF2F7FB);
    float snowline = INFINITY;  // above it snow lies
    std::vector<Island> islands;

    float HeightAt(Vec2 point) const;  // below 0: of the sea's bed
    void AddLandTo(MeshBuilder& builder) const;
    void AddSeaTo(MeshBuilder& builder) const;  // with holes where the land is

private:
    float HeightOf(const Island& island, Vec2 point) const;
    bool IsCoastal(int column, int row) const;  // whether this square of the sea is near an island, and so has the fine grid
    Vec3 Corner(int x, int z) const;            // number x, z of the fine grid
    Shapes::Shape Triangles() const;            // of land and the sea's bed
    Colour LandColour(const Shapes::Polygon& triangle) const;
    Colour SeaColour(Vec3 bed) const;
};
