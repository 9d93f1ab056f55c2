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
    // Others may hold the same ones, and a change of them is seen everywhere. Assign a changed list to replace them.
    std::vector<Shared<Material>> sharedMaterials;

    // Copies that only this renderer has, named like the shared ones with " (Instance)" behind. They are made when first
    // asked for and stand in `sharedMaterials` from then on.
    const std::vector<Shared<Material>>& OwnMaterials();
    Shared<Material> OwnMaterial();  // the first; none without materials

    void MainMaterial(Shared<Material> material);  // in place of the first

    bool Seen();  // by any camera

    // The renderer of the whole thing that this one shows a part of: a turret's is that of its hull, above it in the scene. What lies on
    // another layer than what is above it, like the road on a bridge, is a thing of its own. `whole` is only compared, never followed,
    // so it needs no Ref.
    const SceneRenderer* whole = this;

    virtual void AddTo(DrawList& solids, ParticleBatch& particles) = 0;

    void WhenEnabled() override;
    void WhenDisabled() override;

protected:
    const Material& FirstMaterial() const;  // a plain one when there is none

private:
    std::vector<Shared<Material>> ownMaterials;
};
