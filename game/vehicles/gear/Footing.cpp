#include "game/vehicles/gear/Footing.h"

#include <cmath>
#include <utility>

#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"

bool Footing::StandUp(RigidBody& body) {
    constexpr float steepest = 0.64f, steady = 0.75f;  // cosines of 50 and 41 degrees
    constexpr double bounce = 0.25, patience = 1;      // seconds
    constexpr float turning = 3.5f, lift = 4;          // radians and metres a second
    const Quat rotation = body.Rotation();
    const Vec3 up = rotation.Up();
    if (up.y > (lying > bounce ? steady : steepest)) {
        lying = 0;
        return true;
    }
    if ((lying += Now::physicsStep) < bounce) return false;

    // The short way round; on its back that is over its side.
    const Vec3 shortest = Cross(up, Vec3::Up), forward = rotation.Forward();
    const bool isOnBack = up.y < -0.7f;
    body.Spin((isOnBack ? forward * Sign(Dot(shortest, forward)) : shortest.Normalised()) * turning);

    // What still holds it, it is lifted off.
    if (lying < patience) return false;
    lying = bounce;
    body.Velocity(Vec3::Up * lift);
    return false;
}

bool Footing::FindHold(const RigidBody& body, bool isOnGround) {
    constexpr float still = 0.5f;     // metres a second
    constexpr double patience = 0.4;  // seconds; longer than the top of any jump
    const Vec3 velocity = body.Velocity();
    const bool hangs = !isOnGround && (propped > patience ? std::abs(velocity.y) : velocity.Length()) < still;
    propped = hangs ? propped + Now::physicsStep : 0;
    return isOnGround || propped > patience;
}

void Footing::HopWhenWedged(RigidBody& body, bool tries) {
    constexpr float level = 0.9f, play = 0.5f;         // cosine of its tilt; metres
    constexpr double patience = 1;                     // seconds
    constexpr float hopSpeed = 13, rightingSpeed = 5;  // metres and radians a second
    const Vec3 up = body.Rotation().Up(), place = body.object.Position();
    if (up.y > level || !tries || Distance(wedgedPlace, place) > play) {
        wedgedPlace = place;
        wedged = 0;
    }
    if ((wedged += Now::physicsStep) < patience) return;
    wedged = 0;
    body.Velocity((up + Vec3::Up).Normalised() * hopSpeed);
    body.Spin(Cross(up, Vec3::Up) * rightingSpeed);
}

void Footing::Meet(const RigidBody& body, const Contact& contact, float throttle, uint32_t solid) {
    constexpr float touching = 0.1f, askew = 0.06f, ground = 0.7f;  // shares of its push against the way, to the side and up
    constexpr float fixed = 2.6f,
                    loose = 0.9f;  // metres beside it that must be free: what can be pushed is pushed, unless it is only grazed
    constexpr float knee = 0.6f;   // metres above the ground
    const Pose hull = body.object.World();
    const Vec3 way = Vec3::Forward * Sign(throttle), push = hull.DirectionInside(contact.normal);
    if (throttle == 0 || -Dot(push, way) < touching || push.y > ground) return;
    isHeld = true;
    const Vec3 met = hull.PointInside(contact.point);
    if (std::abs(push.x) > askew && push.x * met.x < 0) {  // else it is caught between two parts of the hull
        past += ProjectOnPlane(way, Vec3{push.x, 0, push.z}).Normalised();
        return;
    }
    const float room = contact.collider && contact.collider->Body() ? loose : fixed;
    if (side == 0) side = -Sign(met.x);
    for (float other : {side, -side}) {
        const Vec3 beside = hull.Point({met.x + other * room, knee, 0});
        if (Physics::Ray(beside, hull.Direction(way), std::abs(met.z) + 1, solid, Physics::Triggers::Ignored)) continue;
        side = other;
        past += Vec3::Right * side;
        return;
    }
}

bool Footing::SlipOff(Vec3& velocity, float& turn, float wanted) {
    constexpr float pull = 20;                // metres a second, each second: tyres hold against it
    constexpr float eagerness = 4, most = 2;  // radians a second, for each radian and in all
    constexpr float unsteered = 0.1f;         // radians a second
    constexpr float touch = 0.5f;             // metres a second against what it gets past, so that it feels where that ends
    const Vec3 along = std::exchange(past, {}).Normalised();
    if (!std::exchange(isHeld, false)) {
        side = slide = 0;
        return false;
    }
    if (along == Vec3{}) return true;
    const float way = Sign(wanted), share = std::max(along.z * way, 0.5f);
    slide = MoveTowards(std::max(slide, Dot(velocity, along)), std::abs(wanted) * share, pull * Now::physicsStep);
    velocity = {along.x * slide, velocity.y, along.z * slide + way * touch};
    const float due = Clamp(std::atan2(along.x * way, along.z * way) * eagerness, -most, most);
    const bool isAgainst = turn * due < 0;  // he may turn off along a wall the other way, but would circle about a post
    if (isAgainst ? side != 0 || std::abs(turn) < unsteered : std::abs(turn) < std::abs(due)) turn = due;
    return true;
}
