#include "engine/drawing/scene/MeshRenderer.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/DrawList.h"

SCENE_CLASS(MeshRenderer, Component, mesh, sharedMaterials, castsShadow, onlyShadow, sortingOrder)

Box MeshRenderer::Bounds() {
    const Pose pose = object.World();
    return mesh ? mesh->Bounds().Moved(pose) : Box{pose.position, pose.position};
}

void MeshRenderer::AddTo(DrawList& solids, ParticleBatch&) {
    if (!mesh) return;
    const Pose pose = object.World();
    solids.Add(*mesh, FirstMaterial(), pose, sortingOrder, castsShadow, onlyShadow);
    for (size_t i = 1; i < sharedMaterials.size(); i++)  // further materials are drawn over the first
        if (sharedMaterials[i]) solids.Add(*mesh, *sharedMaterials[i], pose, sortingOrder, castsShadow, onlyShadow);
}
