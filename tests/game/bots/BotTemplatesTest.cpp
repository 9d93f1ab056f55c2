#include <gtest/gtest.h>

#include "engine/objects/Frame.h"
#include "engine/physics/RigidBody.h"
#include "game/bots/flying/AircraftBotController.h"
#include "game/bots/flying/HelicopterBotController.h"
#include "game/bots/flying/SpaceshipBotController.h"
#include "game/bots/ground/TankBotControllerDV.h"
#include "game/bots/ground/TankBotControllerNG.h"
#include "game/bots/ground/TankBotControllerYS.h"

namespace {
// The object is inactive, as in a template.
template <class Controller>
Ref<Controller> Make() {
    const auto object = SceneObject::Create("Vehicle");
    object->Active(false);
    object->Add<RigidBody>();
    return object->Add<Controller>();
}

// `settings` are the fields of that kind of vehicle. shotCorrection, which all vehicles have, is copied, too.
template <class Bot, class Native>
void ExpectCopied(auto... settings) {
    SCOPED_TRACE(typeid(Bot).name());
    const auto bot = Make<Bot>();
    const auto native = Make<Native>();
    const auto stranger = Make<TankController>();
    native->shotCorrection = stranger->shotCorrection = 77;
    (((*native).*settings = 77), ...);

    bot->UpdateBotTemplates(stranger);
    EXPECT_NE(bot->shotCorrection, 77) << "from another kind";
    bot->UpdateBotTemplates(native);
    for (float value : {bot->shotCorrection, (*bot).*settings...}) EXPECT_EQ(value, 77);
}
}

TEST(BotTemplates, TakeOverThePlayersSettingsOfTheirOwnKind) {
    ExpectCopied<TankBotControllerDV, TankControllerDV>(&TankController::turretRotationSpeedQualifier);
    ExpectCopied<TankBotControllerYS, TankControllerYS>(&TankControllerYS::yAxisInertion);
    ExpectCopied<TankBotControllerNG, TankControllerNG>(&TankControllerNG::suspSpring);
    ExpectCopied<HelicopterBotController, HelicopterController>(&FlightController::minSpeed, &HelicopterController::inclineSmooth);
    ExpectCopied<AircraftBotController, AircraftController>(&FlightController::minSpeed, &AircraftController::torqueBrake);
    ExpectCopied<SpaceshipBotController, SpaceshipController>(&FlightController::minSpeed, &SpaceshipController::torqueBrake);
    Frame::DestroyEverything();
}
