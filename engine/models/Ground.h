#pragma once

#include <array>
#include <vector>

#include "engine/models/MeshBuilder.h"

// A landscape: rolling meadows, hills, roads, tufts of grass. Lengths are in metres, and a Vec2 holds x and z.
class Ground {
public:
    // A strip of another colour with sharp borders: a road, a field, the bed of a stream.
    struct Road {
        float width = 6;
        std::vector<Vec2> points;  // along the middle
        Colour colour = FromHex(0xBDA272);
        float depth = 0;        // of the middle below the ground; this makes it a stream with banks
        bool straight = false;  // the ends are cut off instead of round
    };
    // A sunken strip between vertical walls. Where its depth runs out, it is a ramp.
    struct Gorge {
        Road strip;      // `depth` is that at the first point, and `colour` tints the floor
        float endDepth;  // at the last point; in between, the depth changes evenly
    };
    struct Hill {
        Vec2 at, size;     // an oval
        float height = 5;  // below 0: a hollow
    };
    struct Level {  // flat ground, for a village
        Vec2 at, size;
        float height = 0;
    };

    Vec2 size{160, 160};
    float cell = 3.4f;   // side length of the grid's squares; larger ones look coarse
    float waves = 0.4f;  // how far the meadows rise above and dip below the plain
    int tufts = 900;
    unsigned seed = 1;
    float rimWidth = 0, rimHeight = 40;  // of the hills all around, outside `size`
    float terraces = 0;                  // height of the steps in which hills rise, with a flooded field, a paddy, on each; 0: no steps
    Colour grass = FromHex(0x7F9A48), meadow = FromHex(0xA3A355), heights = FromHex(0x7D9258), rock = FromHex(0x948B7D);
    Colour tuft = FromHex(0x5F8038), paddy = FromHex(0x9DB8B4);
    std::vector<Road> roads;
    std::vector<Gorge> gorges;  // where two cross, the earlier one's depth counts
    std::vector<Hill> hills;
    std::vector<Level> levels;

    static inline bool hasPatches = true;  // of lighter and darker growth; off for minimaps, on which they would look like spots

    static float Wave(Vec2 point, float length, unsigned seed);  // smooth noise from 0 to 1, with hills about `length` apart

    float HeightAt(Vec2 point) const;
    const Road* RoadAt(Vec2 point, float margin = 0) const;  // the uppermost one: later roads lie on top
    float WaterAt(Vec2 point) const;                         // height of the water's surface in a paddy; -INFINITY elsewhere
    void AddTo(MeshBuilder& builder) const;
    void AddWaterTo(MeshBuilder& builder, const Road& stream) const;  // the surface of a stream that is `depth` deep

private:
    float SurfaceAt(Vec2 point) const;  // as if there were no gorges
    float SunkAt(Vec2 point) const;     // depth of the gorge there, or 0
    float RimAt(Vec2 point) const;
    float HillsAt(Vec2 point) const;  // before they are terraced
    bool IsPaddy(Vec2 point) const;
    float PatchAt(Vec2 point) const;  // from 0, where growth is thick and dark, to 1, where it is thin and light
    Vec3 On(Vec2 point) const { return {point.x, SurfaceAt(point), point.y}; }
    Colour ColourOf(const std::vector<Vec3>& triangle) const;
    void AddCell(MeshBuilder& builder, const std::array<Vec3, 4>& corners, bool isOdd) const;
    void AddRim(MeshBuilder& builder) const;
    std::vector<Vec2> RimPoints(Vec2 from, Vec2 way, float stripWidth) const;
    std::vector<std::vector<Vec3>> CutAlongStreams(std::vector<Vec3> triangle) const;
    void AddTriangle(MeshBuilder& builder, std::vector<Vec3> triangle) const;
    void AddPainted(MeshBuilder& builder, std::vector<Vec3> piece, Colour colour) const;
    void AddSides(MeshBuilder& builder, const std::vector<Vec3>& piece, const Gorge* gorge) const;
    void AddTufts(MeshBuilder& builder) const;
};
