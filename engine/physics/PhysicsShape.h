#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/math/Pose.h"

class btCollisionShape;

// The shape of a collider. Any number of colliders may share one.
class PhysicsShape {
public:
    using Pointer = std::shared_ptr<const PhysicsShape>;

    static Pointer Box(Vec3 size);
    static Pointer Sphere(float radius);
    static Pointer Hull(std::span<const Vec3> points);  // their convex hull

    // A surface, for ground only. It is hit from outside only, and its edges throw vehicles off their course, so kerbs, walls and houses
    // are boxes and hulls. (b - a) x (c - a) points out of the triangle a, b, c.
    static Pointer Mesh(std::vector<Vec3> points, std::vector<int> triangles);

    virtual ~PhysicsShape() = default;

    // The outside as triangles, wound like those of a mesh. A sphere gives the cube around it.
    struct Surface {
        std::vector<Vec3> points;
        std::vector<int> triangles;
    };
    virtual Surface Outside() const = 0;

    // Makes the physics library's shape. Each collider has its own.
    virtual std::unique_ptr<btCollisionShape> Make() const = 0;

    ::Box Bounds(const Pose& pose) const;
    virtual Vec3 FaceNormal(int triangle) const { return {}; }  // zero unless this is a mesh

    // Spare: nothing calls these.
    // Ground from its heights: `columns` along x, one row after another along z. The first height is at the origin.
    static Pointer Heights(std::span<const float> heights, int columns, float spacing);
};
