#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/physics/Physics.h"
#include "engine/rooms/NetworkView.h"
#include "engine/sound/AudioClip.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/TankData.h"
#include "game/foundation/time/CachedValueFrame.h"
#include "game/peers/VehicleLimits.h"
#include "game/vehicles/consumables/VehicleEffect.h"
#include "game/vehicles/weapons/Weapon.h"

class ActiveEffects;
class AimingController;
class Animation;
class AudioSource;
class BattleConsumable;
class BattleItem;
class BodykitController;
class CloneStates;
class Mesh;
class NavigationObstacle;
class ObjectRenderer;
class PublishedValues;
class RigidBody;
class VehicleDamage;
class VehicleLayers;
class VehicleMarker;
class VehicleSounds;
enum class BoundsVertZone;
struct AimPointInfo;
struct ConsumableInfo;
struct InstantiationDataPlayer;
struct PlayerStat;
struct VehicleInfo;

// A vehicle in a battle: the player's own, another player's as this device shows it, or a bot, which the master runs. Only its owner moves
// it and takes damage off its armour. The others show what the owner has sent, delayed by 0.6 s, or by more on a slow connection.
class VehicleController : public Component, public StreamedState {
public:
    using ShellType = GunShellInfo::ShellType;
    using ParameterType = VehicleEffect::ParameterType;
    using AimPointInfo = ::AimPointInfo;

    VehicleController();
    ~VehicleController() override;

    // ---- Its parts, each with a header of its own. None is ever null
    const std::unique_ptr<PublishedValues> published;    // what its owner publishes as properties
    const std::unique_ptr<CloneStates> cloneStates;      // what another device has sent about it
    const std::unique_ptr<VehicleLayers> layers;         // the physics layers that concern it
    const std::unique_ptr<VehicleDamage> damage;         // what hits do to it
    const std::unique_ptr<ActiveEffects> effects;        // temporary changes to its values
    std::unique_ptr<AimingController> aimingController;  // finds its target; some kinds of vehicle replace this and `sounds`
    std::unique_ptr<VehicleSounds> sounds;               // of engine and turret

    // ---- What its template sets
    Ref<SceneObject> explosionTemplate, shotTemplate, hitTemplate;  // effects of its end, at its muzzles, and where its shots hit
    Ref<SceneObject> lookPoint, cameraEndPoint, forCam;             // the camera's: what it looks at, its nearest and its farthest place
    std::vector<Ref<SceneObject>> shootEffectPoints;                // muzzles; if there are none, the cannon's end
    Shared<AudioClip> engineSound, turretRotationSound, explosionSound, respawnSound, shotSound, blowSound;  // blowSound: a vehicle is hit
    float maxSpeed = 5;                                                                                      // spare: nothing reads it
    Vec3 centerOfMass;
    bool continuousFire = false;                 // the gun fires for as long as the button is held
    float shotCorrection = 0.3f;                 // players see their own hits this many metres in front of the armour
    float turretRotationSpeedQualifier = 0.03f;  // degrees a second for each point of the catalogue's speed
    float rotationSpeedQualifier = 1.2f;         // a tank turns at this x 0.03 x its top speed, in radians a second

    // ---- Identity
    int id = 0;                                         // its model's number in the catalogue
    Shared<TankData> data;                              // shared with BattleController::vehicleData
    Shared<InstantiationDataPlayer> instantiationData;  // what its owner sent to create it
    Shared<PlayerStat> statistics;                      // its row in the battle's table
    Ref<NetworkView> NetView;
    Shared<ConsumableInfo> SuperWeaponInfo;

    bool IsMine() const;                        // this device runs it
    bool IsMain() const;                        // the local player drives it
    bool IsBot() const;                         // belongs to the room, not to a player
    int OwnerId() const;                        // the player whose device runs it
    bool IsMadeHere() const;                    // a bot may have been made by an earlier master
    Shared<::VehicleInfo> VehicleInfo() const;  // null if the catalogue doesn't have it
    int VehicleGroup() const;                   // from 1, higher is stronger; 0 if the catalogue doesn't have it
    bool IsMainsFriend();
    static bool AreFriends(const Ref<VehicleController>& vehicle1, const Ref<VehicleController>& vehicle2);
    static bool AreClanmates(const Ref<VehicleController>& vehicle1, const Ref<VehicleController>& vehicle2);
    bool DoubleExperience();  // whether this battle brings extra experience, as its first one of the day; false for other players' vehicles
    void Log(const std::string& message);

