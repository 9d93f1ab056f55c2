#pragma once

#include "engine/models/FlushFaces.h"
#include "engine/models/Mesh.h"
#include "engine/models/Shapes.h"

// What the surface of a part looks like.
struct Finish {
    Colour colour;
    float camouflage = 0;       // share of the material's camouflage colours, over a white `colour`
    Vec2 opacity;               // at its foot and at its top; only the material "Faded" knows it
    float lightAtFoot = 0.45f;  // it grows to 1, full light, at its top
    float variation = 0;        // share by which polygons differ in brightness
    bool outlined = true;       // thin parts look better without an outline
};

// Puts coloured parts together into one mesh.
class MeshBuilder {
public:
    void Add(const Shapes::Shape& shape, const Pose& pose, const Finish& finish);
    void AddMirrored(const Shapes::Shape& shape, const Pose& pose, const Finish& finish);  // on the other side of x = 0
    void AddShaded(const Shapes::Polygon& polygon, std::span<const Colour> colours);       // one for each corner

    // One billow of a cloud, for the material "Vapour".
    void AddPuff(Vec3 size, Vec3 middle, const Finish& finish);

    // A belt round `profile` (z, y), such as a tank's track. A picture runs along it, in the order of the points, and fills its width.
    void AddBelt(std::span<const Vec2> profile, float width, float thickness, const Finish& finish);

    bool Empty() const { return vertices.empty(); }
    Shared<Mesh> Build(std::string name);  // and begins another, empty one

private:
    void AddPart(const Shapes::Shape& placed, const Finish& finish);
    void AddPolygon(const Shapes::Polygon& polygon, Vec3 normal, bool outlined, std::span<const PackedColour> colours);

    std::vector<Mesh::Vertex> vertices;
    std::vector<uint32_t> indices;
    FlushFaces flush;  // keeps surfaces of two parts that lie in one plane from flickering
};
