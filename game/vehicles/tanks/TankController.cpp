#include "game/vehicles/tanks/TankController.h"

#include "engine/animation/Animation.h"
#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/math/Maths.h"
#include "engine/models/Mesh.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "game/battle/connection/GameManagerConstants.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/Edition.h"
#include "game/options/Interface.h"
#include "game/peers/Peer.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleLayers.h"
#include "game/vehicles/gear/Wheel.h"
#include "game/vehicles/sound/VehicleSounds.h"
#include "game/vehicles/weapons/AimingController.h"
#include "game/world/crash/CrashTriggerBase.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(TankController, VehicleController, tracerTemplate, tankHitTemplate, terrainHitTemplate, collisionSounds, acceleration,
            flashFollows, flashTurns)

void TankController::WhenWoken() {
    VehicleController::WhenWoken();
    object.Get<NetworkView>()->Answer("Shoot", this, &TankController::Shoot);
}

Task<> TankController::OnNetInstantiate(Ref<NetworkView> view) {
    co_await VehicleController::OnNetInstantiate(view);
    if (!Alive()) co_return;
    terrainLayer = Layers::Named("Terrain");  // spare: only cars use it
    shootAnimation = object.Get<Animation>();
    CollectBodyBoundPoints();
    wheels = object.GetBelow<Wheel>(HiddenToo);
}

// Flash and tracer must come from the gun that players see.
static void CheckMuzzle(SceneObject& tank) {
    constexpr float nearEnough = 0.5f;
    const auto gun = tank.Child("Body/Turret/Gun"), end = tank.Child("Body/Turret/CannonEnd");
    const auto barrel = gun ? gun->Get<MeshRenderer>() : Ref<MeshRenderer>();
    if (!barrel || !barrel->mesh || !end) return;
    const Box& bounds = barrel->mesh->Bounds();
    const Vec3 place = gun->World().PointInside(end->Position());
    const Vec3 front{Clamp(place.x, bounds.min.x, bounds.max.x), Clamp(place.y, bounds.min.y, bounds.max.y), bounds.max.z},
        away = place - front;
    if (away.Length() > nearEnough) DT::LogError(&tank, "CannonEnd lies off the muzzle by {0}, {1}, {2} m", away.x, away.y, away.z);
}

void TankController::CheckContent() {
    if (!object.Child("Body")) return;  // a base template, which others complete
    for (const char* part : {"Body/Turret", "Body/Turret/ShotPoint", "Body/Turret/CannonEnd"})
        if (!object.Child(part)) DT::LogError(&object, "The tank lacks '{0}'", part);
    CheckMuzzle(object);
    if (FindsGroundByWheels() && object.GetBelow<ISkidmarksHittable>(HiddenToo).empty())
        DT::LogError(&object, "The tank has no wheel, and would never find the ground");
}

// ---- Parts of the model

static Ref<SceneObject> Part(Ref<SceneObject>& part, const SceneObject& vehicle, const char* path) {
    if (!part) part = vehicle.Child(path);
    return part;
}
Ref<SceneObject> TankController::Turret() {
    return Part(turret, object, "Body/Turret");
}
Ref<SceneObject> TankController::ShotPoint() {
    return Part(shotPoint, object, "Body/Turret/ShotPoint");
}
Ref<SceneObject> TankController::CannonEnd() {
    return Part(cannonEnd, object, "Body/Turret/CannonEnd");
}
Ref<SceneObject> TankController::IndicatorPoint() {
    return Part(indicatorPoint, object, "IndicatorPoint");
}
Ref<SceneObject> TankController::CritZones() {
    return Part(critZones, object, "CritZones");
}
Ref<SceneObject> TankController::Bumper() {
    return Part(bumper, object, "Body/Bumper");
}

