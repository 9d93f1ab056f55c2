#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Texture;

// A picture painted on both sides of the nearest mesh among its parents, so that one template fits every vehicle. Seen along the x axis, it
// is a square with sides of length 1 around its object. It follows the mesh over edges and slopes.
class Sticker : public Component {
public:
    Shared<Texture> picture;

    static bool PaintsBothFlanksFrom(const SceneObject& place);  // used by the content check

    void WhenWoken() override;
};
