#pragma once

#include "engine/objects/Component.h"

class Camera;

// Spare: gives the camera on its object the same view as another camera.
class EasyCamera : public Component {
public:
    void Set(const Ref<Camera>& source);
};