// The corners of its body and the middles of its sides, at half its height.
void TankController::CollectBodyBoundPoints() {
    if (BodyMeshBounds.Empty()) return;
    const Vec3 min = BodyMeshBounds.min, max = BodyMeshBounds.max, middle = BodyMeshBounds.Centre();
    const float y = middle.y;
    bodyBoundPoints = {{min.x, y, min.z},    {min.x, y, max.z},    {max.x, y, max.z},    {max.x, y, min.z},
                       {min.x, y, middle.z}, {max.x, y, middle.z}, {middle.x, y, min.z}, {middle.x, y, max.z}};
}

void TankController::BoundPointsToList(std::vector<Vec3>& points) {
    points.clear();
    const Pose body = Body()->World();
    for (Vec3 point : bodyBoundPoints) points.push_back(body.Point(point));
}

// ---- Driving

bool TankController::IsOnGround() {
    return cachedIsOnGround.IsUpdated() ? cachedIsOnGround.LastValue : cachedIsOnGround.GetUpdatedValue(CheckIsOnGround());
}

bool TankController::CheckIsOnGround() {
    return !IsMine() || WheelExtensions::CheckHits(wheels, /*needCheckBetweenWheels=*/true);
}

float TankController::SpeedRatioLegacy() const {
    const Edition& edition = Edition::Current();
    if (edition.battle.tankSpeedRatio > 0) return edition.battle.tankSpeedRatio;
    throw std::runtime_error(ToString(edition.interface) + " case is not defined in TankController.SpeedRatioLegacy!");
}

float TankController::RotationSpeed() {
    return MaxSpeed() * rotationSpeedQualifier * XAxisControl();
}

float TankController::ZoomRotationSpeed() {
    return RotationSpeed() * 0.5f;
}

bool TankController::IsBackwardInverted() const {
    return ProfileInfo::isInvert && IsMain();
}

void TankController::MovePlayer() {
    if (IsInitialized() && IsMine() && IsAvailable()) Drive(YAxisControl());
}

// The tracks aren't part of the physics: the hull slides, and gets the speed that they would give it.
void TankController::Drive(float throttle) {
    constexpr float standstill = 0.05f, turnThreshold = 0.1f, spinPerTurn = 0.03f;
    constexpr float slip = 3;       // metres a second by which the tracks may be faster than the tank
    constexpr float fall = 45;      // m/s²: down, and as much towards its tracks
    constexpr float mostSlide = 5;  // degrees from straight ahead; beyond that, and in reverse, it doesn't slide at all

    rb->centreOfMass = centerOfMass;  // in each step, so tools/drive can change it

    // What the player asks for.
    const float fastest = MaxSpeed(), wanted = fastest * throttle;
    const float turn = curMaxRotationSpeed = isZoomed ? ZoomRotationSpeed() : RotationSpeed();
    if (std::abs(wanted) > MOVEMENT_SPEED_THRESHOLD || std::abs(turn) > MOVEMENT_SPEED_THRESHOLD) MarkActivity();
    sounds->SetEngineNoise(fastest > 0 ? (std::abs(wanted) + std::abs(turn) / 2) / fastest : 0);

    // While it is being turned back up, its tracks push nothing.
    if (!footing.StandUp(*rb)) {
        curSpeed = 0;
        return StoreVehiclePosition();
    }

    // In the air it falls fast.
    if (!footing.FindHold(*rb, IsOnGround())) {
        curSpeed = LocalVelocity().z;
        rb->Accelerate((-Vec3::Up - object.Rotation().Up()) * fall);
        return StoreVehiclePosition();
    }

    // It moves forward at the speed of its tracks. Sideways it slides only a little, as after grazing something. While something
    // holds the tank, its tracks stay slow, too. Otherwise the tank would leap when it comes free.
    Vec3 velocity = LocalVelocity();
    curSpeed = Clamp(curSpeed, velocity.z - slip, velocity.z + slip);
    curSpeed = MoveTowards(curSpeed, wanted, acceleration * Now::frameTime);
    if (Angle(velocity, Vec3::Forward) > mostSlide) velocity.x = 0;
    velocity.z = std::abs(curSpeed) > standstill ? curSpeed : 0;
    const bool inverted = YAxisControl() < 0 && IsBackwardInverted();
    float spin = (inverted ? -turn : turn) * spinPerTurn;
    const bool slipsOff = footing.SlipOff(velocity, spin, wanted);
    rb->Velocity(OnSlope(object.World().Direction(velocity)));

    // Without a turn the ground's friction stops the spin.
    if (std::abs(turn) > turnThreshold || slipsOff) {
        Vec3 requiredLocalAngularVelocity = LocalAngularVelocity();
        requiredLocalAngularVelocity.y = spin;
        rb->Spin(object.World().Direction(requiredLocalAngularVelocity));
    }
    StoreVehiclePosition();
}

