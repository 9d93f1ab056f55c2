#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/options/GraphicsLevel.h"

class Material;
class MaterialSwitcher;
class MeshRenderer;

ENUM(MaterialQualityLevel, mobile_default, mobile_max, pc_max)

namespace DeviceSettings {
Task<> ChangeLevelMaterials();  // fits the scenery to the graphics level
Task<> SetQuality();            // applies the graphics level, and sends QualitySettingsChanged even if it is the same
}

// Holds the quality of the picture, reports its changes, and adapts the materials of scenery and vehicles, a few in each frame. An object
// has either MaterialSwitchers or, in some editions, materials with variants in the bundle "materials", whose names differ in their
// suffixes: hull_min, hull_max.
class QualityManager : public Component {
public:
    static constexpr int RENDERER_CHANGES_PER_FRAME_LEVEL_OBJECT = 20, RENDERER_CHANGES_PER_FRAME_VEHICLE_BATTLE = 10;
    // No level asks for "_Umax": a material with this suffix is replaced by one of the others.
    static constexpr const char *MIN_QUALITY_SUFFIX = "_min", *MAX_QUALITY_SUFFIX = "_max", *UMAX_QUALITY_SUFFIX = "_Umax";
    static constexpr const char* INSTANCE_SUFFIX = " (Instance)";

    // The caller can use a token (the parameter `cts`) to cancel a change of materials.
    struct Cancellation {
        bool requested = false;
    };
    using Token = Shared<Cancellation>;

    static inline int CurrentQualityLevel = 0;  // of QualityLevels; SetQuality makes it the GraphicsLevel that the player has chosen

    static std::string QualitySuffix();  // the suffix of the names of shell templates
    static void SetQualityLevel(int newLevel);

    static Task<> ObjectMaterialsChanging(Ref<SceneObject> obj, Token cts = {});
    static Task<> HangarVehicleMaterialsChanging(Ref<SceneObject> obj, GraphicsLevel graphicsLevel, Token cts);
    static Task<> BattleVehicleMaterialsChanging(Ref<SceneObject> obj, GraphicsLevel graphicsLevel, Token cts = {});
    static Task<> ChangeMaterials(Ref<MeshRenderer> renderer, MaterialQualityLevel qualityLevel);

    static bool CheckMaterialNeedsReplacement(std::string materialName, const std::string& targetQualitySuffix);
    static std::string GetMaterialQualitySuffix(MaterialQualityLevel qualityLevel);
    // Despite this function's name, returns a name with a suffix: `qualitySuffix` instead of the old one.
    static std::string GetMaterialClearName(std::string materialName, const std::string& qualitySuffix);

    void WhenWoken() override;

    // Spare: nothing calls these.
    static Task<> ChangeMaterialsInScene(MaterialQualityLevel qualityLevel);

private:
    static Task<> MaterialsSetting(Ref<SceneObject> obj, GraphicsLevel graphicsLevel, Token cts, int rendererChangesPerFrame);
    static Task<> MaterialsSwitching(std::vector<Ref<MaterialSwitcher>> materialSwitchers, Token cts);
    static Task<Shared<Material>> MaterialLoading(Shared<Material> sharedMaterial, std::string materialName);

    static inline Ref<QualityManager> instance;
    // Each variant is loaded once. A bundle answers only in a later frame, so a vehicle that waited for dozens would appear a second late.
    std::map<std::string, Shared<Material>> variants;
};