    // ---- Life cycle: created, in play, destroyed, in play again
    // Called by whatever created the object, once the network view has its id and data. Takes several frames.
    virtual Task<> OnNetInstantiate(Ref<NetworkView> view);
    bool IsInitialized() const { return m_isInitialized; }  // it is set up, which takes several frames
    bool IsAvailable() const { return isAvailable; }        // alive and in play
    bool IsHeard() const;                                   // for another device's vehicle: its owner has sent where it is
    void IsAvailable(bool value);
    bool IsExploded() const { return !isAvailable; }
    virtual bool IsCrashing() { return false; }  // destroyed, but still on its way down
    virtual void IsCrashing(bool) {}
    double kickBotAt = 0;  // when the bot has to leave, on the room server's clock
    void WhenWoken() override;
    void WhenDestroyed() override;

    // ---- Values in `data`, as VehicleValue lists them. Setters clamp them to their limits and act on the change
    int Armor() const { return data->armor; }
    void Armor(int value) { SetParameter(ParameterType::Armor, value); }
    int MaxArmor() const { return data->maxArmor; }
    void MaxArmor(int value) { SetParameter(ParameterType::MaxArmor, value); }
    int Attack() const { return data->attack; }
    void Attack(int value) { SetParameter(ParameterType::Attack, value); }
    int RocketAttack() const { return data->rocketAttack; }
    void RocketAttack(int value) { SetParameter(ParameterType::RocketAttack, value); }
    float MaxSpeedPure() const { return data->speed; }  // in the catalogue's units
    void MaxSpeedPure(float value) { SetParameter(ParameterType::Speed, value); }
    float ROF() const { return data->rof; }  // shots a minute
    void ROF(float value) { SetParameter(ParameterType::RoF, value); }
    float IRCMROF() const { return data->ircmRof; }
    void IRCMROF(float value) { SetParameter(ParameterType::IRCMRoF, value); }
    int Regeneration() const { return data->regeneration; }  // armour gained in a second
    void Regeneration(int value) { SetParameter(ParameterType::Regeneration, value); }
    int Shield() const { return data->shield; }  // spare: nothing acts on it. Shields change TakenDamageRatio
    void Shield(int value) { SetParameter(ParameterType::Shield, value); }
    float TakenDamageRatio() const { return data->takenDamageRatio; }
    void TakenDamageRatio(float value) { SetParameter(ParameterType::TakenDamageRatio, value); }
    float GetParameterForCalc(ParameterType parameter);  // what effects and consumables are calculated from: for Armor, the full armour
    void SetParameter(ParameterType parameter, double value);

    VehicleLimits limits;  // for the values above; vehicles that this device runs have none

    // ---- Temporary changes to them, which ActiveEffects explains
    void ApplyEffect(const VehicleEffect& effect);   // for its owner: begins one, on all devices
    bool FixateEffect(const VehicleEffect& effect);  // what each device then does
    void TakeEffectAway(int effectId);               // what each device does when it ends
    void UpdateEffects();                            // each frame, for its owner: ends those whose time is over

    // ---- Model
    virtual Ref<SceneObject> Body();
    virtual Ref<SceneObject> BodyMeshTransform();
    virtual Ref<SceneObject> Turret() { return {}; }
    virtual void Turret(Ref<SceneObject> value) { turret = value; }
    virtual Ref<SceneObject> ShotPoint() { return {}; }  // where shots and aiming begin
    virtual void ShotPoint(Ref<SceneObject> value) { shotPoint = value; }
    virtual Ref<SceneObject> GetShotPoint(const Ref<BattleItem>& weapon) { return ShotPoint(); }  // of a super weapon
    Ref<SceneObject> FindShotPoint(const std::string& path);  // if there is none, logs an error and returns ShotPoint()
    virtual Ref<SceneObject> CannonEnd() { return {}; }       // the muzzle
    Ref<SceneObject> ForCam();
    virtual Ref<SceneObject> IndicatorPoint() { return {}; }  // for its nameplate; if null, IndicatorDeltaOffset counts
    virtual Ref<SceneObject> CritZones() { return {}; }       // its weak spot, where hits do critical damage
    virtual Ref<SceneObject> Bumper() { return {}; }          // a box that only tells bots how wide it is
    virtual Vec3 IndicatorDeltaOffset() const { return {}; }
    Vec3 IndicatorPointPosition();  // where its nameplate is shown
    Vec3 CameraTranslationAxis;     // from the camera's farthest place, forCam, to its nearest, cameraEndPoint
    Ref<RigidBody> rb;
    Shared<Mesh> BodyMesh;
    Box BodyMeshBounds;  // in mesh space
    Ref<NavigationObstacle> SelfObstacle;
    Ref<::BodykitController> bodykitController;
    Ref<VehicleMarker> vehicleMarker;
    std::vector<Ref<ObjectRenderer>> renderers;
    void RefreshRenderers();  // after parts were attached, so that they are hidden with it
    bool IsVisible() const { return visible; }
    void IsVisible(bool value);
    bool IsSeenByCamera() const;
    bool IsMarked() const;  // outlined as the target
    void IsMarked(bool value);
    bool HasCamouflage() const { return data->patternId != 0; }
    bool HasSticker() const { return data->decalId != 0; }

