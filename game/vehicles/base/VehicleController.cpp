#include "game/vehicles/base/VehicleController.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/Frustum.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/math/Maths.h"
#include "engine/physics/RigidBody.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/CloneStates.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleDamage.h"
#include "game/vehicles/base/VehicleLayers.h"
#include "game/vehicles/base/VehicleValue.h"
#include "game/vehicles/consumables/ActiveEffects.h"
#include "game/vehicles/effects/VehicleMarker.h"
#include "game/vehicles/sound/VehicleSounds.h"
#include "game/vehicles/weapons/AimingController.h"

SCENE_CLASS(VehicleController, Component, explosionTemplate, shotTemplate, hitTemplate, lookPoint, cameraEndPoint, forCam,
            shootEffectPoints, engineSound, turretRotationSound, explosionSound, respawnSound, shotSound, blowSound, maxSpeed, centerOfMass,
            continuousFire, shotCorrection, turretRotationSpeedQualifier, rotationSpeedQualifier)

VehicleController::VehicleController()
    : published(std::make_unique<PublishedValues>(*this)),
      cloneStates(std::make_unique<CloneStates>(*this)),
      layers(std::make_unique<VehicleLayers>(*this)),
      damage(std::make_unique<VehicleDamage>(*this)),
      effects(std::make_unique<ActiveEffects>(*this)),
      aimingController(std::make_unique<AimingController>(this)),
      sounds(std::make_unique<VehicleSounds>(*this)) {}

VehicleController::~VehicleController() = default;

// Identity.

bool VehicleController::IsMine() const {
    return NetView && NetView->IsMine();
}

// While the connection is down, nobody owns the view, so the player's number decides. With a connection it mustn't, because in the next
// room another player may have that number.
bool VehicleController::IsMain() const {
    if (!data || !NetView || IsBot()) return false;
    return IsMine() || (!Realtime().CurrentRoom() && data->playerId == BattleController::MyPlayerId());
}

bool VehicleController::IsBot() const {
    return NetView && ViewIds::Owner(NetView->Id()) == 0;
}

int VehicleController::OwnerId() const {
    return IsBot() ? Realtime().MasterNumber() : data->playerId;
}

bool VehicleController::IsMadeHere() const {
    return ViewIds::Maker(NetView->Id()) == Realtime().LocalPlayerNumber();
}

Shared<VehicleInfo> VehicleController::VehicleInfo() const {
    const auto found = GameData::vehicleInfos.find(id);
    return found == GameData::vehicleInfos.end() ? nullptr : found->second;
}

int VehicleController::VehicleGroup() const {
    const auto info = VehicleInfo();
    return info ? info->vehicleGroup : 0;
}

bool VehicleController::AreFriends(const Ref<VehicleController>& vehicle1, const Ref<VehicleController>& vehicle2) {
    if (!vehicle1 || !vehicle2 || vehicle1 == vehicle2) return false;
    switch (GameData::Mode()) {
        case GameData::GameMode::Team:
            return vehicle1->data->teamId == vehicle2->data->teamId;
        case GameData::GameMode::Deathmatch:
            return AreClanmates(vehicle1, vehicle2);
        default:
            DT::LogError("Unknown GameMode");
            return false;
    }
}

bool VehicleController::AreClanmates(const Ref<VehicleController>& vehicle1, const Ref<VehicleController>& vehicle2) {
    if (!vehicle1 || !vehicle2 || vehicle1 == vehicle2) return false;
    return !vehicle1->data->clanName.empty() && vehicle1->data->clanName == vehicle2->data->clanName;
}

bool VehicleController::IsMainsFriend() {
    return AreFriends(BattleController::MyVehicle(), this);
}

int VehicleController::ExperienceBonus() const {
    return MiscTools::Round(int(MaxArmor() / 10.5f), 5);
}

bool VehicleController::DoubleExperience() {
    const auto& doubled = ProfileInfo::doubleExpVehicles;
    return IsMain() && std::find(doubled.begin(), doubled.end(), ProfileInfo::currentVehicle) != doubled.end();
}

void VehicleController::Log(const std::string& message) {
    const Vec3 at = object.Position();
    DT::Log("[VehiclesController] {0}{1} ({2}, {3}, {4}) | {5}", IsBot() ? "bot" : "plr", data ? data->playerId : 0, at.x, at.y, at.z,
            message);
}

// Values in `data`.

