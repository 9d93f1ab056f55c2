#include "engine/drawing/BlindSpots.h"

#include <algorithm>

#include "engine/drawing/View.h"
#include "engine/models/Mesh.h"

BlindSpots::BlindSpots(const View& view) : eye(view.camera.position) {}

void BlindSpots::AddBehind(const Mesh& body, const Pose& pose) {
    std::vector<Vec3> corners;
    for (const Mesh::Vertex& vertex : body.Vertices()) corners.push_back(pose.Point(vertex.position));
    const Vec3 middle = pose.Point(body.Bounds().Centre());
    const auto planeThrough = [&](Vec3 a, Vec3 b, Vec3 c) {
        const Vec3 across = Cross(b - a, c - a).Normalised(), outward = Dot(across, middle - a) > 0 ? -across : across;
        return Plane{outward, -Dot(outward, a)};
    };
    const auto isBefore = [](const Plane& plane, Vec3 point) { return Dot(plane.normal, point) + plane.distance > 0.001f; };

    Spot spot;
    const std::vector<uint32_t>& indices = body.Indices();
    for (size_t i = 0; i < indices.size(); i += 3) {
        // 1. The blind spot is behind every face that the camera sees.
        const Vec3 triangle[] = {corners[indices[i]], corners[indices[i + 1]], corners[indices[i + 2]]};
        const Plane face = planeThrough(triangle[0], triangle[1], triangle[2]);
        if (!isBefore(face, eye)) continue;
        spot.push_back(face);

        // 2. Its other sides run from the eye along the edges of the body's outline: no corner of the body is beyond such a side.
        for (size_t side = 0; side < 3; side++) {
            const Plane sight = planeThrough(eye, triangle[side], triangle[(side + 1) % 3]);
            if (std::ranges::none_of(corners, [&](Vec3 corner) { return isBefore(sight, corner); })) spot.push_back(sight);
        }
    }
    if (!spot.empty()) spots.push_back(std::move(spot));  // from inside, a body hides nothing
}

bool BlindSpots::Hide(const Box& box) const {
    return std::ranges::any_of(
        spots, [&](const Spot& spot) { return std::ranges::all_of(spot, [&](const Plane& plane) { return plane.Highest(box) <= 0; }); });
}
