/*
 * Queues meshes with their bounds moved to the pose; mesh and material are kept as pointers and
 * must outlive the items.
 */
#include "engine/drawing/DrawList.h"

#include "engine/models/Mesh.h"

void DrawList::Add(const Mesh& mesh, const Material& material, const Pose& pose, int sortingOrder, bool castsShadow, bool onlyShadow) {
    items.push_back({&mesh, &material, pose, mesh.Bounds().Moved(pose), sortingOrder, castsShadow, layer, onlyShadow, thing});
}
