#include "game/bots/flying/FlyingBotController.h"

void FlyingBots::CopySettings(FlightController& to, const FlightController& from) {
    const auto copy = [&](auto... fields) { ((to.*fields = from.*fields), ...); };
    using F = FlightController;
    copy(&F::data, &F::lookPoint, &F::shipTransform, &F::centerOfMass, &F::rotationSpeedQualifier);
    copy(&F::shotTemplate, &F::hitTemplate, &F::explosionTemplate, &F::shootEffectPoints);
    copy(&F::engineSound, &F::shotSound, &F::blowSound, &F::explosionSound, &F::respawnSound);
    copy(&F::continuousFire, &F::shotCorrection, &F::gunHeatPerShot, &F::coolingSpeed);
    copy(&F::minSpeed, &F::acceleration, &F::checkOutOfMapDelay, &F::stabilizationSpeed, &F::accelerometerDeadZone);
    copy(&F::minEnginePitch, &F::minEngineVolume, &F::maxEnginePitch, &F::maxEngineVolume);
}
