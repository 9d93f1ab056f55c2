#include "game/vehicles/gear/Footing.h"

#include <cmath>

#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/RigidBody.h"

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
