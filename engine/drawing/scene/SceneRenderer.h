#pragma once

#include <vector>

#include "engine/drawing/chip/Material.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/objects/Shared.h"

class DrawList;
class ParticleBatch;

// What cameras see of an object in the world: a mesh, particles, a trail, a line.
class SceneRenderer : public ObjectRenderer {
public:
    // Other renderers may share these materials, and a change to one shows everywhere. To replace materials, assign a changed list.
    std::vector<Shared<Material>> sharedMaterials;

    // Copies that only this renderer uses, with " (Instance)" added to their names. They are made when first asked for, and replace the
    // shared ones in `sharedMaterials`.
    const std::vector<Shared<Material>>& OwnMaterials();
    Shared<Material> OwnMaterial();  // the first one; none if there are no materials

    void MainMaterial(Shared<Material> material);  // replaces the first one

    bool Seen();  // by any camera

    // The renderer of the whole thing that this one shows a part of: for a turret, that of the hull above it in the scene. Something on
    // another layer than the object above it, like the road on a bridge, is a thing of its own. `whole` is only compared, never
    // dereferenced, so it needs no Ref.
    const SceneRenderer* whole = this;

    virtual void AddTo(DrawList& solids, ParticleBatch& particles) = 0;

    void WhenEnabled() override;
    void WhenDisabled() override;

protected:
    const Material& FirstMaterial() const;  // a plain one if there is none

private:
    std::vector<Shared<Material>> ownMaterials;
};
