#include "game/vehicles/flying/MovingPart.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/vehicles/flying/FlightController.h"

SCENE_CLASS(MovingPart, Component, mesh, from, to, speed, parentAccelerationThreshold)

void MovingPart::WhenWoken() {
    flightController = object.GetAbove<FlightController>();
}

void MovingPart::EachFrame() {
    if (!flightController || !flightController->IsInitialized()) return;
    const bool isFast = flightController->CurrentSpeed() > parentAccelerationThreshold * flightController->MaxSpeed();
    const Pose& goal = (isFast ? to : from)->pose;
    const float share = Clamp01(speed * Now::frameTime / Now::physicsStep);
    mesh->pose.position = Lerp(mesh->pose.position, goal.position, share);
    mesh->pose.rotation = Lerp(mesh->pose.rotation, goal.rotation, share);
}
