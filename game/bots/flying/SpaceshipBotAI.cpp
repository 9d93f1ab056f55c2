#include "game/bots/flying/SpaceshipBotAI.h"

#include "game/link/profile/ProfileOperations.h"

Routine SpaceshipBotAI::Shooting() {
    constexpr float firingCone = 4;  // degrees
    if (ProfileInfo::IsBattleTutorial()) co_return;
    for (;; co_await NextFrame)
        botFireButtonPressed = TargetIsInFront() && Target()->IsAvailable() &&
                               Angle(ThisVehicle->object.Rotation().Forward(), dirToTargetNormalized) < firingCone;
}
