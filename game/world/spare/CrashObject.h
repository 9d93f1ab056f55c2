#pragma once

#include "engine/objects/SceneObject.h"

// Spare: swaps a whole thing for its broken version when a scene's animation or control says so.
class CrashObject : public Component {
public:
    Ref<SceneObject> defaultVersion, crashVersion;

    void Crash();
};
