#pragma once

#include <array>
#include <vector>

#include "engine/drawing/MeshBuilder.h"

// A piece of country: meadows in waves, hills, roads, tufts of grass.
class Ground {
public:
    // A strip of another colour with clean borders: a road, a field, the bed of a stream.
    struct Road {
        float width = 6;
        std::vector<Vec2> points;  // x and z
        Colour colour = FromHex(0xBDA272);
        float depth = 0;        // of its middle below the ground
        bool straight = false;  // cut off at its ends, not round
    };
    // A strip that lies lower, between upright sides. Where its depth runs out it is a ramp.
    struct Gorge {
        Road strip;      // `depth` at its first point
        float endDepth;  // at its last; in between it changes evenly
    };
    struct Hill {
        Vec2 at, size;
        float height = 5;  // below 0: a hollow
    };
    struct Level {
        Vec2 at, size;
        float height = 0;
    };

    Vec2 size{160, 160};
    float cell = 3.4f;   // larger cells look coarse
    float waves = 0.4f;  // their greatest height
    int tufts = 900;
    unsigned seed = 1;
    float rimWidth = 0, rimHeight = 40;  // hills all round, outside `size`
    float terraces = 0;                  // hills rise in steps of this height, with a field on each
    Colour grass = FromHex(0x7F9A48), meadow = FromHex(0xA3A355), heights = FromHex(0x7D9258), rock = FromHex(0x948B7D);
    Colour tuft = FromHex(0x5F8038), paddy = FromHex(0x9DB8B4);
    std::vector<Road> roads;
    std::vector<Gorge> gorges;  // earlier ones go before later ones
    std::vector<Hill> hills;
    std::vector<Level> levels;  // flat places, for villages

    static inline bool hasPatches = true;  // of lighter and darker growth; off while a map is drawn, where they would only be spots

    static float Wave(Vec2 point, float length, unsigned seed);  // smooth noise from 0 to 1

    float HeightAt(Vec2 point) const;
    const Road* RoadAt(Vec2 point, float margin = 0) const;  // later ones lie on top
    float WaterAt(Vec2 point) const;                         // how high it stands in a paddy; elsewhere below everything
    void AddTo(MeshBuilder& builder) const;
    void AddWaterTo(MeshBuilder& builder, const Road& stream) const;  // its surface, `depth` above the bed

private:
    float SurfaceAt(Vec2 point) const;  // as if there were no gorges
    float SunkAt(Vec2 point) const;     // by a gorge
    float RimAt(Vec2 point) const;
    float HillsAt(Vec2 point) const;  // before they are terraced
    bool IsPaddy(Vec2 point) const;
    float PatchAt(Vec2 point) const;  // from 0, where growth is thick and dark, to 1
    Vec3 On(Vec2 point) const { return {point.x, SurfaceAt(point), point.y}; }
    Colour ColourOf(const std::vector<Vec3>& triangle) const;
    void AddCell(MeshBuilder& builder, const std::array<Vec3, 4>& corners, bool isOdd) const;
    void AddRim(MeshBuilder& builder) const;
    std::vector<Vec2> RimPoints(Vec2 from, Vec2 way, float height) const;
    std::vector<std::vector<Vec3>> CutAlongStreams(std::vector<Vec3> triangle) const;
    void AddTriangle(MeshBuilder& builder, std::vector<Vec3> triangle) const;
    void AddPainted(MeshBuilder& builder, std::vector<Vec3> piece, Colour colour) const;
    void AddSides(MeshBuilder& builder, const std::vector<Vec3>& piece, const Gorge* gorge) const;
    void AddTufts(MeshBuilder& builder) const;
};
