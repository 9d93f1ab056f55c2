#pragma once

#include "engine/data/SceneClass.h"
#include "engine/data/Templates.h"
#include "engine/math/Maths.h"
#include "game/vehicles/tanks/TankControllerDV.h"

// Makes a template from a text that is in no file. The text may use the content's templates.
inline Ref<SceneObject> TemplateFromText(const std::string& name, const std::string& text) {
    const auto find = Templates::find;
    const Finally restore{[&] { Templates::find = find; }};
    Templates::find = [&](const std::string& wanted) { return wanted == name ? Templates::Source{name, text} : find(wanted); };
    return Templates::Load(name);
}

// A tank of the room whose controls a test sets: a bot without a brain.
struct DrivenTank : TankControllerDV {
    float throttle = 0, steering = 0;  // -1 to 1: backwards and forwards, left and right
    float turretTurn = 0;              // -1 to 1 of the turret's speed
    bool fire = false;                 // as long as it is set

    float YAxisControl() override { return throttle; }
    float XAxisControl() override { return steering; }
    float TurretAxisControl() override { return Clamp(turretTurn, -1, 1) * TurretRotationSpeed() * Now::frameTime; }
    bool FireButtonPressed() const override { return fire; }

    void EachFrame() override {
        TankControllerDV::EachFrame();
        if (!IsInitialized() || !IsMine() || !IsAvailable()) return;
        Aiming();  // this and the rest is what a brain would do
        TurretRotation();
        if (IsRequirePrimaryFire()) PrimaryFire();
    }

    // Returns a template to copy: a player's, such as "01_DV_battle", with this controller in place of its own.
    static Ref<SceneObject> Template(const std::string& battleTemplate) {
        [[maybe_unused]] static const bool known =
            ClassInfo::Of<DrivenTank>().Describe("DrivenTank", ClassInfo::Of<TankControllerDV>(), {});
        const std::string name = "Driven_" + battleTemplate;
        return TemplateFromText(name, name + " : " + battleTemplate + " + DrivenTank");
    }
};
