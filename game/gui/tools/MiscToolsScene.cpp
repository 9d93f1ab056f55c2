/*
 * Switches groups of objects by the player's state, edits layers and masks, and answers questions
 * about the screen. Both player checks pass a condition to SetObjectsActivity for their first list
 * and its opposite for the second. They read the player's data only when called, so they have to
 * be called again after it changes.
 */
#include "game/gui/tools/MiscToolsScene.h"

#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/host/Screen.h"
#include "engine/math/Maths.h"
#include "engine/objects/Layers.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameData.h"

void MiscTools::SetObjectsActivity(const std::vector<Ref<SceneObject>>& objects, bool active) {
    for (auto& object : objects)
        if (object && object->Active() != active) object->Active(active);
}

void MiscTools::CheckNewbieSandBoxState(const std::vector<Ref<SceneObject>>& objectsActivatedIfNewbieSandBoxState,
                                        const std::vector<Ref<SceneObject>>& objectsDisactivatedIfNewbieSandBoxState) {
    // The level limit is inclusive: if playerSandboxLevel is 3, a player of level 3 still counts
    // and one of level 4 doesn't.
    const bool sandbox = GameData::isFreeSandboxRespawn && ProfileInfo::Level() <= GameData::playerSandboxLevel;
    SetObjectsActivity(objectsActivatedIfNewbieSandBoxState, sandbox);
    // An object in both lists ends up in the state set here, because this call comes last.
    SetObjectsActivity(objectsDisactivatedIfNewbieSandBoxState, !sandbox);
}

void MiscTools::CheckBtnVipState(const std::vector<Ref<SceneObject>>& objectsActivatedIfVip,
                                 const std::vector<Ref<SceneObject>>& objectsDisactivatedIfVip) {
    SetObjectsActivity(objectsActivatedIfVip, ProfileInfo::IsPlayerVIP());
    SetObjectsActivity(objectsDisactivatedIfVip, !ProfileInfo::IsPlayerVIP());
}

bool MiscTools::CheckIfLayerInMask(unsigned mask, int layer) {
    return mask & Layers::Bit(layer);
}

unsigned MiscTools::ExcludeLayerFromMask(unsigned layerMask, int layer) {
    // Clearing a layer that isn't in the mask leaves the mask unchanged.
    return layerMask & ~Layers::Bit(layer);
}

void MiscTools::ChangeLayersRecursively(const Ref<SceneObject>& trans, const std::string& name) {
    // Overwrites the layer of the whole subtree, so children that had layers of their own lose
    // them.
    trans->layer = Layers::Named(name);
    for (auto& child : trans->Children()) ChangeLayersRecursively(child, name);
}

std::string MiscTools::GetFullTransformName(const Ref<SceneObject>& tr) {
    return tr ? tr->Path() : "(null)";
}

Image MiscTools::GetScreenshot() {
    return Screen::Picture();
}

Rect MiscTools::GetScreenRectOfRenderer(const Ref<ObjectRenderer>& r) {
    const auto camera = GameData::CurSceneGuiCamera();
    if (!r || !camera) return {};
    const Box bounds = r->Bounds();
    // Two opposite corners are enough only while the camera looks straight along an axis of the
    // box.
    const Vec2 least = camera->WorldToScreen(bounds.min), most = camera->WorldToScreen(bounds.max);
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

void MiscTools::SetScreenAutoOrientation(bool activate) {
    Screen::Rotates(activate);
}

void MiscTools::Turn(SceneObject& object, Vec3 angles) {
    // Normalising keeps rounding errors from piling up when an object is turned again in every
    // frame.
    object.pose.rotation = (object.pose.rotation * Quat::Euler(angles)).Normalised();
}

// Slices of a sphere that are equally thick have the same surface area, so a uniform height gives a uniform point.
Vec3 MiscTools::RandomOnUnitSphere() {
    // The radius is that of the slice at this height: 0.6 gives sqrt(1 - 0.36) = 0.8, so the point
    // is 1 away from the centre.
    const float height = RandomBetween(-1.f, 1.f), round = RandomBetween(0.f, 2 * Pi), radius = std::sqrt(1 - height * height);
    return {radius * std::cos(round), height, radius * std::sin(round)};
}
