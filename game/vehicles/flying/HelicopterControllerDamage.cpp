// How a helicopter is shot down. Without armour it spins to the ground. The kill counts when the fall begins, and the helicopter is
// destroyed at its first contact. Also its visible effects: fire, smoke and spray.

#include "engine/math/Maths.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/vehicles/effects/DamageColours.h"
#include "game/vehicles/flying/HelicopterController.h"
#include "game/world/map/MapParticles.h"

namespace {
constexpr float MORTAL_ARMOR_RATIO = 0;         // of its full armour
constexpr float FALL_FORCE = 1160;              // m/s²; MovePlayer resets the vertical speed in each physics step
constexpr float CRASH_SMOOTHING_RATIO = 0.75f;  // share of a crash's full strength that is gained in a second
constexpr float CRASHING_Y_ROTATION_QUALIFIER = 250, CRASHING_Z_ROTATION_QUALIFIER = 150;  // degrees a second: spin, and tumble about X

constexpr float FIRE_START_HEALTH_RATIO_THRESHOLD = 0.5f, SMOKE_START_HEALTH_RATIO_THRESHOLD = 0.4f;
constexpr float BLAZE_SIZE = 2.5f;           // scale of fire and smoke while it falls
constexpr float WATER_EFFECT_DISTANCE = 35;  // metres
}

// ---- The crash

void HelicopterController::OnVehicleTakesDamage(const TakenHit& hit) {
    if (isShotDown) return;
    lastAttackerId = hit.attackerId;  // also for bots that this device doesn't run yet: it may become the master
    if (IsMortallyHit()) IsCrashing(true);
}

bool HelicopterController::IsMortallyHit() const {
    return IsAvailable() && float(Armor()) <= MORTAL_ARMOR_RATIO * float(MaxArmor());
}

bool HelicopterController::IsCrashing() {
    if (!IsMine()) isCrashing = IsInitialized() && IsMortallyHit();
    return isCrashing;
}

void HelicopterController::IsCrashing(bool value) {
    if (!IsMine()) return;
    isCrashing = value;
    rb->weightless = !value;
    crashingRoutine.Stop();
    if (value) Dispatcher::Send(EventId::VehicleCrashing, AboutPlayer{data->playerId});
}

void HelicopterController::OnVehicleCrashing(int playerId) {
    if (!IsMine() || playerId != data->playerId) return;
    rb->frozenRotation = false;
    LastPositionAlive = object.Position();
    crashingRoutine = Run(Crashing());
    Dispatcher::Send(EventId::HelicopterKilled, HelicopterKill{data->playerId, lastAttackerId, LastPositionAlive},
                     Dispatcher::EventTargetType::ToAll);
}

// A falling helicopter is still in play, so its owner could report one death several times and be paid for each. Only the first counts.
void HelicopterController::OnHelicopterKilled(EventId, EventInfo* info) {
    const auto kill = HelicopterKill::Of(info);
    if (!kill || !IsInitialized() || kill->victimId != data->playerId) return;
    if (std::exchange(isShotDown, true)) return info->CancelForNextPriority();
    lastAttackerId = kill->attackerId;
    SetDamageEffects();
}

// A bot that was falling under the old master keeps falling. So does a bot whose last hit came after that master had left.
void HelicopterController::OnIamMaster() {
    FlightController::OnIamMaster();
    if (IsBot() && IsInitialized()) IsCrashing(IsAvailable() && (isShotDown || IsMortallyHit()));
}

// Runs in physics steps, so that it falls in the same way on a slow device.
Routine HelicopterController::Crashing() {
    constexpr float step = Now::physicsStep;
    for (float strength = 0; IsMine() && !IsExploded(); co_await NextPhysicsStep) {
        strength = std::min(1.f, strength + step * CRASH_SMOOTHING_RATIO);
        rb->Kick(-Vec3::Up * (FALL_FORCE * step * strength), object.World().Point(centerOfMass));
        const float spin = CRASHING_Y_ROTATION_QUALIFIER * step * strength;
        const float tumble = CRASHING_Z_ROTATION_QUALIFIER * step * strength * Sign(XAxisAcceleration());
        rb->Rotation(rb->Rotation() * Quat::AngleAxis(spin, Vec3::Up) * Quat::AngleAxis(tumble, Vec3::Right));
    }
}

void HelicopterController::WhenContactBegins(const Contact& contact) {
    FlightController::WhenContactBegins(contact);
    WhenContactStays(contact);
}

// Brushing against something in flight doesn't make it spin.
void HelicopterController::WhenContactStays(const Contact&) {
    if (!IsMine() || !IsAvailable()) return;
    if (isCrashing) return FlightController::OnArmorGone(lastAttackerId, ShellType::Usual);
    rb->frozenRotation = true;
    rb->Spin({});
}

void HelicopterController::WhenContactEnds(const Contact&) {
    if (IsMine() && !isCrashing) rb->frozenRotation = false;
}

// ---- Effects

// Never ends, because a helicopter never hovers quite still.
Routine HelicopterController::Shaking() {
    const auto draw = [](float most) { return MiscTools::RandomBetween(-most, most); };
    for (;; co_await NextPhysicsStep) rb->Spin(rb->Spin() + Vec3{draw(xShakingVelocity), draw(shakingVelocity), draw(shakingVelocity)});
}

bool HelicopterController::ShowsEffects() const {
    constexpr int leastQuality = 2;  // normalQuality
    return IsMine() && !IsExploded() && qualityLevel >= leastQuality;
}

// Damage is only shown from normal quality up, and only on helicopters that this device runs. But everyone sees a falling one blaze, or
// they couldn't tell that it was shot down.
void HelicopterController::SetDamageEffects() {
    if (!IsInitialized()) return;
    const float health = isShotDown ? 0 : DamageColours::Health(*this);
    const auto show = [&](const Ref<SceneObject>& effect, Colour colour, float threshold) {
        if (!effect) return;
        const bool shown = isShotDown ? !IsExploded() : ShowsEffects() && health <= threshold;
        effect->Active(shown);
        if (!shown) return;
        effect->pose.scale = Vec3::One * (isShotDown ? BLAZE_SIZE : 1);
        for (const auto& system : effect->GetBelow<ParticleSystem>(HiddenToo)) system->startColour = colour;
    };
    show(fireEffect, DamageColours::Fire(health), FIRE_START_HEALTH_RATIO_THRESHOLD);
    show(smokeEffect, DamageColours::Smoke(health), SMOKE_START_HEALTH_RATIO_THRESHOLD);
}

void HelicopterController::AssignEnvironmentEffects() {
    if (!MapParticles::Instance || !MapParticles::Instance->waterTrail) return;
    const auto trail = MapParticles::Instance->waterTrail->object.Copy(shipTransform);
    trail->pose = {};
    trail->Active(false);
    waterTrailEffect = trail->Get<ParticleSystemWrapper>();
    RefreshRenderers();  // so that the spray is hidden with the helicopter
}

// The spray rises from the surface, and fades as the helicopter climbs.
void HelicopterController::SetWaterEffects() {
    if (!waterTrailEffect || !ShowsEffects()) return;
    static const uint32_t water = Layers::Mask({"Water"});
    const auto surface = Physics::Ray(object.Position(), -object.Rotation().Up(), WATER_EFFECT_DISTANCE, water);
    SceneObject& trail = waterTrailEffect->object;
    trail.Active(bool(surface));
    if (!surface) return;
    trail.World({surface.point, Quat::Look(surface.normal, Vec3::Right)});
    waterTrailEffect->SetChildrenAlpha(1 - surface.distance / WATER_EFFECT_DISTANCE);
}