    // ---- Layers
    int OwnLayer() const;
    unsigned HitMask() const;          // everything that its shots may hit
    unsigned OthersLayerMask() const;  // vehicles on all layers but its own
    void SetMembership();              // chooses its layers; called again when it may have become a friend or an enemy
    virtual bool HasCritZoneLayer() const { return false; }  // its weak spot is on the layer "CritZone", not on the vehicle's

    // ---- Movement
    Vec3 Velocity() const;
    Vec3 AngularVelocity() const;
    Vec3 LocalVelocity() const;
    Vec3 LocalAngularVelocity() const;
    virtual float ForwardSpeed() const { return CurrentSpeed(); }  // metres a second; negative: backwards
    float TopSpeed() const { return MetresASecond(MaxSpeedPure()); }
    virtual float MetresASecond(float catalogueSpeed) const { return catalogueSpeed / SpeedRatio(); }
    float CurrentSpeedRatio() const;  // -1 to 1
    // ForwardSpeed and TopSpeed again, but Nortage's car has these in kilometres an hour. Code for any vehicle uses the ones above.
    virtual float CurrentSpeed() const { return LocalVelocity().z; }
    float MaxSpeed() const { return MaxSpeedPure() / SpeedRatio(); }
    float SpeedRatio() const;                       // the catalogue's speed, divided by this, is MaxSpeed
    float OdometerRatio() const;                    // how far the odometer advances in a metre
    virtual float SpeedRatioLegacy() const = 0;     // default of its kind, for when the game server sets none
    virtual float OdometerRatioLegacy() const = 0;  // likewise
    virtual void MovePlayer() = 0;                  // drives or flies for one physics step, on its owner's device
    float Odometer = 0;                             // distance covered in this battle, for quests and statistics

    // ---- How other devices show it
    virtual void MoveClone();       // to where it was a moment ago
    virtual void AnimateClone() {}  // what its owner doesn't send, such as how its wheels turn
    void StoreCloneRotation();      // once a frame, after MoveClone: AngularVelocity depends on it
    void WriteState(NetValue::Array& state) override;
    void ReadState(const NetValue::Array& state, double sendTime) override;
    // Checks a pose that another player has sent. Physics would break if it weren't finite and inside the world.
    static bool IsPossible(Vec3 position, Quat rotation = {});

    // ---- The player's controls. Bots get theirs from their brain
    virtual float XAxisControl();                    // -1 to 1: left and right
    virtual float YAxisControl();                    // backwards and forwards
    virtual float XAxisAltControl();                 // sideways
    virtual float YAxisAltControl();                 // nose up and down
    virtual float XAxisAcceleration() { return 0; }  // steering and throttle as they take effect, in kinds that respond gradually
    virtual float YAxisAcceleration() { return 0; }
    virtual float TurretAxisControl();  // degrees to turn in this frame
    virtual bool FireButtonPressed() const;
    virtual bool IsRequirePrimaryFire();  // whether it should fire now: the button is pressed, or the gun fires by itself
    virtual bool IsRequireSecondaryFire() { return false; }
    void MarkActivity() { inactivityTime = 0; }  // it drives or fires, or its owner has sent something
    void EachFrame() override;

