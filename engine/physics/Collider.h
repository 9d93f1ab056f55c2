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

// Makes its object solid, or a zone that notices who is in it. It belongs to the nearest body on its object or above, and
// moves with whatever lies between; without a body it is part of the scenery. Its fields may change at any time.
class Collider : public Component {
public:
    Collider();
    ~Collider() override;

    bool trigger = false;  // stops nothing; components here and above are told who enters and leaves
    Vec3 centre;

    Ref<RigidBody> Body() const;
    Box Bounds() const;                           // in the world, its sides along the axes; also while it is hidden
    virtual Vec3 ClosestPoint(Vec3 point) const;  // on or in the collider; shapes other than boxes answer for their bounds

    void WhenEnabled() override;
    void WhenDisabled() override;

    virtual PhysicsShape::Pointer Shape(Vec3 scale) const = 0;  // none as long as there is nothing to make it from

protected:
    static Vec3 ClosestIn(const Box& box, Vec3 point);

    // What the shape is made from. When that changes, so does the shape.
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
    bool IsWhereItWas();  // saves working out Place: nearly always nothing has moved
    void Update();        // brings its part of the physics world to where the scene has it
    void Leave();
    void LookForBody();  // at the next update, which comes soon
    bool Moves() const;  // with its body, or by itself a moment ago: then each step brings it up to date

    // What the scene was like when `part` was last brought up to date.
    struct Made {
        Form form;
        bool trigger = false;
        int layer = 0;
        Pose place;
        const SceneObject* top = nullptr;  // its body's object, else its root
    };
    Made made;
    Vec3 madeCentre;
    std::vector<std::pair<const SceneObject*, Pose>> way;  // from its object up to the top, when its place was last worked out
    double movedAt = -INFINITY;                            // in game time
    Ref<RigidBody> body;
    std::unique_ptr<PhysicsCollider> part;  // of the physics world
};