void TankController::WhenContactStays(const Contact& contact) {
    if (IsMine()) footing.Meet(*rb, contact, YAxisControl(), layers->HitExceptSelfLayer());
}

Shared<AudioClip> TankController::CollisionSound() const {
    return CollectionExtensions::GetRandomItemOrDefault(collisionSounds);
}

void TankController::WhenContactBegins(const Contact& contact) {
    constexpr float loudFrom = 6;  // metres a second
    if (contact.relativeVelocity.Length() > loudFrom && OthersLayerMask() & Layers::Bit(contact.layer)) Collide(contact.point);
}

// ---- The gun

bool TankController::PrimaryFire() {
    if (!UseGun()) return false;
    SendShot();
    if (IsMain()) Dispatcher::Send(EventId::MyTankShots, AboutWeapon{DefaultShellType()});
    return true;
}

bool TankController::UseGun() {
    MarkActivity();
    Weapon& weapon = GetWeapon(DefaultShellType());
    if (!weapon.IsReady()) return false;
    weapon.RegisterShot();
    return true;
}

void TankController::SendShot() {
    if (TargetAimed()) return SendHitOn(Target(), TargetPosition(), aimingController->CritZoneAimed);
    const Vec3 ahead = CannonEnd()->Rotation().Forward();
    SendHit(ShotAlong(ahead), ahead);  // whatever is in its way
}

// A second ray confirms a hit on a vehicle. It goes from there back to the gun, and must meet something solid, as a rule the tank that
// fired. Otherwise the shot is a miss.
void TankController::SendHit(const Physics::Hit& hit, Vec3 direction) {
    const AimPointInfo struck(hit.point, hit);
    constexpr float offTheArmour = 0.1f;
    const bool confirmed = struck.target && struck.target->data &&
                           Physics::Ray(hit.point - direction * offTheArmour, -direction, hit.distance, BattleController::HitMask());
    if (confirmed) return SendHitOn(struck.target, hit.point, struck.critZone);
    NetView->Call("Shoot", {/*victimId=*/0, hit ? hit.point : ShotPoint()->Position() + direction * MaxAimDistance(), /*damage=*/0});
}

// A newcomer's shots do twice the damage, as in the editions where shells can be seen flying.
void TankController::SendHitOn(const Ref<VehicleController>& victim, Vec3 point, bool critical) {
    const int attack = data->newbie ? TruncateToInt(GameManagerConstants::NEWBIE_DAMAGE_RATIO * float(Attack())) : Attack();
    NetView->Call("Shoot", {victim->data->playerId, victim->object.World().PointInside(point), victim->CalcDamage(attack, critical)});
}

Physics::Hit TankController::ShotAlong(Vec3 direction) {
    return Physics::Ray(ShotPoint()->Position(), direction, MaxAimDistance(), HitMask(), Physics::Triggers::Ignored);
}

// Whether its owner can have fired this shot. A shot at nobody, or at a friend, does no damage, so its owner only has to be alive.
bool TankController::TakeShot(const Ref<VehicleController>& victim, int damage) {
    if (!Peers::Shots::TakeFire(*this)) return false;
    if (!victim || AreFriends(this, victim)) return Peers::Lives::MayAct(*this);
    return Peers::Shots::TakeHit({victim->data->playerId, damage, data->playerId, DefaultShellType()});
}

