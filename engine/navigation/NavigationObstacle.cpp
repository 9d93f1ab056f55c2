#include "engine/navigation/NavigationObstacle.h"

#include "engine/data/SceneClass.h"
#include "engine/navigation/NavigationMesh.h"

SCENE_CLASS(NavigationObstacle, Component, size, centre)

std::vector<NavigationObstacle*> NavigationObstacle::all;

void NavigationObstacle::WhenEnabled() {
    all.push_back(this);
}

void NavigationObstacle::WhenDisabled() {
    std::erase(all, this);
    if (laidOn) laidOn->RemoveObstacle(id);
    laidOn = nullptr;
}

void NavigationObstacle::LayOn(NavigationMesh& mesh) {
    const Box box = Box::Around(centre, size);
    const Pose place = object.World();
    if (laidOn == &mesh && box == laid) return mesh.MoveObstacle(id, place);

    if (laidOn) laidOn->RemoveObstacle(id);
    id = mesh.AddObstacle(box, place);
    laidOn = &mesh;
    laid = box;
}
