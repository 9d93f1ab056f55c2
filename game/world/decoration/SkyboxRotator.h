#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Material;

// Rotates the clouds of the scene's Atmosphere about the vertical axis.
class SkyboxRotator : public Component {
public:
    float rotationSpeed = 1;   // degrees a second
    float rotationAmount = 0;  // degrees

    void WhenWoken() override;
    void EachPhysicsStep() override;

private:
    Shared<Material> skyboxMaterial;
};
