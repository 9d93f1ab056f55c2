#include "game/world/quality/QualityManager.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "engine/objects/Scenes.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Format.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/options/Edition.h"
#include "game/options/GameData.h"
#include "game/options/Interface.h"
#include "game/world/quality/MaterialSwitcher.h"

SCENE_CLASS(QualityManager, Component)

void QualityManager::WhenWoken() {
    if (instance) return Destroy();
    instance = this;
    CurrentQualityLevel = QualityLevels::Current();
    object.KeepAcrossScenes();
}

void QualityManager::SetQualityLevel(int newLevel) {
    if (newLevel == CurrentQualityLevel) return;
    QualityLevels::Current(newLevel);
    CurrentQualityLevel = newLevel;
    Dispatcher::Send(EventId::QualityLevelChanged, EventInfo_I(newLevel));
}

std::string QualityManager::QualitySuffix() {
    return CurrentQualityLevel < int(GraphicsLevel::normalQuality) ? MIN_QUALITY_SUFFIX : MAX_QUALITY_SUFFIX;
}

// ---- Whole objects

static constexpr int allInOneFrame = 0;  // instead of a number of renderers per frame

Task<> QualityManager::ObjectMaterialsChanging(Ref<SceneObject> obj, Token cts) {
    return MaterialsSetting(obj, DeviceSettings::GraphicsLevel(), cts, RENDERER_CHANGES_PER_FRAME_LEVEL_OBJECT);
}

Task<> QualityManager::HangarVehicleMaterialsChanging(Ref<SceneObject> obj, GraphicsLevel graphicsLevel, Token cts) {
    return MaterialsSetting(obj, graphicsLevel, cts, allInOneFrame);
}

Task<> QualityManager::BattleVehicleMaterialsChanging(Ref<SceneObject> obj, GraphicsLevel graphicsLevel, Token cts) {
    return MaterialsSetting(obj, graphicsLevel, cts, RENDERER_CHANGES_PER_FRAME_VEHICLE_BATTLE);
}

Task<> QualityManager::ChangeMaterialsInScene(MaterialQualityLevel qualityLevel) {
    for (const auto& renderer : Scenes::FindAll<MeshRenderer>()) co_await ChangeMaterials(renderer, qualityLevel);
}

static bool Cancelled(const QualityManager::Token& cts) {
    return cts && cts->requested;
}

Task<> QualityManager::MaterialsSetting(Ref<SceneObject> obj, GraphicsLevel graphicsLevel, Token cts, int rendererChangesPerFrame) {
    // 1. Switchers know their materials themselves.
    if (!obj) co_return;
    if (auto switchers = obj->GetBelow<MaterialSwitcher>(); !switchers.empty())
        co_return co_await MaterialsSwitching(std::move(switchers), cts);

    // 2. Other materials may have variants by name. The better ones are used above normalQuality. Shells use theirs from normalQuality on
    // (QualitySuffix).
    if (!Edition::Current().models.haveQualityVariants) co_return;
    const auto level =
        graphicsLevel > GraphicsLevel::normalQuality ? MaterialQualityLevel::mobile_max : MaterialQualityLevel::mobile_default;
    const auto renderers = obj->GetBelow<MeshRenderer>(HiddenToo);
    for (int i = 0; i < std::ssize(renderers) && !Cancelled(cts); ++i) {
        if (rendererChangesPerFrame != allInOneFrame && i % rendererChangesPerFrame == 0) co_await NextFrame;
        co_await ChangeMaterials(renderers[i], level);
    }
}

// The player may change the settings in the meantime, so each switcher uses their current value. After a cancellation, one more
// may still switch.
Task<> QualityManager::MaterialsSwitching(std::vector<Ref<MaterialSwitcher>> materialSwitchers, Token cts) {
    for (const auto& switcher : materialSwitchers) {
        if (switcher) switcher->Switch(DeviceSettings::GraphicsLevel());
        if (Cancelled(cts)) co_return;
        co_await NextFrame;
    }
}

// ---- Variants by name

