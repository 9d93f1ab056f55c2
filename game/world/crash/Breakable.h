#pragma once

#include "engine/objects/SceneObject.h"

// Sits on breakable scenery, and names the templates for when it is blown up. Nothing reads them yet.
class Breakable : public Component {
public:
    Ref<SceneObject> DestroyedTemplate, ExplosionTemplate, BlastMarkTemplate;
};
