#pragma once

#include <optional>
#include <string_view>

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/world/quality/QualityManager.h"

class BodykitController;
class HangarVehicleCamParams;
class Mesh;
class MeshRenderer;
struct VehicleInfo;

// The place of one vehicle on the hangar's stage. The vehicle's model is loaded only while it is visible.
class HangarVehicle : public Component {
public:
    static constexpr const char *COMING_SOON_NAME = "Tank_ComingSoon", *VEHICLE_POINT = "VehiclePoint", *HANGAR_POINT = "HangarPoint";

    int Id = 0;  // in the catalogue; 0: not set yet, so there is nothing to load
    Shared<VehicleInfo> Info() const;

    // These belong to the model. They are null while it isn't loaded.
    Ref<::BodykitController> BodykitController;
    const Ref<HangarVehicleCamParams>& CamParams() const { return camParams; }
    Event<Ref<HangarVehicleCamParams>> CamParamsLoaded;  // with null if the model has none
    Ref<SceneObject> Body();
    Ref<MeshRenderer> BodyRenderer();

    void WhenEnabled() override;
    void WhenDisabled() override;

    // Spare: nothing calls these.
    Shared<Mesh> BodyMeshFilter();
    int IdFromObjectName() const;                                               // throws std::invalid_argument if it contains none
    static std::optional<int> TryParseIdFromObjectName(std::string_view name);  // "07_DV_hangar", "OV_07_hangar"

private:
    void CamParams(Ref<HangarVehicleCamParams> value);

    Task<> LoadGeometry();
    void UnloadGeometry();
    Task<> ChangeMaterials();
    void RefreshCamo();
    void OnQualityLevelChanged() { ChangeMaterials(); }

    void CorrectVehiclePosition(const Ref<SceneObject>& model);
    Ref<SceneObject> GetVehiclePoint();
    void CenterVehicle();

    Ref<HangarVehicleCamParams> camParams;
    Ref<SceneObject> vehiclePoint, bodyMesh;
    bool isNoVehiclePoint = false;
    QualityManager::Token cts;  // cancels the current change of materials
    int unloads = 0;            // how often the model was unloaded. A load that began before the latest time is obsolete
};
