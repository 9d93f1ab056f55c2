#include "game/vehicles/looks/Ornament.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/TransformExtensions.h"

SCENE_CLASS(Ornament, Component)

void Ornament::WhenWoken() {
    const auto point = TransformExtensions::FindInHierarchy(object.Parent(), "OrnamentPoint");
    if (point && object.Parent()->GetFirstBelow<Ornament>(HiddenToo) == this)
        object.World(point->World());
    else
        TransformExtensions::DestroyChildren(&object);  // everything visible is in its children
}
