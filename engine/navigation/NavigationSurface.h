#pragma once

#include <memory>

#include "engine/base/BackgroundWork.h"
#include "engine/navigation/NavigationMesh.h"
#include "engine/objects/Component.h"

// Makes the ground of its scene known to those who seek their way. When the scene begins it takes everything on the layer
// "Terrain" as ground and all other scenery as in the way; the mesh is made on another thread meanwhile.
class NavigationSurface : public Component {
public:
    static inline Ref<NavigationSurface> Instance;

    float radius = 1.8f, height = 3, climb = 0.45f, slope = 40;  // of the vehicles, in metres and degrees
    Vec2 floor;  // for what hovers: width and length of a level floor at this object, which counts in place of the terrain

    NavigationMesh* Mesh();  // waits for it if need be; none before the scene's first frame
    bool IsBusy() const { return !mesh && making.Started() && !making.Done(); }  // Mesh would wait

    void WhenEnabled() override;
    void BeforeFirstFrame() override;
    void EachFrame() override;
    void WhenDestroyed() override;

private:
    NavigationSource Source() const;

    BackgroundWork<std::unique_ptr<NavigationMesh>> making;
    std::unique_ptr<NavigationMesh> mesh;
};
