#pragma once

#include "game/bots/brain/PathBotAI.h"

class HelicopterController;

// The brain of a helicopter. It follows a path that lies below it: the more steeply it looks down on the next corner, the faster it flies.
// It keeps its height, attacks its target again and again, and fires whenever its nose points at the target.
class HelicopterBotAI : public PathBotAI {
public:
    explicit HelicopterBotAI(Ref<VehicleController> vehicle);

    bool TargetIsInFront() const;
    virtual Vec3 TargetPosition() const;  // the place behind its target to which it withdraws; needs a target

    void OnStateChange() override {}
    Routine Fire() override { co_return; }  // Shooting holds the button instead

protected:
    // Choosing a destination.
    Routine PathUpdating() override { return FindingPosition(); }
    Vec3 PlaceAtTarget() override;
    Vec3 FindRandomPointNearPosition(Vec3 position, int radius) override;
    bool FindPath() override;
    Vec3 Underneath(Vec3 point) const override;
    void OnTargetChanged(Ref<VehicleController> newTarget) override;

    // Flying. It is never stuck.
    void Move(bool forwards) override;
    void Move(float, float) override {}
    bool RotateToWaypoint() override { return false; }
    Routine CheckingIfStuck() override { co_return; }
    Routine StuckStateUpdating() override { co_return; }
    Routine StopStateUpdating() override;

    // Weapons.
    Routine Shooting() override;
    void CheckIfFireNeed() override;

private:
    void LookAtTarget();
    void HoverAtPlace();

    const Ref<HelicopterController> thisHelicopter;  // null in any other vehicle
    Vec3 dirToTargetNormalized;
    Vec3 targetPositionCorrection;  // in the target's local space
    bool withdraws = false;         // flies away from its target, to attack again
    double turnsAt = 0;             // when it turns back at the latest
};
