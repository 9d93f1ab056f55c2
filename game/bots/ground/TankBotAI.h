#pragma once

#include <cmath>

#include "engine/navigation/NavigationPath.h"
#include "game/bots/brain/BotAI.h"

// The brain of a tank: it finds its way over the map's navigation mesh, drives from corner to corner, and backs up when it is stuck.
class TankBotAI : public BotAI {
public:
    explicit TankBotAI(Ref<VehicleController> vehicle);

    NavigationPath Path;  // its first corner is where the tank stood

    void MyBotUpdate() override;
    void OnStateChange() override { botFireButtonPressed = false; }
    Routine Fire() override;

protected:
    // Where to.
    Routine FindingPosition() override;
    Routine PathUpdating() override;
    void FindPositionToMove() override;
    Vec3 FindRandomPointNearPosition(Vec3 position, int radius) override;
    bool FindPath() override;

    // Driving.
    void Move(bool forwards) override;
    void Move(float speed, float rotSpeed) override;
    bool RotateToWaypoint() override;
    bool FollowPath();                 // false when there is no corner to steer for in this frame
    Vec3 DirectionToWaypoint() const;  // of length 1, in the tank's frame

    // The states.
    Routine CheckingIfStuck() override;
    Routine NormalStateUpdating() override;
    Routine OneShotStateUpdating() override { return NormalStateUpdating(); }
    Routine TakingBonusStateUpdating() override { return NormalStateUpdating(); }
    Routine RevengeStateUpdating() override;
    Routine StopStateUpdating() override;
    Routine StuckStateUpdating() override;

private:
    void KeepClearOfOthers();

    const int walkableMask;
    Vec3 stuckPlace = Vec3::One * INFINITY;
    float firstTurn = 0, firstSense = 0;  // of the first try to get away from there
    int failedTries = 0;
};
