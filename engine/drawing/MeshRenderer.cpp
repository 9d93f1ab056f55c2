#include "engine/drawing/MeshRenderer.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/DrawList.h"

SCENE_CLASS(MeshRenderer, Component, mesh, sharedMaterials, castsShadow, sortingOrder)

Box MeshRenderer::Bounds() {
    const Pose pose = object.World();
    return mesh ? mesh->Bounds().Moved(pose) : Box{pose.position, pose.position};
}

void MeshRenderer::AddTo(DrawList& solids, ParticleBatch&) {
    if (!mesh) return;
    const Pose pose = object.World();
    for (const auto& material : sharedMaterials)
        if (material) solids.Add(*mesh, *material, pose, sortingOrder, castsShadow);
    if (!sharedMaterials.empty()) return;
    static const Material plain("Lit");
    solids.Add(*mesh, plain, pose, sortingOrder, castsShadow);
}
