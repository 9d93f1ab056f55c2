#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class Material;
class SceneRenderer;

// Gives a vehicle's model its looks, in the hangar and in battle: its camouflage, and in time stickers and special objects.
class BodykitController : public Component {
public:
    int VehicleId = 0;  // in the catalogue

    Task<> DrawCamouflage(int camoId);  // one without looks, such as 0, takes the camouflage away
    void DrawDecal(int decalId) {}
    void RefreshDefaultMaterials() { unpainted.clear(); }  // the model has others now
    void RefreshCurrentMaterials() { DrawCamouflage(currentCamoId); }
    Task<> SpecialObjectsLoading() { co_return; }
    std::vector<Ref<SceneObject>> SpecialObjectTransforms() { return {}; }

    Ref<SceneObject> Shield();  // of the model; most have none
    void ShowShield(bool active, float duration);

private:
    void ShowShieldHVR(float duration);

    Ref<SceneObject> shield;
    int currentCamoId = 0;
    std::vector<std::pair<Ref<SceneRenderer>, std::vector<Shared<Material>>>> unpainted;  // the materials before the camouflage
};
