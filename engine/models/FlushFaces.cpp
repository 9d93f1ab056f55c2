#include "engine/models/FlushFaces.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <tuple>

namespace {

constexpr float samePlane = 0.001f;  // metres; a surface further out than this was put there on purpose
constexpr int sameColour = 6;        // of 255; surfaces with a smaller difference in colour don't flicker visibly

using Corners = std::span<const Mesh::Vertex>;

// Compares the colours of two opposite corners.
bool LookAlike(Corners a, Corners b) {
    const auto differ = [](int x, int y) { return std::abs(x - y) > sameColour; };
    const auto unlike = [&](PackedColour x, PackedColour y) {
        return differ(x.r, y.r) || differ(x.g, y.g) || differ(x.b, y.b) || differ(x.a, y.a);
    };
    return !unlike(a.front().colour, b.front().colour) && !unlike(a[a.size() / 2].colour, b[b.size() / 2].colour);
}

// Whether b lies beside a: beyond one of a's edges, or no more than `margin` inside it.
bool HasBeside(Corners a, Corners b, float margin) {
    for (size_t i = 0; i < a.size(); i++) {
        const Vec3 from = a[i].position, inwards = Cross(a[i].normal, a[(i + 1) % a.size()].position - from).Normalised();
        if (std::ranges::all_of(b, [&](const Mesh::Vertex& corner) { return Dot(inwards, corner.position - from) <= margin; })) return true;
    }
    return false;
}

// A face, its plane, and its extent along x, or along z if the plane faces x.
struct Flat {
    size_t face;
    std::tuple<int, int, int> direction;  // the plane's normal, rounded
    float distance;                       // of the plane from the origin
    float left, right;
};

Flat FlatOf(size_t face, Corners corners) {
    const Vec3 normal = corners.front().normal, across = std::abs(normal.x) > 0.7f ? Vec3::Forward : Vec3::Right;
    const auto rounded = [](float v) { return int(std::lround(v * 200)); };
    Flat flat{face, {rounded(normal.x), rounded(normal.y), rounded(normal.z)}, Dot(normal, corners.front().position), INFINITY, -INFINITY};
    for (const Mesh::Vertex& corner : corners) {
        flat.left = std::min(flat.left, Dot(across, corner.position));
        flat.right = std::max(flat.right, Dot(across, corner.position));
    }
    return flat;
}

}

void FlushFaces::Raise(std::vector<Mesh::Vertex>& vertices) const {
    // 1. The larger a mesh is, the further away it can be seen, where depths are less precise. So the gap grows with the mesh.
    Box bounds;
    for (const Mesh::Vertex& vertex : vertices) bounds.Hold(vertex.position);
    const float gap = std::max(0.005f, bounds.Size().Length() * 0.0007f);

    // 2. Raise each face above all faces that it covers.
    std::vector<float> heights(faces.size());
    const std::vector<Cover> covers = FindCovers(vertices, gap);
    for (const auto& [later, earlier] : covers) heights[later] = std::max(heights[later], heights[earlier] + gap);
    if (covers.empty()) return;
    const std::vector<Mesh::Vertex> before = vertices;
    for (size_t i = 0; i < faces.size(); i++)
        if (heights[i] > 0) Lift(i, heights[i], before, vertices);
}

std::vector<FlushFaces::Cover> FlushFaces::FindCovers(Corners vertices, float margin) const {
    const auto corners = [&](size_t face) { return vertices.subspan(faces[face].first, faces[face].count); };
    const auto covers = [&](size_t later, size_t earlier) {
        return faces[earlier].part != faces[later].part && !LookAlike(corners(earlier), corners(later)) &&
               !HasBeside(corners(earlier), corners(later), margin) && !HasBeside(corners(later), corners(earlier), margin);
    };

    // 1. Sort the faces, so that those in one plane are neighbours.
    std::vector<Flat> flats;
    for (size_t i = 0; i < faces.size(); i++) flats.push_back(FlatOf(i, corners(i)));
    std::ranges::sort(flats, {}, [](const Flat& flat) { return std::tie(flat.direction, flat.distance); });
    const auto areInOnePlane = [](const Flat& a, const Flat& b) {
        return a.direction == b.direction && b.distance - a.distance < samePlane;
    };

    // 2. Within a plane, faces can only cover each other if their extents overlap.
    std::vector<Cover> found;
    for (auto begin = flats.begin(); begin != flats.end();) {
        const auto last = std::adjacent_find(begin, flats.end(), std::not_fn(areInOnePlane));
        const auto end = last == flats.end() ? last : last + 1;
        std::sort(begin, end, [](const Flat& a, const Flat& b) { return a.left < b.left; });
        for (auto one = begin; one != end; ++one)
            for (auto other = one + 1; other != end && other->left < one->right - margin; ++other)
                if (const auto [earlier, later] = std::minmax(one->face, other->face); covers(later, earlier))
                    found.push_back({later, earlier});
        begin = end;
    }
    std::ranges::sort(found);  // so that a face has its height before a later face is put on top of it
    return found;
}

void FlushFaces::Lift(size_t face, float height, Corners before, std::vector<Mesh::Vertex>& vertices) const {
    const auto part = std::ranges::equal_range(faces, faces[face].part, {}, &Face::part);
    const Corners corners = before.subspan(faces[face].first, faces[face].count);
    const Vec3 normal = corners.front().normal;
    for (size_t v = part.front().first; v < part.back().first + part.back().count; v++) {
        const Vec3 from = before[v].position;
        if (std::ranges::none_of(corners, [&](const Mesh::Vertex& corner) { return Near(corner.position, from); })) continue;
        const float lacking = height - Dot(normal, vertices[v].position - from);  // another face may have raised it already
        if (lacking > 0) vertices[v].position += normal * lacking;
    }
}
