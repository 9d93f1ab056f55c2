#include "game/hud/controls/Stabilizer.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/controls/Input.h"
#include "game/vehicles/flying/SpaceshipController.h"

SCENE_CLASS(Stabilizer, Component, sprStabilize, btnStabilize, OnStabilizerBtnDown, OnStabilizerBtnUp)

void Stabilizer::WhenWoken() {
    initialSprStabilizeAlpha = sprStabilize->colour.a;
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &Stabilizer::Init);
}

void Stabilizer::Init() {
    myShip = BattleController::MyVehicle().As<SpaceshipController>();
}

void Stabilizer::OnStabilizerBtnDown() {
    if (!myShip) return;
    myShip->Run(myShip->Stabilization());  // ends at once if an earlier one is still running
    sprStabilize->colour.a = 1;
}

void Stabilizer::OnStabilizerBtnUp() {
    sprStabilize->colour.a = initialSprStabilizeAlpha;
}

void Stabilizer::EachPhysicsStep() {
    const bool wasHeld = std::exchange(keyIsHeld, Bravik::Input::GetAxis("Stabilization") > 0);
    if (keyIsHeld)
        OnStabilizerBtnDown();
    else if (wasHeld)
        OnStabilizerBtnUp();
}
