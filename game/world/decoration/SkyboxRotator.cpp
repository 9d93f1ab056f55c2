#include "game/world/decoration/SkyboxRotator.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Material.h"
#include "engine/drawing/scene/Atmosphere.h"
#include "engine/objects/Now.h"
#include "engine/objects/Scenes.h"

SCENE_CLASS(SkyboxRotator, Component, rotationSpeed, rotationAmount)

void SkyboxRotator::WhenWoken() {
    if (const auto air = Scenes::FindFirst<Atmosphere>()) skyboxMaterial = air->sky;
}

void SkyboxRotator::EachPhysicsStep() {
    rotationAmount += Now::frameTime * rotationSpeed;  // within a physics step, frameTime is the step's length
    if (rotationAmount > 360) rotationAmount = 0;
    if (skyboxMaterial) skyboxMaterial->Float("_Rotation", rotationAmount);
}