    // ---- Turret and weapons
    virtual float TurretRotationSpeedQualifier();
    static constexpr float TurretIndicationZoomSqrDist = 2000;  // metres squared: zoomed in, it turns more slowly towards farther targets
    float TurretRotationZoomSpeedQualifier();
    float TurretRotationSpeed();  // degrees a second
    virtual void TurretRotation();
    bool TurretCentering = false;
    bool PrimaryFireIsOn = false, SecondaryFireIsOn = false;  // whether it may fire, or launch flares: in the tutorial, not at first
    GunShellInfo primaryShellInfo, secondaryShellInfo;        // what the gun fires, and the launcher of Zentrik's cars
    ShellType DefaultShellType() const { return ShellType::Usual; }
    std::map<ShellType, Weapon> weapons;  // Usual, Missile_SACLOS and IRCM; Zentrik's cars also have Missile_Med
    Weapon& GetWeapon(ShellType shellType);
    float GetROF(ShellType shellType);
    virtual float GetHeating(ShellType) { return 0; }  // by one shot, as a share of the full heat
    virtual float GetCooling(ShellType) { return 0; }  // lost in a second
    virtual float WeaponReloadingProgress() const;     // of the gun, 0 to 1
    virtual bool PrimaryFire() = 0;                    // true if it fired
    // Launches a missile or flare, on this device only. Throws in kinds of vehicle without a second weapon.
    virtual void SecondaryFire(ShellType shellType, int targetId, Vec3 aimPointLocalToTarget);
    bool Burst() const { return burst; }
    virtual void StartBurst() {}
    virtual void StopBurst() {}

    // ---- Aiming
    virtual float MaxShootAngle() const = 0;  // degrees that the gun can aim up or down
    float MaxShootAngleCos = 0;
    virtual float MaxAimDistance() const { return 500; }
    virtual float HorizAimCapture() const { return 0.1f; }          // metres to either side in which cars and spaceships find a target
    virtual Vec3 TargetPoint() const { return object.Position(); }  // where others aim at it
    void Aiming();
    Ref<VehicleController> Target() const;
    bool TargetAimed() const { return bool(Target()); }
    Vec3 TargetPosition() const;
    float TargetDistance() const;  // metres
    int TargetId() const;          // -1: none
    Vec3 AimPointLocalToTarget();
    void ResetGunsight();
    std::vector<Ref<Collider>> boundColliders;  // its hitboxes
    Box GetEntireAimBounds() const;
    float originHeight = 0;          // metres from its lowest part up to its origin, while it stands upright
    BoundsVertZone CritZonePlace{};  // how high its weak spot is
    static bool TryGetHitTarget(const Physics::Hit& hit, Ref<VehicleController>& vehicle);

    // ---- Damage, death and respawn
    virtual int CalcDamage(int attack, bool critHit);  // what a hit takes from it, partly random; only the attacker's device asks
    // Called on the attacker's device when a shell, or a bot's shot, hits its weak spot.
    virtual void OnCritHit(const Ref<VehicleController>& attacker) {}
    // Called on its owner's device for each hit and regeneration. Other devices only learn of their own hits and of shots that hit at once.
    virtual void OnVehicleTakesDamage(const TakenHit& hit) {}
    virtual void OurVehicleTakeDamage() {}                          // after each hit on the player's own vehicle
    virtual void PlayHitSound(Vec3 point) {}                        // on each device, after hits by shells that flew
    virtual void OnArmorGone(int attackerId, ShellType shellType);  // tells everyone that it is destroyed
    virtual void Explode();
    void MakeRespawn(bool restoreLife);  // at a spawn point of its team
    void MakeRespawn(Vec3 position, Quat rotation, bool restoreLife);
    void MakeRespawnForced(bool restoreLife);                              // at the next free point of any team
    virtual void Respawn(Vec3 position, Quat rotation, bool restoreLife);  // what each device then does

    // ---- Consumables
    std::map<int, Shared<BattleConsumable>> consumables;
    Shared<BattleConsumable> GetConsumable(int consumableId);  // null if the player didn't bring it
    Shared<BattleConsumable> SuperWeaponBC();
    virtual Vec3 GetConsumableInstantiatePosition(const std::string& templateName) { return object.Position(); }
    bool UseConsumable(int consumableId);
    bool UseConsumableByIndex(int index);
    bool UseSuperWeaponByIndex(int index);
    std::map<std::string, int> items;                           // spare: always empty
    bool UseItem(const std::string& itemName) { return true; }  // shots cost no items
    void RemoveAllItems();                                      // of `items`, so nothing so far

