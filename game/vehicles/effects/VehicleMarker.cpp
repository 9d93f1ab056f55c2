#include "game/vehicles/effects/VehicleMarker.h"

#include <algorithm>
#include <cctype>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/effects/CrashTransformVehicle.h"
#include "game/vehicles/looks/BodykitController.h"
#include "game/vehicles/looks/StickerKit.h"

SCENE_CLASS(VehicleMarker, Component, outlineKoef)

namespace {
constexpr std::string_view OUTLINE_PROPERTY_KEY = "_Outline", COLOR_PROPERTY_KEY = "_OutlineColor";
constexpr std::string_view SHADOW_PATTERN = "shadow", STICKER_PATTERN = "sticker";
constexpr std::string_view SHADER_BUMPED_SPECULAR_EMISS_RGBMASK = "Mobile/Bumped Specular Emiss - 3 Color RGBMask NoAlpha";
constexpr std::string_view SHADER_BUMPED_SPECULAR_RGBMASK = "Mobile/Bumped Specular - 3 Color RGBMask NoAlpha";
constexpr std::string_view SHADER_BUMPED_SPECULAR_RGBMASK_OUTLINE = "Mobile/Bumped Specular - 3ColorRGBMaskNoAlphaOutline";
constexpr std::string_view SHADER_DIFFUSE_ALPHAMASK_OUTLINE = "Mobile/Diffuse - ColoredMask AlphaMaskNoAlpha Outline";

bool BeginsWith(std::string_view name, std::string_view lowerCase) {
    return std::ranges::equal(name.substr(0, lowerCase.size()), lowerCase, {}, [](unsigned char letter) { return std::tolower(letter); });
}
}

std::string_view VehicleMarker::RegularShaderNameFirst() {
    return GameData::IsGame(Game::Yselle) ? SHADER_BUMPED_SPECULAR_EMISS_RGBMASK : SHADER_BUMPED_SPECULAR_RGBMASK;
}

std::string_view VehicleMarker::OutlineShaderNameFirst() {
    return SHADER_BUMPED_SPECULAR_RGBMASK_OUTLINE;
}

std::string_view VehicleMarker::OutlineShaderNameSecond() {
    return SHADER_DIFFUSE_ALPHAMASK_OUTLINE;
}

void VehicleMarker::WhenWoken() {
    vehicleController = object.GetFirstBelow<VehicleController>();
    Dispatcher::Subscribe(EventId::ZoomStateChanged, this, &VehicleMarker::OnZoomStateChanged);
    Dispatcher::Subscribe(EventId::BattleVehicleMaterialsPooled, this, &VehicleMarker::OnBattleVehicleMaterialsPooled);
}

void VehicleMarker::SetMarked(bool value) {
    if (!isInitialized || value == isMarked) return;
    for (auto& [renderer, sourceMaterial, markedMaterial] : outlined)
        if (renderer && !renderer->sharedMaterials.empty()) renderer->sharedMaterials.front() = value ? markedMaterial : sourceMaterial;
    isMarked = value;
}

void VehicleMarker::OnZoomStateChanged(bool isZoomed) {
    const float width = (isZoomed ? ZOOMED_OUTLINE_WIDTH : NORM_OUTLINE_WIDTH) * outlineKoef;
    for (auto& part : outlined) part.markedMaterial->Float(OUTLINE_PROPERTY_KEY, width);
}

// A marker without a vehicle can't tell whose materials these are; InitAsync reports it.
void VehicleMarker::OnBattleVehicleMaterialsPooled(int playerId) {
    if (!vehicleController || (vehicleController->data && vehicleController->data->playerId == playerId)) InitAsync();
}

Task<> VehicleMarker::InitAsync() {
    if (std::exchange(isInitializing, true)) co_return;
    if (!vehicleController) {
        DT::LogError(&object, "VehicleMarker: There is no VehicleController to interact!");
        Destroy();
        co_return;
    }

    // The copies are made from the materials in use. So a marked vehicle first loses its outlines, or it would keep them for good. Parts
    // that were repainted have none.
    for (auto& [renderer, sourceMaterial, markedMaterial] : std::exchange(outlined, {}))
        if (renderer) std::ranges::replace(renderer->sharedMaterials, markedMaterial, sourceMaterial);
    isInitialized = isMarked = false;

    co_await CollectVehicleRenderers();
    if (!Alive()) co_return;
    co_await CreateMarkedMaterials();
    if (!Alive()) co_return;
    isInitializing = false;
    isInitialized = true;
}

Task<> VehicleMarker::CollectVehicleRenderers() {
    vehicleRenderers.clear();
    const auto renderers = vehicleController->renderers;
    for (size_t i = 0; i < renderers.size(); i++) {
        if (i % RENDERERS_PER_FRAME_CHECK == 0) co_await NextFrame;
        if (!Alive() || !vehicleController) co_return;
        if (const auto mesh = renderers[i].As<MeshRenderer>(); mesh && GetsOutline(*mesh)) vehicleRenderers.push_back(mesh);
    }
}

bool VehicleMarker::GetsOutline(const MeshRenderer& renderer) const {
    SceneObject& part = renderer.object;
    if (BeginsWith(part.name, SHADOW_PATTERN) || BeginsWith(part.name, STICKER_PATTERN) || part.Get<StickerKit>()) return false;

    // An outline would make transparent things solid, such as a rotor's blur.
    const auto& materials = renderer.sharedMaterials;
    if (!materials.empty() && materials.front() && materials.front()->ShinesThrough()) return false;

    // The wreck gets no outline either, nor do the special objects that are attached to some models.
    const auto bodykit = vehicleController->bodykitController;
    for (Ref<SceneObject> above = &part; above; above = above->Parent())
        if (above->Get<CrashTransformVehicle>() || (bodykit && std::ranges::count(bodykit->SpecialObjectTransforms(), above))) return false;
    return true;
}

Task<> VehicleMarker::CreateMarkedMaterials() {
    for (size_t i = 0; i < vehicleRenderers.size(); i++) {
        const auto renderer = vehicleRenderers[i];
        if (!renderer) continue;
        const auto source = renderer->sharedMaterials.empty() ? Shared<Material>() : renderer->sharedMaterials.front();
        if (!source) {
            DT::LogWarning(&renderer->object, "{0}", R"({"name":")" + renderer->object.name + R"(","sharedMaterial":null})");
            continue;
        }
        outlined.push_back({renderer, source, MarkedCopyOf(*source)});
        if (i % MATERIALS_PER_FRAME_CREATE == 0) co_await NextFrame;
        if (!Alive()) co_return;
    }
}

Shared<Material> VehicleMarker::MarkedCopyOf(const Material& source) const {
    const bool regular = source.Shader()->name == RegularShaderNameFirst();
    const auto copy = Shared<Material>::Make(source);
    copy->Shader(Shader::Load(regular ? OutlineShaderNameFirst() : OutlineShaderNameSecond()));
    copy->Colour(COLOR_PROPERTY_KEY, OUTLINE_COLOR);
    copy->Float(OUTLINE_PROPERTY_KEY, NORM_OUTLINE_WIDTH * outlineKoef);  // also while zoomed in, until the zoom changes
    copy->renderQueue = source.renderQueue + 1;                           // drawn after everything that has the source material
    return copy;
}
