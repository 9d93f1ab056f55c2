#pragma once

#include "engine/objects/SceneObject.h"

// Names what belongs to a thing once it is blown up. It only carries the templates for its scene.
class Breakable : public Component {
public:
    Ref<SceneObject> DestroyedTemplate, ExplosionTemplate, BlastMarkTemplate;
};
