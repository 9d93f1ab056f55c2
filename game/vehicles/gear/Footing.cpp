#include "game/vehicles/gear/Footing.h"

#include <cmath>
#include <utility>

#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"

bool Footing::Stands(RigidBody& body) {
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

bool Footing::HasHold(const RigidBody& body, bool isOnGround) {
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

void Footing::Graze(const RigidBody& body, const Contact& contact, float throttle, uint32_t solid) {
    constexpr float touching = 0.1f, askew = 0.25f;  // shares of a wall's push against the way and to the side, while it slides along
    constexpr float squarely = 0.7f;                 // cosine of the angle within which a contact pushes against the way
    constexpr float middle = 0.5f;                   // metres beside the centre line: what is met nearer to it is rammed
    constexpr float graze = 0.9f;                    // metres by which a thing may reach into the way
    if (throttle == 0) return;
    const Pose hull = body.object.World();
    const Vec3 way = hull.rotation.Forward() * Sign(throttle), met = hull.PointInside(contact.point);
    const float against = -Dot(contact.normal, way), aside = std::abs(Dot(contact.normal, hull.rotation.Right()));
    if (against > touching && aside > askew) alongWall = hull.DirectionInside(ProjectOnPlane(way, contact.normal)).Normalised();
    if (against < squarely) return;
    isHeld = true;
    if (std::abs(met.x) < middle) return;

    const Vec3 beside = hull.Point({met.x - Sign(met.x) * graze, met.y, 0});
    if (!Physics::Ray(beside, way, std::abs(met.z) + 1, solid, Physics::Triggers::Ignored)) sidestep = -Sign(met.x);
}

bool Footing::SlipOff(Vec3& velocity, float& turn, float wanted) {
    constexpr float creep = 0.5f;  // metres a second against what it has grazed: more would swing it round that
    constexpr float pull = 20;     // metres a second, each second, along a wall: tyres hold against it
    const float side = std::exchange(sidestep, 0);
    const Vec3 along = std::exchange(alongWall, {});
    if (side != 0) {
        velocity = {side * std::abs(wanted) / 2, velocity.y, Clamp(velocity.z, -creep, creep)};
        if (turn * wanted * side < 0) turn = 0;
    } else if (along != Vec3{}) {
        const float speed = MoveTowards(Dot(velocity, along), wanted * along.z, pull * Now::physicsStep);
        velocity = {along.x * speed, velocity.y, along.z * speed};
    }
    return side != 0 || along != Vec3{};
}
