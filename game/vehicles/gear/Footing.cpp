#include "game/vehicles/gear/Footing.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"

bool Footing::StandUp(RigidBody& body) {
    constexpr float steepest = 0.64f, steady = 0.75f;  // cosines of 50 degrees, from where it is turned back, and of 41, where that ends
    constexpr double bounce = 0.25, patience = 1;      // seconds that a bump may tip it, and that turning back may take
    constexpr float turning = 3.5f, lift = 4;          // radians and metres a second
    const Quat rotation = body.Rotation();
    const Vec3 up = rotation.Up();
    if (up.y > (lyingFor > bounce ? steady : steepest)) {
        lyingFor = 0;
        return true;
    }
    if ((lyingFor += Now::physicsStep) < bounce) return false;

    // It is turned the short way round, but if it lies on its back, it is rolled over its side.
    const Vec3 shortest = Cross(up, Vec3::Up), forward = rotation.Forward();
    const bool isOnBack = up.y < -0.7f;
    body.Spin((isOnBack ? forward * Sign(Dot(shortest, forward)) : shortest.Normalised()) * turning);

    // If something still holds it, it is lifted off, and then has as long again to turn.
    if (lyingFor < patience) return false;
    lyingFor = bounce;
    body.Velocity(Vec3::Up * lift);
    return false;
}

bool Footing::FindHold(const RigidBody& body, bool isOnGround) {
    constexpr float still = 0.5f;     // metres a second
    constexpr double patience = 0.4;  // seconds; longer than any jump hangs at its top
    const Vec3 velocity = body.Velocity();
    // Once it may drive, it may do so until it rises or falls.
    const bool hangs = !isOnGround && (stuckFor > patience ? std::abs(velocity.y) : velocity.Length()) < still;
    stuckFor = hangs ? stuckFor + Now::physicsStep : 0;
    return isOnGround || stuckFor > patience;
}

void Footing::Meet(const RigidBody& body, const Contact& contact, float throttle, uint32_t solid) {
    // 1. A contact that pushes the vehicle back is an obstacle, unless it is ground. An obstacle that pushes it outwards, away from
    // its middle, is caught between two parts of its hull.
    constexpr float touching = 0.1f, ground = 0.7f;  // shares of the push: at least this much backwards, and at most this much upwards
    constexpr double moment = 0.1, patience = 0.5;   // seconds
    constexpr float still = 0.3f;                    // metres a second
    // `push` is the direction in which the contact pushes the vehicle, and `met` its point. Both are in the vehicle's local space.
    const Pose hull = body.object.World();
    const Vec3 way = Vec3::Forward * Sign(throttle), push = hull.DirectionInside(contact.normal), met = hull.PointInside(contact.point);
    const Vec3 wall = Vec3{push.x, 0, push.z}.Normalised();
    const bool isLoose = contact.collider && contact.collider->Body(), isCaught = push.x * met.x >= 0;
    if (throttle == 0 || Dot(body.Velocity(), hull.Direction(way)) > still) movedAt = Now::time;
    if (push.y > ground) return;
    if (!isLoose && !isCaught) pushed += wall;

    // Where two corners meet, the push may point sideways although the vehicle can't get any further.
    const bool isAside = -Dot(push, way) < touching, isHooked = isAside && met.z * way.z > 0 && Now::time > movedAt + patience;
    if (throttle == 0 || (isAside && !isHooked)) return;
    blockedFor = moment;

    // 2. Another vehicle isn't a wall: the driver may want to push it, or to stop in front of it and fire. It is only slipped past if the
    // middle of the nose would miss it. `beyond` is how many metres behind the contact must be free.
    const auto isFree = [&](Vec3 from, float beyond) {
        return !Physics::Ray(from, hull.Direction(way), std::abs(met.z) + beyond, solid, Physics::Triggers::Ignored);
    };
    if (isLoose) {
        const Vec3 middle{hull.position.x, contact.collider->Bounds().Centre().y, hull.position.z};
        return void(side = isFree(middle, 3) ? -Sign(met.x) : 0);
    }

    // 3. An obstacle that is almost at a right angle to the way is passed on a side with room, preferably where less of the nose is
    // blocked.
    constexpr float slanted = 0.12f;           // the sine of seven degrees, from which a wall counts as slanted
    constexpr float room = 3.4f, knee = 0.6f;  // metres: to the side of its middle, and above the ground
    static const uint32_t walls = Layers::Mask({"Default", "OutOfMap"});
    const float first = side != 0 ? side : -Sign(met.x);
    if (isCaught || isHooked || std::abs(push.x) < slanted)
        for (float other : {first, -first}) {
            const Vec3 beside = hull.Point({other * room, knee, 0});
            if (Physics::Line(hull.Point({0, knee, 0}), beside, walls, Physics::Triggers::Ignored) || !isFree(beside, 1)) continue;
            side = other;
            past += Vec3::Right * side;
            return;
        }

    // 4. Otherwise it slides along the wall, unless it drives straight at the wall.
    constexpr float headOn = 0.02f;  // the sine of a degree
    if (!isCaught && std::abs(push.x) > headOn) past += ProjectOnPlane(way, wall).Normalised();
}

bool Footing::SlipOff(Vec3& velocity, float& turn, float wanted) {
    // 1. The vehicle bounces off obstacles, and would come back at full speed. So they are remembered for a moment.
    constexpr float memory = 0.7f;  // the share that is left after a step
    const Vec3 along = past.Normalised(), back = pushed.Normalised();
    past = past * memory;
    pushed = pushed * memory;
    if ((blockedFor -= Now::physicsStep) < 0) {
        side = slide = 0;
        return false;
    }

    // 2. In a corner, or straight in front of a wall, there is no way past, and the vehicle stops. If the driver steers, it backs up a
    // little, or its tail would hit whatever is beside it. Past another vehicle, which only sets `side`, it slips sideways, and only the
    // driver turns its nose.
    constexpr float into = 0.3f, unsteered = 0.1f, backing = 2;  // the sine of 17 degrees; radians and metres a second
    if (along == Vec3{} || Dot(along, back) < -into) {
        if (back != Vec3{} && std::abs(turn) > unsteered) velocity = {back.x * backing, velocity.y, back.z * backing};
        if (along == Vec3{} && side != 0) velocity.x = side * std::abs(wanted) / 2;
        return true;
    }

    // 3. It takes the way past the obstacle. The more that leads forward, the faster it goes. It also presses forward a little, to feel
    // where the wall ends.
    constexpr float pull = 20, touch = 0.5f;  // m/s² that it gains against the grip of its tyres; metres a second forward
    const float way = Sign(wanted), due = std::max(along.z * wanted, std::abs(wanted) / 2);
    slide = MoveTowards(std::max(slide, Dot(velocity, along)), due, pull * Now::physicsStep);
    velocity = {along.x * slide, velocity.y, along.z * slide + way * touch};

    // 4. Its nose turns that way. The driver may turn it faster, or away from a wall that it slides along. But while it goes around
    // something, the driver can't turn against that, or the vehicle would circle around a post.
    constexpr float eagerness = 4, most = 1.2f;  // radians a second: for each radian, and at most
    const float turning = Clamp(std::atan2(along.x * way, along.z * way) * eagerness, -most, most);
    const bool isAgainst = turn * turning < 0;
    const bool isOverruled = isAgainst ? side != 0 || std::abs(turn) < unsteered : std::abs(turn) < std::abs(turning);
    if (isOverruled) turn = turning;
    return true;
}
