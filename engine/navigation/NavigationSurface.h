#pragma once

#include <memory>

#include "engine/base/BackgroundWork.h"
#include "engine/navigation/NavigationMesh.h"
#include "engine/objects/Component.h"

// Gives its scene a navigation mesh, which is built on another thread when the scene begins. Everything on the layer "Terrain" counts as
// ground, and all other scenery as an obstacle.
class NavigationSurface : public Component {
public:
    static inline Ref<NavigationSurface> Instance;

    float radius = 1.8f, height = 3, climb = 0.45f, slope = 40;  // of the vehicles, in metres and degrees
    Vec2 floor;  // for hovering vehicles: width and length of a level floor at this object, which replaces the terrain

    NavigationMesh* Mesh();  // waits until it is built; none before the scene's first frame
    bool IsBusy() const { return !mesh && making.Started() && !making.Done(); }  // Mesh() would wait

    void WhenEnabled() override;
    void BeforeFirstFrame() override;
    void EachFrame() override;
    void WhenDestroyed() override;

private:
    NavigationSource Source() const;

    BackgroundWork<std::unique_ptr<NavigationMesh>> making;
    std::unique_ptr<NavigationMesh> mesh;
};
