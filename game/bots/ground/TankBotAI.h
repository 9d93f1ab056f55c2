#pragma once

#include <cmath>

#include "game/bots/brain/PathBotAI.h"

// The brain of a tank: it drives from corner to corner of its path, and backs up when it is stuck.
class TankBotAI : public PathBotAI {
public:
    explicit TankBotAI(Ref<VehicleController> vehicle);

    void MyBotUpdate() override;
    void OnStateChange() override { botFireButtonPressed = false; }
    Routine Fire() override;

protected:
    // Choosing a destination.
    Routine PathUpdating() override;
    Vec3 FindRandomPointNearPosition(Vec3 position, int radius) override;

    // Driving.
    void Move(bool forwards) override;
    void Move(float speed, float rotSpeed) override;
    bool RotateToWaypoint() override;

    // The states.
    Routine CheckingIfStuck() override;
    Routine StopStateUpdating() override;
    Routine StuckStateUpdating() override;
    virtual float BlockedDirection() const;  // 1 if the obstacle is ahead, -1 if it is behind

private:
    void KeepClearOfOthers();

    Vec3 stuckPlace = Vec3::One * INFINITY;
    float firstTurn = 0, firstDirection = 0;  // of the first attempt to get away from there
    int failedTries = 0;
};
