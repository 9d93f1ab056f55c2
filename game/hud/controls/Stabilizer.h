#pragma once

#include "engine/objects/Component.h"

class BaseSprite;
class SceneObject;
class SpaceshipController;

// The button and the key that roll the player's spaceship level. They do nothing for other vehicles.
class Stabilizer : public Component {
public:
    Ref<BaseSprite> sprStabilize;   // lights up while it is pressed
    Ref<SceneObject> btnStabilize;  // spare: nothing reads it

    void OnStabilizerBtnDown();
    void OnStabilizerBtnUp();

    void WhenWoken() override;
    void EachPhysicsStep() override;

private:
    void Init();

    float initialSprStabilizeAlpha = 1;
    Ref<SpaceshipController> myShip;
    bool keyIsHeld = false;
};
