// How a vehicle joins the battle on this device, and how it leaves.

#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/math/Maths.h"
#include "engine/navigation/NavigationObstacle.h"
#include "engine/objects/Layers.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/Clanmate.h"
#include "game/battle/connection/SecondSelf.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/InstantiationData.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/CloneStates.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleDamage.h"
#include "game/vehicles/base/VehicleLayers.h"
#include "game/vehicles/base/VehicleValue.h"
#include "game/vehicles/consumables/ActiveEffects.h"
#include "game/vehicles/consumables/BattleConsumable.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/effects/VehicleMarker.h"
#include "game/vehicles/looks/BodykitController.h"
#include "game/vehicles/sound/VehicleSounds.h"
#include "game/vehicles/weapons/AimingController.h"
#include "game/world/effects/EffectPoolDispatcher.h"
#include "game/world/quality/QualityManager.h"

using Disconnect::BattleConnectManager;

void VehicleController::WhenWoken() {
    object.Get<NetworkView>()->Answer("Respawn", this, &VehicleController::RespawnCalled);
    object.Get<NetworkView>()->Answer("Collide", this, &VehicleController::CollideCalled);
}

// Takes several frames, because many vehicles may be created at once. After each wait, the battle or the player may be gone.
Task<> VehicleController::OnNetInstantiate(Ref<NetworkView> view) {
    NetView = view;
    ReadRecords();
    PrepareModel();
    IsAvailable(false);  // until it comes into play
    if (!IsMine() && !IsBot() && LeaveForSecondSelf(*data))
        co_return;  // the local player is already in this battle from another device, so this device leaves

    ConfirmClanmate(this);
    Register();
    published->SetPropertyKeys();
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &VehicleController::OnMainTankAppeared);  // may be sent in this frame
    SetMembership();
    co_await NextFrame;
    if (!Alive()) co_return;

    Subscriptions();
    for (auto type : {ShellType::Usual, ShellType::Missile_SACLOS, ShellType::IRCM})
        weapons.emplace(type, Weapon(this, type)).first->second.InstantReload();
    if (IsMain()) PrepareOwn();
    co_await NextFrame;
    if (!Alive()) co_return;

    // The bodykit attaches more parts to the model, so the renderers are collected again.
    bodykitController = object.Get<BodykitController>();
    if (bodykitController) {
        bodykitController->VehicleId = id;
        co_await bodykitController->SpecialObjectsLoading();
        if (!Alive()) co_return;
        RefreshRenderers();
    }
    co_await QualityManager::BattleVehicleMaterialsChanging(&object, DeviceSettings::GraphicsLevel());
    co_await NextFrame;
    if (!Alive()) co_return;
    Dispatcher::Send(EventId::BattleVehicleMaterialsChanged, AboutPlayer{data->playerId});  // only then is its camouflage painted
    sounds->Begin();

    published->Begin();
    PrimaryFireIsOn = SecondaryFireIsOn = true;
    RegisterForNet();
    if (IsBot() && IsMine()) ReanimateBot();

    m_isInitialized = true;
    Peer::Made(*this);
    if (IsMain()) ComeIntoPlay();  // a bot does so by its first respawn, another device's vehicle by its first state
    Dispatcher::Send(EventId::TankJoinedBattle, AboutPlayer{data->playerId});
}

// Spare: nothing calls it.
Routine VehicleController::ParametersRegistration() {
    co_return;
}

void VehicleController::ReadRecords() {
    if (IsBot()) {
        const auto record = InstantiationDataBase::Parse<InstantiationDataBot>(NetView->instantiationData);
        kickBotAt = record->KickBotAt;
        instantiationData = record;
    } else {
        instantiationData = InstantiationDataBase::Parse<InstantiationDataPlayer>(NetView->instantiationData);
    }
    data = instantiationData->VehicleData;
    if (!IsBot()) {
        // A player who returns to this battle keeps the values they had.
        const auto known = BattleController::vehicleData.find(NetView->Owner());
        if (known != BattleController::vehicleData.end()) data = known->second;
        data->playerId = NetView->Owner();
    }
    id = instantiationData->VehicleId;
    if (!IsMine()) {
        limits = VehicleLimits::Of(id);
        limits.Bound(*data);
    }
    SuperWeaponInfo = ConsumableInfo::GetInfo(instantiationData->SuperWeaponId);
    primaryShellInfo = secondaryShellInfo = GunShellInfo::UsualShell();
}

