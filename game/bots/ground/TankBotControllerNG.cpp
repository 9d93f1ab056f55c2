#include "game/bots/ground/TankBotControllerNG.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/vehicles/gear/WheelNG.h"

SCENE_CLASS(TankBotControllerNG, TankControllerNG)

Task<> TankBotControllerNG::OnNetInstantiate(Ref<NetworkView> view) {
    co_await ProjectileTankBotController::OnNetInstantiate(view);
    if (!Alive()) co_return;
    m_lastIsMine = IsMine();
    OwnershipChanged();  // the master may have changed while it was set up
    engineTorque *= 1.5f;
    stabilitySpeed = 1200;  // it hardly ever tips over
    rotationSpeedQualifier *= 1.5f;
}

void TankBotControllerNG::EachFrame() {
    if (!IsInitialized() || !botAI) return;
    constexpr float steeringRate = 0.5f, throttleRate = 1;  // a second
    xAxisControl = MoveTowards(xAxisControl, botAI->XAxisControl(), steeringRate * Now::frameTime);
    yAxisControl = MoveTowards(yAxisControl, botAI->YAxisControl(), throttleRate * Now::frameTime);
    TankControllerNG::EachFrame();

    // The base class has already handled reloading, effects, and a bot that another device runs.
    if (!IsAvailable()) return;
    if (IsMine()) botAI->MyBotUpdate();
    if (std::exchange(m_lastIsMine, IsMine()) != IsMine()) OwnershipChanged();
}

// The wheels carry the bot only on the master's device. Each wheel checks by itself whether this is that device, so this is called both
// when this device becomes the master's and when it no longer is.
void TankBotControllerNG::OwnershipChanged() {
    for (const AxleInfo& axle : axleInfos)
        for (const auto& wheel : axle.Wheels()) wheel->OnNowImMaster();
}

void TankBotControllerNG::UpdateBotTemplates(const Ref<VehicleController>& nativeController) {
    const auto native = nativeController.As<TankControllerNG>();
    if (!native) return;
    ProjectileTankBotController::UpdateBotTemplates(native);

    const auto copy = [&](auto... fields) { ((this->*fields = (*native).*fields), ...); };
    using T = TankControllerNG;
    copy(&T::axleInfos, &T::brakingPower, &T::steeringSensitivity, &T::suspSpring, &T::suspDamping, &T::suspTarget, &T::downForce);
    copy(&T::stopSpeed, &T::speed, &T::speedKmH, &T::stability, &T::stabilitySpeed, &T::maxDrag);
    object.Get<RigidBody>()->mass = native->object.Get<RigidBody>()->mass;
}
