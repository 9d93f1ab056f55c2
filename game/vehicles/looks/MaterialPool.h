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

// Lets vehicles with the same model and camouflage share their painted materials, so that they are drawn together. Sends
// BattleVehicleMaterialsPooled for each vehicle whose materials are final. Every battle scene has one.
class MaterialPool : public Component {
public:
    static constexpr int MATERIALS_PER_FRAME = 20;
    static constexpr const char* SHARED_SUFFIX = " (shared)";

    // Renames the material to its key, "hull (shared) (id)". Of several with the same key, the first stays in the pool.
    static void AddUnique(const Shared<Material>& material, const std::string& id);

    // Returns the pooled material with this name, otherwise the material itself. After AddUnique, the name contains the id.
    static Shared<Material> Get(const Shared<Material>& material);
    static Shared<Material> GetUnique(const Shared<Material>& material, const std::string& id) { return Get(material); }

    static Task<> BattleVehicleMaterialsPoolingAsync(Ref<VehicleController> vehicle);

    void WhenWoken() override;

    // Spare: nothing calls this.
    static void Add(const Shared<Material>& material);  // like AddUnique, with the key "hull (shared)"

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
