#pragma once

#include "engine/objects/Component.h"

// Spare: gives the MeshCollider on its object the mesh that is drawn there.
class Sprite2dMeshColliderCrutch : public Component {
public:
    void WhenWoken() override;
};
