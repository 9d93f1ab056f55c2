#include "game/hangar/looks/Ornament.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/TransformExtensions.h"

SCENE_CLASS(Ornament, Component)

void Ornament::WhenWoken() {
    if (const auto point = TransformExtensions::FindInHierarchy(object.Parent(), "OrnamentPoint"))
        object.World(point->World());
    else
        TransformExtensions::DestroyChildren(&object);
}
