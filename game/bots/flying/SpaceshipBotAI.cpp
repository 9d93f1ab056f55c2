#include "game/bots/flying/SpaceshipBotAI.h"

Routine SpaceshipBotAI::Shooting() {
    constexpr float firingCone = 4;  // degrees
    for (;; co_await NextFrame)
        botFireButtonPressed = TargetIsInFront() && Target()->IsAvailable() &&
                               Angle(ThisVehicle->object.Rotation().Forward(), dirToTargetNormalized) < firingCone;
}
