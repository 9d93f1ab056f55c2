#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Material;
class MeshRenderer;
class VehicleController;
struct DrawnBodykit;

// Lets vehicles of one model and camouflage share their painted materials, so that they are drawn together, and announces each
// vehicle whose materials are final with BattleVehicleMaterialsPooled. One stands in every battle scene.
class MaterialPool : public Component {
public:
    static constexpr int MATERIALS_PER_FRAME = 20;
    static constexpr const char* SHARED_SUFFIX = " (shared)";

    // The material is renamed to its key: "hull (shared)", or with its id "hull (shared) (id)". The first one of a key stays in the pool.
    static void Add(const Shared<Material>& material);
    static void AddUnique(const Shared<Material>& material, const std::string& id);

    // The pooled one of its name, else itself. Since AddUnique that name has the id in it.
    static Shared<Material> Get(const Shared<Material>& material);
    static Shared<Material> GetUnique(const Shared<Material>& material, const std::string& id) { return Get(material); }

    static Task<> BattleVehicleMaterialsPoolingAsync(Ref<VehicleController> vehicle);

    void WhenWoken() override;

private:
    using Renderers = std::vector<Ref<MeshRenderer>>;

    static Task<> CollectVehicleMaterials(Renderers renderers, Ref<VehicleController> vehicle);
    static Task<> ReplaceVehicleMaterials(Renderers renderers, Ref<VehicleController> vehicle);
    static void AddAs(const std::string& key, const Shared<Material>& material);

    void OnBattleVehicleMaterialsChanged(int playerId);
    void OnBattleCamouflageDrawn(const DrawnBodykit& drawn);

    static inline Ref<MaterialPool> instance;
    std::map<std::string, Shared<Material>> materials;
};
