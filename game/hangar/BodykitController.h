#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

// Gives a vehicle's model its looks, in the hangar and in battle: camouflage, stickers, special objects. So far each model
// keeps those that its template has.
class BodykitController : public Component {
public:
    int VehicleId = 0;  // in the catalogue

    void DrawCamouflage(int camoId) {}
    void DrawDecal(int decalId) {}
    void RefreshDefaultMaterials() {}
    Task<> SpecialObjectsLoading() { co_return; }
    std::vector<Ref<SceneObject>> SpecialObjectTransforms() { return {}; }
};