void VehicleController::PrepareModel() {
    RefreshRenderers();
    visible = !renderers.empty() && renderers.front()->Enabled();
    vehicleMarker = object.GetFirstBelow<VehicleMarker>(HiddenToo);
    if (BodyMeshTransform())
        if (const auto mesh = BodyMeshTransform()->GetFirstBelow<MeshRenderer>(HiddenToo)) BodyMesh = mesh->mesh;
    if (BodyMesh) BodyMeshBounds = BodyMesh->Bounds();
    MaxShootAngleCos = std::cos(MaxShootAngle() * Radians);
    if (!ShotPoint()) DT::LogWarning(&object, "Shot point is null!");

    rb = object.Get<RigidBody>();
    rb->centreOfMass = centerOfMass;
    ownMass = rb->mass;
    CollectBoundColliders();
    if (!boundColliders.empty()) originHeight = std::abs(object.Position().y - GetEntireAimBounds().min.y);  // it stands upright now
    if (IsMine() && SpawnPoints::instance) object.Position(SpawnPoints::instance->GetCorrectPosition(this));
    storedVehiclePosition = object.Position();
    cloneStates->Begin();

    if (Bumper()) Bumper()->layer = Layers::Named("TankBumper");
    if (!GameData::IsGame(flying)) SetNavMeshObstacle();
}

// Bots on the ground drive around this obstacle. It gets the size of the bumper, which shows how wide the vehicle is.
void VehicleController::SetNavMeshObstacle() {
    SelfObstacle = object.Get<NavigationObstacle>();
    if (!Bumper()) return;
    if (const auto box = Bumper()->Get<BoxCollider>(); box && SelfObstacle) {
        SelfObstacle->size = box->size;
        SelfObstacle->centre = object.World().PointInside(Bumper()->Position());
    }
}

void VehicleController::Register() {
    // After a reconnection the player keeps their row of the table.
    const auto connection = BattleConnectManager::Instance;
    if (IsMain() && connection && !connection->FirstConnect && connection->MyLastPlayerStat) {
        statistics = connection->MyLastPlayerStat;
        statistics->teamId = data->teamId;
        statistics->playerId = data->playerId;
    } else {
        statistics = Shared<PlayerStat>::Make(data->playerId, data->teamId, data->playerLevel, data->playerName,
                                              data->hideMyFlag ? "" : data->country, data->vip, data->profileId, data->clanName);
    }

    const auto enter = [&](auto& registry, const char* name, auto entry) {
        if (!registry.insert_or_assign(data->playerId, entry).second)
            DT::LogError("[VehicleController] Vehicle with ID '{0}' already exist in {1}. Replace with new one!", data->playerId, name);
    };
    enter(BattleController::allVehicles, "allVehicles", Ref<VehicleController>(this));
    enter(BattleController::vehicleData, "vehicleData", data);
    enter(BattleController::gameStat, "GameStat", statistics);
}

void VehicleController::RegisterForNet() {
    BattleConnectManager::AddNetMessageTarget(&object);  // from now on, its components hear of new masters and the like
}

void VehicleController::PrepareOwn() {
    const auto connection = BattleConnectManager::Instance;
    if (!connection || connection->FirstConnect) Armor(MaxArmor());
    if (connection)
        if (const auto* stored = connection->GetStoredValue<float>("MyOdometer")) Odometer = *stored;

    if (cameraEndPoint && ForCam()) CameraTranslationAxis = (cameraEndPoint->pose.position - ForCam()->pose.position).Normalised();
    InitConsumables(BattleController::battleInventory);
}

void VehicleController::InitConsumables(const std::map<int, int>& consumableDict) {
    for (auto& [consumable, amount] : consumableDict)  // BattleConsumable reads its amount itself
        if (const auto info = ConsumableInfo::GetInfo(consumable)) consumables[consumable] = Shared<BattleConsumable>::Make(this, info);
}

// Another vehicle may have driven to the spawn point in the meantime. This one then appears above it.
void VehicleController::ComeIntoPlay() {
    if (SpawnPoints::CorrectPointForSafeSpawn(&object))
        DT::LogWarning(&object, "Танк {0} пришлось поднять над точкой спауна, т.к. она уже была занята", object.name);
    IsAvailable(true);
}

void VehicleController::CollectBoundColliders() {
    boundColliders.clear();
    for (auto& part : {Body(), Turret()}) AddBoundColliders(part);
    const auto spot = std::ranges::find_if(boundColliders, [](auto& collider) { return collider->object.tag == "CritZone"; });
    CritZonePlace = spot == boundColliders.end() ? BoundsVertZone::None : DetermineColliderPlace(*spot);
}

BoundsVertZone VehicleController::DetermineColliderPlace(const Ref<Collider>& collider) {
    const float middle = GetEntireAimBounds().Centre().y;
    const Box bounds = collider->Bounds();
    return bounds.min.y > middle ? BoundsVertZone::Top : bounds.max.y < middle ? BoundsVertZone::Bottom : BoundsVertZone::Center;
}

void VehicleController::AddBoundColliders(const Ref<SceneObject>& part) {
    if (!part) return;
    for (auto& collider : part->GetBelow<Collider>())
        if (collider->Enabled() && !collider->trigger &&
            std::find(boundColliders.begin(), boundColliders.end(), collider) == boundColliders.end())
            boundColliders.push_back(collider);
}

