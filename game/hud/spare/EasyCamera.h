#pragma once

#include "engine/objects/Component.h"

class Camera;

// Spare: lets the camera on its object see what another one sees.
class EasyCamera : public Component {
public:
    void Set(const Ref<Camera>& source);
};