    void TakeBonus(BonusType bonusType, int amount);  // found on the map

    // Spare: nothing calls these.
    AimPointInfo AimPoint() const;
    virtual float VertAimCapture() const { return 20; }           // metres above and below the line of fire
    int ExperienceBonus() const;                                  // for destroying it
    virtual void BoundPointsToList(std::vector<Vec3>& points) {}  // around its body, in world space
    virtual float CorrectionTime() const { return 0.5f; }         // seconds
    virtual bool NeedCorrectAimY() const { return true; }
    // Copies the template's settings to a bot from `nativeController`, a player's vehicle of the same model.
    virtual void UpdateBotTemplates(const Ref<VehicleController>& nativeController) {}

protected:
    // ---- Creation
    void AddBoundColliders(const Ref<SceneObject>& part);
    virtual void CollectBoundColliders();
    BoundsVertZone DetermineColliderPlace(const Ref<Collider>& collider);
    virtual void OnIamMaster();                          // this device has become the master
    virtual void ReanimateBot();                         // this device runs the bot from now on
    virtual float BotsMassRatio() const { return 100; }  // to its template's mass, so that no player can push a bot aside
    Ref<SceneObject> turret, shotPoint, bodyMeshTransform;
    Ref<Animation> shootAnimation;
    static inline int terrainLayer = 0;  // "Terrain"; ground vehicles look it up

    // ---- Movement
    void StoreVehiclePosition();  // advances the odometer
    Vec3 storedVehiclePosition;

    // ---- Turret and weapons
    bool NoteTurretMovement();  // sends an event when the turret starts or stops turning; true while it stands still
    bool burst = false;         // its gun goes on firing; owners only tell the others when this begins and ends
    float turretSpeed = 0;      // set by the player's controls, degrees a second
    bool isZoomed = false;      // the player looks from its gun
    float lastTurretLocalRotationY = 0;
    bool isTurretIdleFrameBefore = true;
    // Spare: nothing uses these.
    float lastTouchTurretRotation = 0, lastTouchTurretRotationSpeed = 0;
    int turretTouchId = -1;
    Vec2 turretTouchCenter;

    // ---- Reactions
    virtual void OnTargetAimed(const AimedTarget& aim) {}  // by any vehicle
    virtual void PlayExplosionEffect();
    virtual void PlayExplosionSound();
    virtual Shared<AudioClip> CollisionSound() const { return {}; }
    void Collide(Vec3 place);          // its owner's device lets everybody hear the collision; other devices do nothing
    Ref<SceneObject> Ears() const;     // the camera, for sounds that move with it; null if it isn't the player's own vehicle
    virtual void ApplyAvailability();  // after a change of IsAvailable, or of a bot's master
    virtual void OnTankKilledForMain(const Kill& kill);
    virtual void OnMaxSpeedChanged() {}

    // Spare: nothing calls these.
    Routine ParametersRegistration();

private:
    // ---- Creation
    void ReadRecords();
    void PrepareModel();
    void SetNavMeshObstacle();
    void PrepareOwn();
    void InitConsumables(const std::map<int, int>& consumableDict);
    void ComeIntoPlay();
    void Register();
    void RegisterForNet();
    void Subscriptions();
    void OnMainTankAppeared();
    void OnBattleVehicleMaterialsChanged(int playerId);
    void ResetMasks();

    // ---- Values
    friend struct VehicleValue;  // names what happens when one changes
    void BoundArmor();
    void RestartRegeneration();

    // ---- Play
    bool EndIfInactive();
    void ObeyPlayer();
    void OnVehicleExploded(int playerId);
    void OnVehLeavesForMain(int playerId);
    void RespawnCalled(Vec3 position, Quat rotation, bool restoreLife, CallInfo call);
    void CollideCalled(Vec3 place, CallInfo call);
    Routine HearCollision(Vec3 place);
    void Regenerate();

    bool m_isInitialized = false, visible = false;
    bool isAvailable = true;  // so that OnNetInstantiate can take it out of play, which also hides it
    Ref<SceneObject> body;
    float ownMass = 0;         // its template's
    double silentUntil = 0;    // in game time; no collision is told until then
    float inactivityTime = 0;  // seconds since MarkActivity; after GameData::maxInactivityTime, its player has to leave
    CachedValueFrame<float> cachedXAxisControl, cachedYAxisControl, cachedXAxisAltControl, cachedYAxisAltControl;
};
