#pragma once

#include "engine/models/FlushFaces.h"
#include "engine/models/Mesh.h"
#include "engine/models/Shapes.h"

// What the surface of a part looks like.
struct Finish {
    Colour colour;
    float camouflage = 0;       // share of the material's camouflage colours, over a white `colour`
    Vec2 opacity;               // at the foot and at the top; only the material "Faded" uses it
    float lightAtFoot = 0.45f;  // brightness at the foot; it grows to 1, full light, at the top
    float variation = 0;        // share by which polygons differ in brightness
    bool outlined = true;       // thin parts look better without an outline
};

// Puts coloured parts together into one mesh.
class MeshBuilder {
public:
    void Add(const Shapes::Shape& shape, const Pose& pose, const Finish& finish);
    void AddMirrored(const Shapes::Shape& shape, const Pose& pose, const Finish& finish);  // on the other side of x = 0
    void AddShaded(const Shapes::Polygon& polygon, std::span<const Colour> colours);       // one colour for each corner

    // One billow of a cloud, for the material "Vapour".
    void AddPuff(Vec3 size, Vec3 middle, const Finish& finish);

    // A belt around `profile` (z, y), such as a tank's track. Its texture runs along it in the order of the points, and fills its width.
    void AddBelt(std::span<const Vec2> profile, float width, float thickness, const Finish& finish);

    bool Empty() const { return vertices.empty(); }
    Shared<Mesh> Build(std::string name);  // leaves the builder empty

private:
    void AddPart(const Shapes::Shape& placed, const Finish& finish);
    void AddPolygon(const Shapes::Polygon& polygon, Vec3 normal, bool outlined, std::span<const PackedColour> colours);

    std::vector<Mesh::Vertex> vertices;
    std::vector<uint32_t> indices;
    FlushFaces flush;  // keeps surfaces in one plane from flickering
};
