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

// The place of one vehicle on the hangar's stage. It holds the vehicle's model only while it is shown.
class HangarVehicle : public Component {
public:
    static constexpr const char *COMING_SOON_NAME = "Tank_ComingSoon", *VEHICLE_POINT = "VehiclePoint", *HANGAR_POINT = "HangarPoint";

    int Id = 0;  // in the catalogue
    Shared<VehicleInfo> Info() const;

    // Of the model; none while there is none.
    Ref<::BodykitController> BodykitController;
    const Ref<HangarVehicleCamParams>& CamParams() const { return camParams; }
    Event<Ref<HangarVehicleCamParams>> CamParamsLoaded;  // also with none, for a model that has none
    Ref<SceneObject> Body();
    Ref<MeshRenderer> BodyRenderer();

    void WhenEnabled() override;
    void WhenDisabled() override;

    // Spare: nothing calls these.
    Shared<Mesh> BodyMeshFilter();
    int IdFromObjectName() const;                                               // throws std::invalid_argument when it holds none
    static std::optional<int> TryParseIdFromObjectName(std::string_view name);  // "07_DV_hangar", "OV_07_hangar"

private:
    void CamParams(Ref<HangarVehicleCamParams> value);

    Task<> LoadGeometry();
    void UnloadGeometry();
    Task<> ChangeMaterials();
    void OnQualityLevelChanged() { ChangeMaterials(); }

    void CorrectVehiclePosition(const Ref<SceneObject>& model);
    Ref<SceneObject> GetVehiclePoint();
    void CenterVehicle();

    Ref<HangarVehicleCamParams> camParams;
    Ref<SceneObject> vehiclePoint, bodyMesh;
    bool isNoVehiclePoint = false;
    QualityManager::Token cts;  // cancels the change of materials that runs
    int unloads = 0;            // so far: a load that began before the latest one is out of date
};
