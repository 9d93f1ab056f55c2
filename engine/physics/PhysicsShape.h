#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/math/Pose.h"

class btCollisionShape;

// What a collider is made of. Made once and then shared by any number of colliders.
class PhysicsShape {
public:
    using Pointer = std::shared_ptr<const PhysicsShape>;

    static Pointer Box(Vec3 size);
    static Pointer Sphere(float radius);
    static Pointer Hull(std::span<const Vec3> points);  // the convex body around them

    // A surface, for ground only: it is hit from outside alone, and what isn't smooth throws vehicles off their course,
    // so curbs, walls and houses are boxes and hulls. (b - a) x (c - a) points out of the triangle a, b, c.
    static Pointer Mesh(std::vector<Vec3> points, std::vector<int> triangles);

    virtual ~PhysicsShape() = default;

    // Its outside as triangles, wound like those of a mesh. Of a sphere: the cube around it.
    struct Surface {
        std::vector<Vec3> points;
        std::vector<int> triangles;
    };
    virtual Surface Outside() const = 0;

    // The physics library's form of it, one for each collider.
    virtual std::unique_ptr<btCollisionShape> Make() const = 0;

    ::Box Bounds(const Pose& pose) const;
    virtual Vec3 FaceNormal(int triangle) const { return {}; }  // of a mesh; others have no faces

    // Spare: nothing calls these.
    // Ground from heights, `columns` along x and then the next row along z. The first lies at the origin.
    static Pointer Heights(std::span<const float> heights, int columns, float spacing);
};
