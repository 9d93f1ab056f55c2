#include "game/hangar/stage/HangarVehicle.h"

#include <charconv>
#include <stdexcept>

#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/objects/Scenes.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/hangar/pages/GameInfo.h"
#include "game/hangar/pages/HangarController.h"
#include "game/hangar/stage/HangarCameraController.h"
#include "game/hangar/stage/HangarVehicleCamParams.h"
#include "game/hangar/stage/VehicleStorage.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/Edition.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"
#include "game/vehicles/looks/BodykitController.h"

Shared<VehicleInfo> HangarVehicle::Info() const {
    return GameData::vehicleInfos.at(Id);
}

void HangarVehicle::WhenEnabled() {
    if (Id <= 0) return;
    LoadGeometry();
    Dispatcher::Subscribe(EventId::QualityLevelChanged, this, &HangarVehicle::OnQualityLevelChanged);
}

void HangarVehicle::WhenDisabled() {
    if (Id <= 0) return;
    UnloadGeometry();
    Dispatcher::Unsubscribe(EventId::QualityLevelChanged, this, &HangarVehicle::OnQualityLevelChanged);
}

Task<> HangarVehicle::LoadGeometry() {
    if (!HangarController::Instance) co_return DT::LogError("HangarController.Instance is null!!! exit LoadGeometry()");
    const auto isWanted = [this, began = unloads] { return Alive() && unloads == began; };

    // 1. Load the model, unless another vehicle was selected in the meantime. If this vehicle is selected again, a later load shows it.
    const std::string assetName = Info()->IsComingSoon() ? COMING_SOON_NAME : Info()->TemplateNameHangar();
    const std::string bundle = HelpTools::GameBundle("vehicleshangar");
    const auto modelTemplate = co_await ContentBundles::ContentBundleManager::LoadTemplateAsync(bundle, assetName);
    if (!Alive()) co_return;
    if (!modelTemplate) co_return DT::LogError("The hangar can't show a vehicle: {0} gave no {1}", bundle, assetName);
    if (!isWanted()) {
        const auto inView = VehicleStorage::Selected();
        co_return DT::Log("The loading of {0} is ignored: {1} was selected meanwhile", assetName, inView ? inView->object.name : "none");
    }
    const auto model = modelTemplate->Copy(&object);
    CorrectVehiclePosition(model);
    CamParams(model->GetFirstBelow<HangarVehicleCamParams>());

    // 2. Attach its extra parts.
    BodykitController = model->Get<::BodykitController>();
    if (BodykitController) {
        BodykitController->VehicleId = Id;
        BodykitController->RefreshDefaultMaterials();
        co_await BodykitController->SpecialObjectsLoading();
        if (!isWanted()) co_return;
    }
    CenterVehicle();

    // 3. If the player owns the vehicle, apply their upgrades.
    const auto owned = ProfileInfo::vehicleUpgrades.find(Id);
    if (owned == ProfileInfo::vehicleUpgrades.end() || !owned->second) co_return;  // the event below only serves to show bought modules
    if (BodykitController) {
        BodykitController->DrawCamouflage(owned->second->CamouflageId());
        BodykitController->DrawDecal(owned->second->DecalId());
    }
    co_await ChangeMaterials();
    if (isWanted()) Dispatcher::Send(EventId::HangarVehicleGeometryLoaded, EventInfo_I(Id));
}

void HangarVehicle::UnloadGeometry() {
    unloads++;
    if (cts) cts->requested = true;
    TransformExtensions::DestroyChildren(&object);
    BodykitController = {};
    camParams = {};
    bodyMesh = {};
}

Task<> HangarVehicle::ChangeMaterials() {
    if (cts) cts->requested = true;
    cts = QualityManager::Token::Make();
    co_await QualityManager::HangarVehicleMaterialsChanging(&object, DeviceSettings::GraphicsLevel(), cts);
    if (Alive()) RefreshCamo();
}

// Paints the camouflage onto the new materials.
void HangarVehicle::RefreshCamo() {
    if (!BodykitController) return;
    BodykitController->RefreshDefaultMaterials();
    BodykitController->RefreshCurrentMaterials();
}

void HangarVehicle::CamParams(Ref<HangarVehicleCamParams> value) {
    camParams = value;
    CamParamsLoaded(value);
}

// Aligns the model's own point with that of the stage.
void HangarVehicle::CorrectVehiclePosition(const Ref<SceneObject>& model) {
    const auto stage = GetVehiclePoint(), own = model->Child(HANGAR_POINT);
    if (!stage || !own) return;
    model->Position(model->Position() + stage->Position() - own->Position());
    model->Rotation(Quat::Euler(stage->Rotation().EulerAngles() - own->Rotation().EulerAngles() + model->Rotation().EulerAngles()));
}

Ref<SceneObject> HangarVehicle::GetVehiclePoint() {
    if (vehiclePoint || isNoVehiclePoint) return vehiclePoint;
    // Either hangar will do: the VIP hangar stays for a while after the VIP status has expired.
    const auto hangar = [](bool isVip) {
        return Scripts::Common::GameInfo::GetHangarSceneSceneObjectName(GameData::CurInterface(), isVip);
    };
    for (const auto& root : Scenes::Roots())
        if (root->name == hangar(true) || root->name == hangar(false)) vehiclePoint = root->Child(VEHICLE_POINT);
    isNoVehiclePoint = !vehiclePoint;
    return vehiclePoint;
}

// Otherwise the camera would orbit a point beside the hull.
void HangarVehicle::CenterVehicle() {
    if (Edition::Current().models.areCentred || !HangarCameraController::Instance || !BodyRenderer()) return;
    const Vec3 shift = HangarCameraController::Instance->InitialPosition() - BodyRenderer()->Bounds().Centre();
    object.Position(object.Position() + Vec3{shift.x, 0, shift.z});
}

Ref<SceneObject> HangarVehicle::Body() {
    if (bodyMesh) return bodyMesh;
    for (const auto& renderer : object.GetBelow<MeshRenderer>(HiddenToo)) {
        const auto parent = renderer->object.Parent();
        if (renderer->object.name == "Body" || (parent && parent->name == "Mesh_Body")) return bodyMesh = &renderer->object;
    }
    return {};
}

Ref<MeshRenderer> HangarVehicle::BodyRenderer() {
    return Body() ? bodyMesh->Get<MeshRenderer>() : Ref<MeshRenderer>();
}

Shared<Mesh> HangarVehicle::BodyMeshFilter() {
    return Body() ? BodyRenderer()->mesh : Shared<Mesh>();
}

int HangarVehicle::IdFromObjectName() const {
    if (const auto id = TryParseIdFromObjectName(object.name)) return *id;
    throw std::invalid_argument("'" + object.name + "' holds no vehicle's id");
}

std::optional<int> HangarVehicle::TryParseIdFromObjectName(std::string_view name) {
    std::string_view piece = name.substr(0, name.find('_'));
    if (piece.find(GameData::GetInterfaceShortName(Interface::Orvalis)) != piece.npos) {
        name.remove_prefix(std::min(name.size(), piece.size() + 1));
        piece = name.substr(0, name.find('_'));
    }
    int id = 0;
    const auto [end, error] = std::from_chars(piece.data(), piece.data() + piece.size(), id);
    return error == std::errc() && end == piece.data() + piece.size() ? std::optional(id) : std::nullopt;
}
