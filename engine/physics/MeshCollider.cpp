#include "engine/physics/MeshCollider.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/RigidBody.h"

SCENE_CLASS(MeshCollider, Collider, mesh, convex)

// Leaves and blades of grass are drawn from both sides: a triangle is followed by the same one, wound the other way. They stop nothing.
static std::vector<int> WithoutLeaves(const Mesh& mesh) {
    const auto& indices = mesh.Indices();
    const auto corner = [&](size_t i) { return mesh.Vertices()[indices[i]].position; };
    std::vector<int> triangles;
    for (size_t i = 0; i < indices.size(); i += 3) {
        if (i + 6 <= indices.size() && corner(i) == corner(i + 5) && corner(i + 1) == corner(i + 4) && corner(i + 2) == corner(i + 3))
            i += 3;
        else
            triangles.insert(triangles.end(), &indices[i], &indices[i] + 3);
    }
    return triangles;
}

PhysicsShape::Pointer MeshCollider::Shape(Vec3 scale) const {
    if (!mesh || mesh->Indices().empty()) return {};
    std::vector<Vec3> points;
    for (const auto& vertex : mesh->Vertices()) points.push_back(vertex.position * scale);
    if (convex || trigger || Body()) return PhysicsShape::Hull(points);
    return PhysicsShape::Mesh(std::move(points), WithoutLeaves(*mesh));
}

Collider::Form MeshCollider::CurrentForm() const {
    return {{convex ? 1.f : 0.f, 0, 0}, mesh ? &*mesh : nullptr};
}
