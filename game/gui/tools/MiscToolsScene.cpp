#include "game/gui/tools/MiscToolsScene.h"

#include "engine/device/Log.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/host/Screen.h"
#include "engine/math/Maths.h"
#include "engine/objects/Layers.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/pages/IActivated.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameData.h"

void MiscTools::SetObjectsActivity(const std::vector<Ref<SceneObject>>& objects, bool active) {
    for (auto& object : objects)
        if (object && object->Active() != active) object->Active(active);
}

void MiscTools::SetActiveActivatedObjectsCollection(const std::vector<Ref<IActivated>>& objects, bool active) {
    for (auto& object : objects)
        if (object) object->Activated(active);
}

void MiscTools::CheckNewbieSandBoxState(const std::vector<Ref<SceneObject>>& objectsActivatedIfNewbieSandBoxState,
                                        const std::vector<Ref<SceneObject>>& objectsDisactivatedIfNewbieSandBoxState) {
    const bool sandbox = GameData::isFreeSandboxRespawn && ProfileInfo::Level() <= GameData::playerSandboxLevel;
    SetObjectsActivity(objectsActivatedIfNewbieSandBoxState, sandbox);
    SetObjectsActivity(objectsDisactivatedIfNewbieSandBoxState, !sandbox);
}

void MiscTools::CheckBtnVipState(const std::vector<Ref<SceneObject>>& objectsActivatedIfVip,
                                 const std::vector<Ref<SceneObject>>& objectsDisactivatedIfVip) {
    SetObjectsActivity(objectsActivatedIfVip, ProfileInfo::IsPlayerVIP());
    SetObjectsActivity(objectsDisactivatedIfVip, !ProfileInfo::IsPlayerVIP());
}

unsigned MiscTools::GetLayerMask(const std::vector<std::string>& layerNames) {
    unsigned mask = 0;
    for (auto& name : layerNames) mask |= Layers::Bit(Layers::Named(name));
    return mask;
}

bool MiscTools::CheckIfLayerInMask(unsigned mask, int layer) {
    return mask & Layers::Bit(layer);
}

unsigned MiscTools::ExcludeLayersFromMask(unsigned layerMask, const std::vector<std::string>& layersToExclude) {
    return layerMask & ~GetLayerMask(layersToExclude);
}

unsigned MiscTools::ExcludeLayerFromMask(unsigned layerMask, int layer) {
    return layerMask & ~Layers::Bit(layer);
}

void MiscTools::ChangeLayersRecursively(const Ref<SceneObject>& trans, const std::string& name) {
    trans->layer = Layers::Named(name);
    for (auto& child : trans->Children()) ChangeLayersRecursively(child, name);
}

void MiscTools::ShowMaskLayers(const std::string& maskName, unsigned mask) {
    std::string layers;
    for (int layer = 0; layer < 32; ++layer)
        if (CheckIfLayerInMask(mask, layer))
            layers += (layers.empty() ? "" : ", ") + std::string(Layers::Name(layer)) + "(" + std::to_string(layer) + ")";
    Log::Info("Mask '" + maskName + "': " + layers);
}

std::string MiscTools::GetFullTransformName(const Ref<SceneObject>& tr) {
    return tr ? tr->Path() : "(null)";
}

std::string MiscTools::GetSceneObjectPath(const Ref<SceneObject>& obj) {
    return "/" + obj->Path();
}

Ref<SceneObject> MiscTools::GetTopParentTransform(const Ref<SceneObject>& tr) {
    return tr ? tr->Root() : Ref<SceneObject>();
}

Box MiscTools::SumBounds(const Box& first, const Box& second) {
    Box both = first;
    both.Hold(second);
    return both;
}

Image MiscTools::GetScreenshot() {
    return Screen::Picture();
}

Rect MiscTools::GetScreenRectOfRenderer(const Ref<ObjectRenderer>& r) {
    const auto camera = GameData::CurSceneGuiCamera();
    if (!r || !camera) return {};
    const Box bounds = r->Bounds();
    const Vec2 least = camera->WorldToScreen(bounds.min), most = camera->WorldToScreen(bounds.max);
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

Rect MiscTools::GetScreenRectOfSprite(const Ref<BaseSprite>& sprite) {
    return GetScreenRectOfRenderer(sprite);
}

void MiscTools::SetScreenAutoOrientation(bool activate) {
    Screen::Rotates(activate);
}

void MiscTools::Turn(SceneObject& object, Vec3 angles) {
    object.pose.rotation = (object.pose.rotation * Quat::Euler(angles)).Normalised();
}

// Slices of a sphere that are equally thick have the same surface area, so a uniform height gives a uniform point.
Vec3 MiscTools::RandomOnUnitSphere() {
    const float height = RandomBetween(-1.f, 1.f), round = RandomBetween(0.f, 2 * Pi), radius = std::sqrt(1 - height * height);
    return {radius * std::cos(round), height, radius * std::sin(round)};
}
