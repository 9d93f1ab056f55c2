#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/navigation/NavigationSource.h"

// A square of ground as a grid of cells. Where storeys lie above one another, each has a tile of its own.
struct NavigationTile {
    static constexpr float cell = 0.5f, rise = 0.15f;  // a cell's width, and the unit of its height; metres
    static constexpr int cells = 32;                   // along a side
    static constexpr float side = cell * cells;
    static constexpr uint8_t nowhere = 0, ground = 63;  // what the library writes into `areas`

    int x = 0, z = 0, storey = 0;
    Box box;
    int width = 0, depth = 0;                          // in cells
    std::vector<uint8_t> heights, areas, connections;  // of the cells, row by row; a connection has a bit for each side that leads on

    Vec3 Cell(int column, int row) const;                 // the cell's centre, on the ground
    static int Climb(const NavigationVehicle& vehicle) {  // in units of `rise`; 0.01 makes up for rounding, so that 0.45 m are 3
        return int(vehicle.climb / rise + 0.01f);
    }
};

// All tiles of a map. Tile x, z begins x and z sides away from the source's lowest corner.
std::vector<NavigationTile> BuildNavigationTiles(const NavigationSource& source);
