#pragma once

#include "game/bots/brain/PathBotAI.h"

class HelicopterController;

// The brain of a helicopter. It follows a way that lies below it: the steeper it looks down on the next corner, the faster it flies.
// It keeps its height, comes at its target again and again, and fires whenever its nose points at him.
class HelicopterBotAI : public PathBotAI {
public:
    explicit HelicopterBotAI(Ref<VehicleController> vehicle);

    bool TargetIsInFront() const;
    virtual Vec3 TargetPosition() const;  // behind its target, which it must have: there it withdraws to

    void OnStateChange() override {}
    Routine Fire() override { co_return; }  // Shooting holds the button instead

protected:
    // Where to.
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

    const Ref<HelicopterController> thisHelicopter;  // none in any other vehicle
    Vec3 dirToTargetNormalized;
    Vec3 targetPositionCorrection;  // in the target's frame
    bool withdraws = false;         // from its target, to come again
    double turnsAt = 0;             // at the latest
};
