#include <algorithm>

#include "engine/drawing/scene/MeshRenderer.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/tools/DT.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/looks/BodykitController.h"
#include "game/vehicles/looks/Pattern.h"
#include "game/vehicles/looks/PatternEntity.h"

namespace {
constexpr const char* MATERIAL_INSTANCE_POSTFIX = " (Instance)";  // the end of the names of a part's own materials
constexpr Vec2 PATTERN_TEXTURE_SCALE_LOD_HVR{4, 4};               // for all warplanes, not only Halvren's

bool TakesPattern(const Shared<Material>& material) {
    return material && material->Has(Pattern::MASK_TEX_KEY);
}

template <class T>
void AddOnce(std::vector<T>& list, const T& one) {
    if (std::ranges::find(list, one) == list.end()) list.push_back(one);
}
}

bool BodykitController::CheckCamoIdIsValid(int id) {
    return GameData::patternEntities.contains(id) && PatternOf(id);
}

Shared<Pattern> BodykitController::PatternOf(int camoId) {
    const auto found = GameData::patternTextureParams.find(camoId);
    return found == GameData::patternTextureParams.end() ? Shared<Pattern>() : found->second;
}

const std::vector<Shared<Shader>>& BodykitController::PatternShaders() {
    if (patternShaders.empty()) FindPatternShaders();
    return patternShaders;
}

void BodykitController::FindPatternShaders() {
    patternShaders.clear();
    for (const auto& renderer : object.GetBelow<SceneRenderer>(HiddenToo))
        for (const auto& material : renderer->sharedMaterials)
            if (TakesPattern(material)) AddOnce(patternShaders, material->Shader());
}

// Shared materials are only read. Parts that are painted get their own materials. All others keep the shared ones, so that they can be
// drawn together with those of other vehicles.
std::vector<Shared<Material>> BodykitController::CollectPaintableMaterials(const Shared<Shader>& targetShader, bool searchInShared) const {
    const auto fits = [&](const Shared<Material>& material) { return material && material->Shader() == targetShader; };
    std::vector<Shared<Material>> found;
    for (const auto& renderer : object.GetBelow<SceneRenderer>(HiddenToo)) {
        if (renderer->object.tag == "IgnoreMaterial" || std::ranges::none_of(renderer->sharedMaterials, fits)) continue;
        for (const auto& material : searchInShared ? renderer->sharedMaterials : renderer->OwnMaterials())
            if (fits(material)) AddOnce(found, material);
    }
    return found;
}

void BodykitController::RefreshDefaultMaterials() {
    FindPatternShaders();
    for (const auto& shader : patternShaders)
        for (const auto& material : CollectPaintableMaterials(shader, /*searchInShared=*/true))
            if (!material->name.ends_with(MATERIAL_INSTANCE_POSTFIX))
                defaultMaterials.emplace(material->name + MATERIAL_INSTANCE_POSTFIX, material);
    if (defaultMaterials.empty()) DT::LogWarning("Check BodykitController.patternShader and actual vehicle material shader for matching!");
}

Task<> BodykitController::DrawCamouflage(int camoId) {
    const int drawing = ++camouflageDrawings;
    if (!CheckCamoIdIsValid(camoId)) {  // no such camouflage: restore the plain paint
        if (!CheckCamoIdIsValid(currentCamoId)) co_return;
        ResetCamouflageTexture();
        FixLODsMaterial();
        currentCamoId = camoId;
        co_return;
    }

    // 1. Load the new mask. The old one is released, but stays in memory while a material still uses it.
    if (const auto old = PatternOf(std::exchange(currentCamoId, camoId)); old && old->Id != camoId) old->UnloadTexture();
    const Shared<Pattern> pattern = PatternOf(camoId);
    const std::string maskKey = GameData::patternEntities.at(camoId)->maskPropertyKey;
    const Shared<Texture> mask = co_await pattern->GetTextureMask();
    if (!Alive()) co_return;
    if (drawing != camouflageDrawings) {  // another camouflage or a reset came in the meantime
        if (currentCamoId != camoId) pattern->UnloadTexture();
        co_return;
    }

    // 2. Paint.
    for (const auto& shader : PatternShaders())
        for (const auto& material : CollectPaintableMaterials(shader, /*searchInShared=*/false)) {
            material->Texture(maskKey, mask);
            material->TextureScale(maskKey, pattern->GetScale(VehicleId));
            for (const auto& [key, colour] : pattern->PropertyKeysToColors) material->Colour(key, colour);
        }
    FixLODsMaterial();
    TellBattle(EventId::BattleCamouflageDrawn, camoId);
}

void BodykitController::ResetCamouflageTexture() {
    if (defaultMaterials.empty()) return DT::LogError("Default materials not found!");
    camouflageDrawings++;  // cancels a camouflage whose mask is still loading
    if (const auto pattern = PatternOf(std::exchange(currentCamoId, DEFAULT_BODYKIT_ID))) pattern->UnloadTexture();

    for (const auto& shader : PatternShaders())
        for (const auto& material : CollectPaintableMaterials(shader, /*searchInShared=*/false))
            if (const auto plain = defaultMaterials.find(material->name); plain != defaultMaterials.end())
                material->CopyPropertiesFrom(*plain->second);
    TellBattle(EventId::BattleCamouflageDrawn, 0);
}

// Warplanes have coarser models for the distance. These get the same colours, and the same mask at a finer scale.
void BodykitController::FixLODsMaterial() {
    if (!BattleController::Instance || !GameData::IsGame(Game::Aircrafts)) return;
    Shared<Material> source;
    std::vector<Shared<Material>> coarse;
    for (const auto& renderer : object.GetBelow<MeshRenderer>(HiddenToo)) {
        if (std::ranges::none_of(renderer->sharedMaterials, TakesPattern)) continue;
        const std::string& name = renderer->object.name;
        const bool isCoarse = name.find("_LOD") != name.npos && name.find("_LOD0") == name.npos;
        for (const auto& material : renderer->OwnMaterials()) {
            if (!TakesPattern(material)) continue;
            if (isCoarse) coarse.push_back(material);
            if (!isCoarse && !source) source = material;
        }
    }
    if (!source) return;

    for (const auto& material : coarse) {
        for (const char* key : {Pattern::COLOR_FIRST_KEY, Pattern::COLOR_SECOND_KEY, Pattern::COLOR_THIRD_KEY})
            material->Colour(key, source->Colour(key));
        material->Texture(Pattern::MASK_TEX_KEY, source->Texture(Pattern::MASK_TEX_KEY));
        material->TextureScale(Pattern::MASK_TEX_KEY, PATTERN_TEXTURE_SCALE_LOD_HVR);
    }
}
