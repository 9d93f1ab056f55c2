#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"
#include "engine/physics/PhysicsShape.h"

class PhysicsCollider;
class RigidBody;
struct PhysicsScene;

// Makes its object solid, or a zone that notices what enters it. It belongs to the nearest RigidBody on its object or above, and also
// follows the objects in between; without one it is part of the scenery. Its fields may change at any time.
class Collider : public Component {
public:
    Collider();
    ~Collider() override;

    bool trigger = false;  // stops nothing, but components here and above are told what enters and leaves
    Vec3 centre;

    Ref<RigidBody> Body() const;
    Box Bounds() const;                           // in the world and axis-aligned; works while it is hidden, too
    virtual Vec3 ClosestPoint(Vec3 point) const;  // on or in the collider; if it isn't a box, on or in its bounds

    void WhenEnabled() override;
    void WhenDisabled() override;

    virtual PhysicsShape::Pointer Shape(Vec3 scale) const = 0;  // none while there is nothing to make it from

protected:
    static Vec3 ClosestIn(const Box& box, Vec3 point);

    // What the shape is made from. When this changes, the shape is made anew.
    struct Form {
        Vec3 size;
        const void* source = nullptr;
        bool operator==(const Form&) const = default;
    };
    virtual Form CurrentForm() const = 0;

private:
    friend class RigidBody;
    friend struct PhysicsScene;

    Pose Place(const SceneObject*& top) const;
    bool IsWhereItWas();  // cheaper than Place(), because nearly always nothing has moved
    void Update();        // brings `part` up to date with the scene
    void Leave();
    void LookForBody();  // at the next update, which comes soon
    bool Moves() const;  // with its body, or by itself a moment ago; then every step updates it

    // The state of the scene when `part` was last updated.
    struct Made {
        Form form;
        bool trigger = false;
        int layer = 0;
        Pose place;
        const SceneObject* top = nullptr;  // its body's object, or its root if it has no body
    };
    Made made;
    Vec3 madeCentre;                                       // the `centre` that is part of `made.place`
    std::vector<std::pair<const SceneObject*, Pose>> way;  // the objects up to `top`, with their poses at the last update
    double movedAt = -INFINITY;                            // in game time
    Ref<RigidBody> body;
    std::unique_ptr<PhysicsCollider> part;  // in the physics world
};