// The renderer gets all its materials at once, so that nobody sees it half switched. If a variant is missing, the old material stays.
Task<> QualityManager::ChangeMaterials(Ref<MeshRenderer> renderer, MaterialQualityLevel qualityLevel) {
    if (!renderer) co_return;
    auto materials = renderer->sharedMaterials;
    const std::string suffix = GetMaterialQualitySuffix(qualityLevel);
    for (auto& material : materials) {
        if (!material || !CheckMaterialNeedsReplacement(material->name, suffix)) continue;
        if (const auto variant = co_await MaterialLoading(material, GetMaterialClearName(material->name, suffix))) material = variant;
    }
    if (renderer) renderer->sharedMaterials = std::move(materials);
}

Task<Shared<Material>> QualityManager::MaterialLoading(Shared<Material> sharedMaterial, std::string materialName) {
    // A safeguard that never applies: ChangeMaterials only asks for variants with another name than the material in use.
    if (materialName.substr(materialName.rfind('/') + 1) == sharedMaterial->name) co_return nullptr;
    if (const auto known = instance->variants.find(materialName); known != instance->variants.end()) co_return known->second;
    const auto loaded = co_await ContentBundles::ContentBundleManager::LoadGameAssetAsync<Material>("materials", materialName);
    if (loaded && instance) instance->variants[materialName] = loaded;
    if (!loaded) DT::LogError("Material '{0}' doesn't loaded! Current material: '{1}'.", materialName, sharedMaterial->name);
    co_return loaded;
}

static void RemoveAll(std::string& name, std::string_view part) {
    for (size_t at = name.find(part); at != std::string::npos; at = name.find(part, at)) name.erase(at, part.size());
}

bool QualityManager::CheckMaterialNeedsReplacement(std::string materialName, const std::string& targetQualitySuffix) {
    RemoveAll(materialName, INSTANCE_SUFFIX);
    if (materialName.ends_with(targetQualitySuffix)) return false;
    return materialName.ends_with(MIN_QUALITY_SUFFIX) || materialName.ends_with(MAX_QUALITY_SUFFIX) ||
           materialName.ends_with(UMAX_QUALITY_SUFFIX);
}

std::string QualityManager::GetMaterialQualitySuffix(MaterialQualityLevel qualityLevel) {
    const bool best = qualityLevel == MaterialQualityLevel::mobile_max || qualityLevel == MaterialQualityLevel::pc_max;
    return best ? MAX_QUALITY_SUFFIX : MIN_QUALITY_SUFFIX;
}

std::string QualityManager::GetMaterialClearName(std::string materialName, const std::string& qualitySuffix) {
    for (const char* suffix : {INSTANCE_SUFFIX, MIN_QUALITY_SUFFIX, MAX_QUALITY_SUFFIX, UMAX_QUALITY_SUFFIX})
        RemoveAll(materialName, suffix);
    return materialName + qualitySuffix;
}

// The parent of all scenery in this scene.
static Ref<SceneObject> FindLevelObject() {
    constexpr const char* LEVEL_OBJECT_PREFIX = "Level";
    std::string name = Scenes::ActiveName();
    if (name.starts_with("scnb_")) name.erase(0, 5);
    // VIP status may have changed since the scene was loaded.
    const bool isPremium = Scenes::ActiveName() == GameData::GetHangarSceneName(/*isVip=*/true);
    name = GameData::IsHangarScene() ? Format("Hangar_{0}_{1}", GameData::CurInterface(), isPremium ? "Premium" : "Standart")
                                     : LEVEL_OBJECT_PREFIX + ("_" + name);
    const auto named = Scenes::Find(name);
    return named ? named : Scenes::Find(LEVEL_OBJECT_PREFIX);
}

Task<> DeviceSettings::ChangeLevelMaterials() {
    static QualityManager::Token running;
    if (running) running->requested = true;  // ends the earlier change, which this one replaces
    running = QualityManager::Token::Make();
    if (const auto level = FindLevelObject())
        co_await QualityManager::ObjectMaterialsChanging(level, running);
    else
        DT::LogWarning("Level wrapper object not found! Skipping materials changing.");
}

Task<> DeviceSettings::SetQuality() {
    co_await ChangeLevelMaterials();
    QualityManager::SetQualityLevel(int(GraphicsLevel()));
    Dispatcher::Send(EventId::QualitySettingsChanged);
}
