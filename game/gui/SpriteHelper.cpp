/*
 * Adjusts the layout for one screen shape when the scene starts, and gives a collider the mesh
 * that its object renders.
 */
#include "game/gui/SpriteHelper.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/physics/MeshCollider.h"
#include "engine/sprites/Sprites.h"
#include "game/gui/Sprite2dMeshColliderCrutch.h"

SCENE_CLASS(SpriteHelper, Component, ladies)
SCENE_CLASS(Sprite2dMeshColliderCrutch, Component)

void SpriteHelper::BeforeFirstFrame() {
    const Rect seen = Sprites::VisibleArea();
    // Rounding up makes every ratio above 1.24 and up to 1.25 match, such as 1280 by 1024. A 4:3
    // area gives 134 and is left alone.
    if (std::ceil(seen.width / seen.height * 100) != 125) return;
    for (const auto& lady : ladies) lady->pose.position.y -= 50;
}

void Sprite2dMeshColliderCrutch::WhenWoken() {
    object.Get<MeshCollider>()->mesh = object.Get<MeshRenderer>()->mesh;
}
