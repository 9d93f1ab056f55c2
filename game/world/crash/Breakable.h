#pragma once

#include "engine/objects/SceneObject.h"

// On a breakable thing of a scene: names templates for when it is blown up. Nothing reads them yet.
class Breakable : public Component {
public:
    Ref<SceneObject> DestroyedTemplate, ExplosionTemplate, BlastMarkTemplate;
};
