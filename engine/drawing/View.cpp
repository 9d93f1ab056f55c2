#include "engine/drawing/View.h"

#include <bitset>
#include <cmath>

#include "engine/drawing/Mesh.h"
#include "engine/math/Maths.h"

float View::HalfHeightAt(float depth) const {
    return orthographic ? halfHeight : depth * std::tan(fieldOfView * Radians / 2);
}

Vec3 View::ToViewport(Vec3 world) const {
    const Vec3 seen = camera.rotation.Inverse() * (world - camera.position);
    const float half = HalfHeightAt(seen.z);
    if (half == 0) return {0.5f, 0.5f, seen.z};
    return {0.5f + seen.x / (2 * half * aspect), 0.5f + seen.y / (2 * half), seen.z};
}

Vec3 View::FromViewport(Vec3 viewport) const {
    const float half = HalfHeightAt(viewport.z);
    const Vec3 seen{(viewport.x - 0.5f) * 2 * half * aspect, (viewport.y - 0.5f) * 2 * half, viewport.z};
    return camera.position + camera.rotation * seen;
}

Matrix View::Projection() const {
    // Depth runs from -1 at the nearest plane to 1 at the farthest; z stays positive in front of the camera.
    const float range = farthest - nearest, up = 1 / HalfHeightAt(1), right = up / aspect;
    Matrix lens;
    lens.m[0] = right;
    lens.m[5] = up;
    if (orthographic) {
        lens.m[10] = 2 / range;
        lens.m[14] = -(farthest + nearest) / range;
    } else {
        lens.m[10] = (farthest + nearest) / range;
        lens.m[11] = 1;
        lens.m[14] = -2 * farthest * nearest / range;
        lens.m[15] = 0;
    }
    return lens * Matrix::Into(camera);
}

float View::SubjectHiddenBy(const Mesh& thing, const Pose& pose) const {
    constexpr int looks = 24;
    constexpr float golden = 137.508f;          // degrees: so they lie evenly in a circle
    constexpr float exactEnough = 0.2f;         // metres
    constexpr float width = 0.7f, near = 0.5f;  // shares of the radius: it isn't as wide as long, and a wall beside it hides nothing
    const float distance = Distance(camera.position, subject.middle), nearSide = 1 - near * subject.radius / distance;
    const Vec3 eye = pose.PointInside(camera.position);
    const Vec3 aim = subject.aim == Vec3{} ? subject.middle : MoveTowards(camera.position, subject.aim, distance);
    std::array<Vec3, looks> ways;
    for (int i = 0; i < looks; i++) {
        const Vec3 aside =
            Quat::Euler(0, 0, golden * float(i)) * Vec3::Right * (subject.radius * width * std::sqrt((float(i) + 0.5f) / looks));
        ways[i] = (pose.PointInside((i % 2 ? aim : subject.middle) + camera.rotation * aside) - eye) * nearSide;
    }

    std::bitset<looks> hidden;
    const Mesh& mesh = thing.SeenWith(exactEnough);
    const auto& corners = mesh.Vertices();
    for (size_t i = 0; i + 2 < mesh.Indices().size(); i += 3) {
        const Mesh::Vertex& first = corners[mesh.Indices()[i]];
        const Vec3 a = first.position - eye, b = corners[mesh.Indices()[i + 1]].position - eye,
                   c = corners[mesh.Indices()[i + 2]].position - eye;
        if (Dot(first.normal, a) >= 0) continue;  // its back isn't drawn
        const Vec3 ab = Cross(a, b), bc = Cross(b, c), ca = Cross(c, a);
        const float volume = Dot(a, bc);
        for (int look = 0; look < looks; look++) {
            const float u = Dot(ways[look], bc), v = Dot(ways[look], ca), w = Dot(ways[look], ab), sum = u + v + w;
            const bool meets = (u >= 0) == (v >= 0) && (v >= 0) == (w >= 0) && sum != 0;
            if (meets && volume / sum > 0 && volume / sum < 1) hidden.set(look);
        }
    }
    return float(hidden.count()) / looks;
}
