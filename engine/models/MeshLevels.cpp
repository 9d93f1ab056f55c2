#include "engine/models/MeshLevels.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <numeric>
#include <unordered_map>

#include "engine/models/Mesh.h"

namespace {

constexpr float knotPixels = 2.5f;     // vertices within this many pixels become one
constexpr float leastSurface = 10;     // pixels of a part's whole surface, a quarter of which is seen; smaller parts are left out
constexpr float leastLikeness = 0.6f;  // least cosine between the directions of joined vertices, so that both sides of a plate stay apart
constexpr float leastSaving = 0.2f;    // share of the triangles that another copy must save

// The numbers from 0 on, in groups. Each group is known by one of its members (union-find).
class Groups {
public:
    explicit Groups(size_t count) : next(count) { std::iota(next.begin(), next.end(), 0u); }

    uint32_t Of(uint32_t member) {
        while (next[member] != member) member = next[member] = next[next[member]];
        return member;
    }
    void Join(uint32_t staying, uint32_t other) { next[Of(other)] = Of(staying); }

private:
    std::vector<uint32_t> next;
};

// Merges neighbouring vertices into knots, which grow with each call of Coarsen.
class Simplifier {
public:
    explicit Simplifier(const Mesh& mesh) : mesh(mesh), knotOf(mesh.Vertices().size()), partOf(0) {
        // 1. Each polygon has its own vertices, so those at the same place begin as one knot. Adding zero makes -0 equal to 0.
        std::unordered_map<Place, uint32_t, PlaceHash> firstAt(mesh.Vertices().size());
        for (const Mesh::Vertex& vertex : mesh.Vertices()) {
            const auto number = uint32_t(knots.size());
            knotOf.Join(firstAt.try_emplace(std::bit_cast<Place>(vertex.position + Vec3{}), number).first->second, number);
            knots.push_back({{vertex.position, vertex.position}, vertex.outward});
        }

        // 2. Connected triangles are a part.
        partOf = knotOf;
        for (size_t i = 0; i < mesh.Indices().size(); i += 3) {
            const uint32_t a = mesh.Indices()[i], b = mesh.Indices()[i + 1], c = mesh.Indices()[i + 2];
            const Vec3 first = mesh.Vertices()[a].position;
            const Vec3 across = Cross(mesh.Vertices()[b].position - first, mesh.Vertices()[c].position - first);
            triangles.push_back({{a, b, c}, across.Normalised(), across.Length() / 2});
            partOf.Join(a, b);
            partOf.Join(a, c);
        }
        surfaces.resize(knots.size());
        for (const Triangle& triangle : triangles) surfaces[partOf.Of(triangle.corners[0])] += triangle.area;
    }

    // Returns the number of triangles that are left.
    size_t Coarsen(float pixel) {
        for (const Triangle& triangle : triangles)
            for (size_t i = 0; i < 3; i++) Tie(triangle.corners[i], triangle.corners[(i + 1) % 3], pixel * knotPixels);
        std::erase_if(triangles, [&](const Triangle& triangle) {
            const auto [a, b, c] = triangle.corners;
            return knotOf.Of(a) == knotOf.Of(b) || knotOf.Of(b) == knotOf.Of(c) || knotOf.Of(c) == knotOf.Of(a) ||
                   surfaces[partOf.Of(a)] < leastSurface * pixel * pixel;
        });
        return triangles.size();
    }

    std::shared_ptr<const Mesh> Build() {
        // 1. Move each knot into the plane of every face around it, the largest last. This keeps windows and decals on their walls.
        std::vector<Vec3> places;
        for (const Knot& knot : knots) places.push_back(knot.bounds.Centre());
        std::vector<Triangle> bySize = triangles;
        std::ranges::stable_sort(bySize, {}, &Triangle::area);
        for (const Triangle& triangle : bySize)
            for (const uint32_t corner : triangle.corners) {
                Vec3& place = places[knotOf.Of(corner)];
                place += triangle.normal * Dot(mesh.Vertices()[corner].position - place, triangle.normal);
            }

        // 2. Vertices keep their colour and light.
        constexpr uint32_t none = UINT32_MAX;
        std::vector<uint32_t> copyOf(knots.size(), none), indices;
        std::vector<Mesh::Vertex> vertices;
        for (const Triangle& triangle : triangles)
            for (const uint32_t corner : triangle.corners) {
                if (copyOf[corner] == none) {
                    copyOf[corner] = uint32_t(vertices.size());
                    vertices.emplace_back(mesh.Vertices()[corner]).position = places[knotOf.Of(corner)];
                }
                indices.push_back(copyOf[corner]);
            }
        return std::make_shared<Mesh>(mesh.name, std::move(vertices), std::move(indices));
    }

private:
    using Place = std::array<uint32_t, 3>;
    struct PlaceHash {
        size_t operator()(const Place& place) const { return (size_t(place[0]) * 73856093 + place[1]) * 19349663 + place[2]; }
    };
    struct Knot {
        Box bounds;
        Vec3 outward;
    };
    struct Triangle {
        std::array<uint32_t, 3> corners;
        Vec3 normal;
        float area;
    };

    // Joins two knots that face much the same way, unless the result would be wider than `widest`. Without an outline, `outward` is zero
    // and nothing is joined.
    void Tie(uint32_t one, uint32_t other, float widest) {
        Knot &staying = knots[knotOf.Of(one)], &joining = knots[knotOf.Of(other)];
        if (&staying == &joining || Dot(staying.outward, joining.outward) < leastLikeness) return;
        Box both = staying.bounds;
        both.Hold(joining.bounds);
        if (both.Size().LengthSquared() > widest * widest) return;
        staying = {both, (staying.outward + joining.outward).Normalised()};
        knotOf.Join(one, other);
    }

    const Mesh& mesh;
    Groups knotOf, partOf;        // of the vertices
    std::vector<Knot> knots;      // by the vertex that a knot is known by
    std::vector<float> surfaces;  // by the vertex that a part is known by
    std::vector<Triangle> triangles;
};

}

MeshLevels::MeshLevels(const Mesh& mesh) {
    Simplifier simplifier(mesh);
    std::shared_ptr<const Mesh> simplest;
    for (size_t level = 0; level < levels.size(); level++) {
        const size_t before = (simplest ? *simplest : mesh).Indices().size() / 3;
        const size_t left = simplifier.Coarsen(FinestPixel * std::exp2(float(level) / 2));
        if (left > 0 && float(left) <= float(before) * (1 - leastSaving)) simplest = simplifier.Build();
        levels[level] = simplest;
    }
}

const Mesh* MeshLevels::For(float pixel) const {
    if (!(pixel >= FinestPixel)) return nullptr;  // also catches NaN
    return levels[size_t(std::min(2 * std::log2(pixel / FinestPixel), float(levels.size() - 1)))].get();
}