void VehicleController::Subscriptions() {
    using enum EventId;
    damage->Subscribe();
    Dispatcher::Subscribe(VehicleExploded, this, &VehicleController::OnVehicleExploded);
    Dispatcher::Subscribe(EventId::TargetAimed, this, &VehicleController::OnTargetAimed);
    Dispatcher::Subscribe(NowImMaster, this, &VehicleController::OnIamMaster);
    layers->Subscribe();
    Dispatcher::Subscribe(BattleVehicleMaterialsChanged, this, &VehicleController::OnBattleVehicleMaterialsChanged);
    Dispatcher::Subscribe(BattleStickerDrawn, this, &VehicleController::RefreshRenderers);
    if (IsBot()) Dispatcher::Subscribe(NetRoomCustomPropertiesChanged, this, [this] { published->RoomPropsChanged(); });
    if (!IsMain()) return;
    aimingController->Subscribe();
    Dispatcher::Subscribe(BeforeReconnecting, this, [this] { effects->OnReconnect(); });
    Dispatcher::Subscribe(BeforeReconnecting, this, &VehicleController::ResetGunsight);
    Dispatcher::Subscribe(TankKilled, this, &VehicleController::OnTankKilledForMain);
    Dispatcher::Subscribe(TankLeftTheGame, this, &VehicleController::OnVehLeavesForMain);
    Dispatcher::Subscribe(ZoomStateChanged, this, [this](bool zoomed) { isZoomed = zoomed; });
}

// From now on the player's friends and enemies are known. Destroyed vehicles stay in the parallel world.
void VehicleController::OnMainTankAppeared() {
    SetMembership();
    layers->IsInParallelWorld(!isAvailable);
}

// Vehicles get their layers one after the other. The masks depend on all of them, so they are set afterwards.
void VehicleController::SetMembership() {
    if (layers->SetMembership()) CallAfter(0, &VehicleController::ResetMasks);
}

void VehicleController::ResetMasks() {
    layers->ResetMasks();
}

void VehicleController::OnBattleVehicleMaterialsChanged(int playerId) {
    if (playerId != data->playerId) return;
    if (!bodykitController) return;
    bodykitController->RefreshDefaultMaterials();
    if (HasSticker()) bodykitController->DrawDecal(data->decalId);
    if (HasCamouflage()) bodykitController->DrawCamouflage(data->patternId);
}

// The last master may have made the bot slow, harmless or nearly invulnerable, so it gets back the values that it was created with. It
// isn't repaired. A new bot still has those values.
static void ForgetLastMaster(VehicleController& bot) {
    bot.effects->CancelAllEffects();
    TankData first = *InstantiationDataBase::Parse<InstantiationDataBot>(bot.NetView->instantiationData)->VehicleData;
    VehicleLimits::Of(bot.id).Bound(first);
    first.takenDamageRatio = 1;  // these limits only cover values from the catalogue
    for (const VehicleValue& value : VehicleValue::All()) {
        const bool isRestored = value.effects == VehicleValue::Effects::ArePublished && value.type != VehicleEffect::ParameterType::Armor;
        if (!isRestored || value.Get(*bot.data) == value.Get(first)) continue;
        bot.SetParameter(value.type, value.Get(first));
        bot.published->Publish(value.key, value.ToNet(*bot.data));
    }
}

// The new master takes over all bots. A bot that is still being set up is taken over at the end of OnNetInstantiate.
void VehicleController::OnIamMaster() {
    if (!IsBot() || !m_isInitialized) return;
    ApplyAvailability();  // physics now moves it here
    ReanimateBot();
}

void VehicleController::ReanimateBot() {
    ForgetLastMaster(*this);
    rb->mass = ownMass * BotsMassRatio();
}

void VehicleController::WhenDestroyed() {
    BattleConnectManager::RemoveNetMessageTarget(&object);
    if (!data) return;  // it never joined the battle
    if (IsMain() && BattleConnectManager::Instance) BattleConnectManager::Instance->StoreValue("MyOdometer", Odometer);

    // After a reconnection the player may have another vehicle already.
    const auto current = BattleController::Vehicle(data->playerId);
    const bool replaced = current && current != this;

    // Let the effects at its muzzles finish.
    for (auto& point : shootEffectPoints)
        if (point)
            for (auto& effect : point->Children()) effect->Parent(EffectPoolDispatcher::GetEffectsParent(), /*keepWorldPose=*/true);

    if (IsBot()) {
        Dispatcher::Send(EventId::OffLayerInTeamMask, BotLayer{data->teamId, OwnLayer()});
        Dispatcher::Send(EventId::TankOutOfTime, AboutPlayer{data->playerId});  // a bot never comes back, so its battle is over
    }
    if (!replaced) Dispatcher::Send(EventId::TankLeftTheGame, AboutPlayer{data->playerId});
}