// Runs on every device. The victim's owner takes the damage off its armour.
void TankController::Shoot(int victimId, Vec3 position, int damage, CallInfo call) {
    if (call.sender != NetView->Owner() || damage < 0 || !IsPossible(position))
        return Refusals::Log(call.sender, "A shot was refused; player {0} sent it", call.sender);
    if (IsMine() && !IsAvailable()) return;
    const auto victim = BattleController::Vehicle(victimId);
    if (!IsMine() && !TakeShot(victim, damage))
        return Refusals::Log(call.sender, "Player {0} can't have fired that shot: {1}", call.sender, Refusals::Why());
    if (IsVisible()) DrawShoot();
    if (shootAnimation) shootAnimation->Play();
    AudioDispatcher::PlayClipAtPosition(shotSound, CannonEnd()->Position());

    // Where it hits. A miss goes where its owner saw it end: on other devices, the turret still points to where it was a moment ago.
    Vec3 point, away;  // `away`: from the surface
    Physics::Hit hit;
    if (victim) {
        point = victim->object.World().Point(position);
        away = CannonEnd()->Position() - point;
    } else {
        Dispatcher::Send(EventId::TankShotMissed, MissedShot{data->playerId, ShellType::Usual});
        const bool hasVictimLeft = victimId != 0;  // then `position` was a point on it
        const Vec3 direction = hasVictimLeft ? CannonEnd()->Rotation().Forward() : (position - ShotPoint()->Position()).Normalised();
        hit = ShotAlong(direction);
        point = hit ? hit.point : ShotPoint()->Position() + direction * MaxAimDistance();
        away = hit.normal;
        if (const auto target = hit ? CrashTriggerBase::Beside(hit.Object()) : nullptr) target->CallCrash(/*collider=*/{});
    }
    CrashTriggerBase::BreakOnTheWay(CannonEnd()->Position(), point);
    DrawTracer(point);
    if (!victim && !hit) return;

    // Players see their own hits a little in front of the armour.
    const Vec3 seen = IsMine() ? MoveTowards(point, CannonEnd()->Position(), shotCorrection) : point;
    const bool both = tankHitTemplate && terrainHitTemplate;
    EffectPoolDispatcher::GetFromPool(!both ? hitTemplate : victim ? tankHitTemplate : terrainHitTemplate, seen, Quat::Look(away));
    if (!victim) return MissedShootSoundPlay(seen);
    AudioDispatcher::PlayClipAtPosition(blowSound, point);

    if (!victim->IsAvailable() || AreFriends(this, victim)) return;
    if (IsMine())
        Peers::Lives::Hurt(*victim, damage, data->playerId, DefaultShellType());  // remembered, in case the victim's device denies it
    Peers::Shots::Land(EventId::TankTakesDamage, {victimId, damage, data->playerId, DefaultShellType(), /*hits=*/1, point});
}

// Only for show: the hit has already been decided.
void TankController::DrawTracer(Vec3 to) {
    if (!tracerTemplate) return;
    const Vec3 from = CannonEnd()->Position();
    const auto tracer = EffectPoolDispatcher::GetFromPool(tracerTemplate, from, Quat::Look(to - from));
    if (!tracer) return;
    for (const auto& part : tracer->GetBelow<ParticleSystem>()) part->lifetime = Vec2{1, 1} * (Distance(from, to) / part->speed.x);
}

void TankController::DrawShoot() {
    const auto muzzles = shootEffectPoints.empty() ? std::vector{CannonEnd()} : shootEffectPoints;
    for (auto& muzzle : muzzles)
        EffectPoolDispatcher::GetFromPool(shotTemplate, muzzle->Position(), muzzle->Rotation(), flashFollows ? muzzle : Ref<SceneObject>(),
                                          flashTurns);
}
