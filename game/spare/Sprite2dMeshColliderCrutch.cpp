/*
 * Gives the collider the renderer's mesh once, on waking, so both components must be there by
 * then.
 */
#include "game/spare/Sprite2dMeshColliderCrutch.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/physics/MeshCollider.h"

SCENE_CLASS(Sprite2dMeshColliderCrutch, Component)

void Sprite2dMeshColliderCrutch::WhenWoken() {
    object.Get<MeshCollider>()->mesh = object.Get<MeshRenderer>()->mesh;
}
