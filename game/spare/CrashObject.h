#pragma once

#include "engine/objects/SceneObject.h"

// Spare: swaps an object for its broken version when a scene's animation or control calls Crash.
class CrashObject : public Component {
public:
    Ref<SceneObject> defaultVersion, crashVersion;

    void Crash();
};