float VehicleController::GetParameterForCalc(ParameterType parameter) {
    if (parameter == ParameterType::Armor) return MaxArmor();  // effects are relative to the full armour
    const VehicleValue* row = VehicleValue::Of(parameter);
    return row ? float(row->Get(*data)) : 0;
}

void VehicleController::SetParameter(ParameterType parameter, double value) {
    const VehicleValue* row = VehicleValue::Of(parameter);
    if (!row) return;
    if (row->negative == VehicleValue::Negative::BecomesZero) value = std::fmax(value, 0);
    if (row->negative == VehicleValue::Negative::BecomesPositive) value = std::abs(value);
    if (row->IsFromCatalogue()) value = std::fmin(value, row->Get(limits));
    row->Set(*data, row->IsWhole() ? std::nearbyint(value) : value);
    if (row->changed) (this->*row->changed)();
}

void VehicleController::BoundArmor() {
    data->armor = std::clamp(data->armor, 0, std::max(data->maxArmor, 0));
}

// Model.

Ref<SceneObject> VehicleController::Body() {
    if (!body) body = object.Child("Body");
    if (!body) body = object.Child("Mesh");
    return body;
}

Ref<SceneObject> VehicleController::BodyMeshTransform() {
    if (!bodyMeshTransform) bodyMeshTransform = object.Child("Mesh_Body");
    if (!bodyMeshTransform) bodyMeshTransform = Body();
    return bodyMeshTransform;
}

Ref<SceneObject> VehicleController::FindShotPoint(const std::string& path) {
    if (const auto point = object.Child(path)) return point;
    DT::LogError(&object, "Suitable shot point transform not found at '{0}'! Default ShotPoint returned.", path);
    return ShotPoint();
}

Ref<SceneObject> VehicleController::ForCam() {
    if (!forCam && Turret()) forCam = Turret()->Child("ForCamera");
    return forCam;
}

// The offset doesn't turn with the vehicle, so the nameplate stays above one that leans. Players who fly may be upside down themselves, so
// for them it is above the vehicle as seen on the screen. Otherwise it would cover the vehicle.
Vec3 VehicleController::IndicatorPointPosition() {
    const Vec3 above = IndicatorPoint() ? IndicatorPoint()->pose.position : IndicatorDeltaOffset();
    const auto camera = GameData::IsGame(flying) ? Camera::Main() : nullptr;
    return object.Position() + (camera ? camera->object.Rotation().Up() * above.Length() : above);
}

void VehicleController::RefreshRenderers() {
    renderers = object.GetBelow<ObjectRenderer>(HiddenToo);
}

void VehicleController::IsVisible(bool value) {
    if (visible == value) return;
    visible = value;
    std::erase_if(renderers, [](auto& renderer) { return !renderer; });
    for (auto& renderer : renderers) renderer->Enabled(value);
}

bool VehicleController::IsSeenByCamera() const {
    const auto camera = Camera::Main();
    return camera && visible && !renderers.empty() && renderers.front() && Frustum(camera->View()).Sees(renderers.front()->Bounds());
}

bool VehicleController::IsMarked() const {
    return vehicleMarker && vehicleMarker->IsMarked();
}

void VehicleController::IsMarked(bool value) {
    if (vehicleMarker) vehicleMarker->SetMarked(value);
}

// Movement.

Vec3 VehicleController::Velocity() const {
    return rb->Velocity();
}

Vec3 VehicleController::AngularVelocity() const {
    return IsMine() ? rb->Spin() : cloneStates->spin.AngularVelocity();
}

Vec3 VehicleController::LocalVelocity() const {
    return object.World().DirectionInside(Velocity());
}

Vec3 VehicleController::LocalAngularVelocity() const {
    return object.World().DirectionInside(AngularVelocity());
}

float VehicleController::CurrentSpeedRatio() const {
    const float fastest = TopSpeed();
    return fastest > 0 ? LocalVelocity().z / fastest : 0;
}

// The game server may replace the ratios of each kind.
float VehicleController::SpeedRatio() const {
    return HelpTools::Approximately(GameData::speedRatio, 0.f) ? SpeedRatioLegacy() : GameData::speedRatio;
}

float VehicleController::OdometerRatio() const {
    return HelpTools::Approximately(GameData::odometerRatio, 0.f) ? OdometerRatioLegacy() : GameData::odometerRatio;
}
