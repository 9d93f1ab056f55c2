#include "engine/drawing/scene/KeepsOffRoads.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/StandsOnGround.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(KeepsOffRoads, Component)

void KeepsOffRoads::WhenWoken() {
    constexpr float margin = 2;  // metres, for a trunk and its lowest branches
    const auto ground = object.GetAbove<StandsOnGround>();
    if (ground && ground->IsRoad(object.World().position, margin)) object.Active(false);
}
