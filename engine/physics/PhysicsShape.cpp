#include "engine/physics/PhysicsShape.h"

#include <LinearMath/btConvexHullComputer.h>

#include <algorithm>
#include <cassert>

#include "engine/physics/Bullet.h"

namespace {
std::vector<Vec3> CornersOf(Vec3 size) {
    std::vector<Vec3> corners;
    for (int i = 0; i < 8; ++i) corners.push_back(size * Vec3{i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f});
    return corners;
}

PhysicsShape::Surface HullAround(const std::vector<Vec3>& points) {
    btConvexHullComputer hull;
    hull.compute(&points[0].x, sizeof(Vec3), int(points.size()), /*shrink=*/0, /*shrinkClamp=*/0);
    PhysicsShape::Surface surface;
    for (int i = 0; i < hull.vertices.size(); ++i) surface.points.push_back(FromBullet(hull.vertices[i]));

    // Each face becomes a fan of triangles around the corner where its first edge begins.
    for (int face = 0; face < hull.faces.size(); ++face) {
        const auto* first = &hull.edges[hull.faces[face]];
        for (const auto* edge = first->getNextEdgeOfFace(); edge->getTargetVertex() != first->getSourceVertex();
             edge = edge->getNextEdgeOfFace())
            surface.triangles.insert(surface.triangles.end(), {first->getSourceVertex(), edge->getSourceVertex(), edge->getTargetVertex()});
    }
    return surface;
}

struct BoxShape : PhysicsShape {
    explicit BoxShape(Vec3 size) : size(size) {}
    std::unique_ptr<btCollisionShape> Make() const override { return std::make_unique<btBoxShape>(ToBullet(size * 0.5f)); }
    Surface Outside() const override { return HullAround(CornersOf(size)); }

    Vec3 size;
};

struct SphereShape : PhysicsShape {
    explicit SphereShape(float radius) : radius(radius) {}
    std::unique_ptr<btCollisionShape> Make() const override { return std::make_unique<btSphereShape>(radius); }
    Surface Outside() const override { return HullAround(CornersOf(Vec3::One * (2 * radius))); }

    float radius;
};

struct HullShape : PhysicsShape {
    explicit HullShape(std::span<const Vec3> points) : points(points.begin(), points.end()) {
        assert(!points.empty());
        // The library adds a margin around a hull, so the hull is shrunk by as much: 4 cm, but at most half its inner radius.
        margin = hull.compute(&points[0].x, sizeof(Vec3), int(points.size()), 0.04, 0.5);
    }
    std::unique_ptr<btCollisionShape> Make() const override {
        auto shape = std::make_unique<btConvexHullShape>(&hull.vertices[0].x(), hull.vertices.size());
        shape->setMargin(margin);
        return shape;
    }
    Surface Outside() const override { return HullAround(points); }

    std::vector<Vec3> points;
    btConvexHullComputer hull;
    btScalar margin;
};

struct MeshShape : PhysicsShape {
    MeshShape(std::vector<Vec3> ownPoints, std::vector<int> ownTriangles)
        : points(std::move(ownPoints)), triangles(std::move(ownTriangles)) {
        btIndexedMesh mesh;
        mesh.m_numTriangles = int(triangles.size() / 3);
        mesh.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(triangles.data());
        mesh.m_triangleIndexStride = 3 * sizeof(int);
        mesh.m_numVertices = int(points.size());
        mesh.m_vertexBase = reinterpret_cast<const unsigned char*>(points.data());
        mesh.m_vertexStride = sizeof(Vec3);
        mesh.m_vertexType = PHY_FLOAT;
        surface.addIndexedMesh(mesh, PHY_INTEGER);
        tree = std::make_unique<btBvhTriangleMeshShape>(&surface, true);
    }
    std::unique_ptr<btCollisionShape> Make() const override {
        auto shape = std::make_unique<btBvhTriangleMeshShape>(&surface, true, /*buildBvh=*/false);
        shape->setOptimizedBvh(tree->getOptimizedBvh());  // shared by all colliders of this shape
        shape->setMargin(0);
        return shape;
    }
    Surface Outside() const override { return {points, triangles}; }
    Vec3 FaceNormal(int triangle) const override {
        const Vec3 a = points[triangles[triangle * 3]], b = points[triangles[triangle * 3 + 1]], c = points[triangles[triangle * 3 + 2]];
        return Cross(b - a, c - a).Normalised();
    }

    std::vector<Vec3> points;
    std::vector<int> triangles;
    mutable btTriangleIndexVertexArray surface;  // the library wants a mutable one, but only reads it
    std::unique_ptr<btBvhTriangleMeshShape> tree;
};
}

Box PhysicsShape::Bounds(const Pose& pose) const {
    btVector3 min, max;
    Make()->getAabb(ToBullet(pose), min, max);
    return {FromBullet(min), FromBullet(max)};
}

PhysicsShape::Pointer PhysicsShape::Box(Vec3 size) {
    return std::make_shared<BoxShape>(size);
}
PhysicsShape::Pointer PhysicsShape::Sphere(float radius) {
    return std::make_shared<SphereShape>(radius);
}
PhysicsShape::Pointer PhysicsShape::Hull(std::span<const Vec3> points) {
    return std::make_shared<HullShape>(points);
}

PhysicsShape::Pointer PhysicsShape::Mesh(std::vector<Vec3> points, std::vector<int> triangles) {
    assert(triangles.size() % 3 == 0);
    assert(std::ranges::all_of(triangles, [&](int i) { return i >= 0 && i < int(points.size()); }));
    return std::make_shared<MeshShape>(std::move(points), std::move(triangles));
}

PhysicsShape::Pointer PhysicsShape::Heights(std::span<const float> heights, int columns, float spacing) {
    const int rows = int(heights.size()) / columns;
    std::vector<Vec3> points;
    std::vector<int> triangles;
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const int corner = row * columns + column;
            points.push_back({column * spacing, heights[corner], row * spacing});
            if (row == rows - 1 || column == columns - 1) continue;
            const int right = corner + 1, ahead = corner + columns;
            triangles.insert(triangles.end(), {corner, ahead, right, right, ahead, ahead + 1});
        }
    }
    return Mesh(std::move(points), std::move(triangles));
}
