#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Texture;

// A picture painted on both flanks of the nearest mesh above it, so that one template fits every vehicle. Seen along x, it is a
// square of side 1 round its object; it follows the mesh over edges and slopes.
class Sticker : public Component {
public:
    Shared<Texture> picture;

    static bool PaintsBothFlanksFrom(const SceneObject& place);  // asked by the content check

    void WhenWoken() override;
};
