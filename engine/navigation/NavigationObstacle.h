#pragma once

#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class NavigationMesh;

// A box that moves with its object and blocks the ground under it for all paths, except those that begin or end inside it.
class NavigationObstacle : public Component {
public:
    Vec3 size{1, 1, 1}, centre;

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class NavigationSurface;  // puts them all on its mesh in every frame
    static std::vector<NavigationObstacle*> all;

    void LayOn(NavigationMesh& mesh);
    void Forget() { laidOn = nullptr; }  // the mesh is gone

    NavigationMesh* laidOn = nullptr;
    int id = 0;  // in that mesh
    Box laid;
};
