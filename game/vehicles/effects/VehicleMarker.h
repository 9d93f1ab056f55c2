#pragma once

#include <vector>

#include "engine/drawing/SceneRenderer.h"

// Outlines its vehicle while the player aims at it.
class VehicleMarker : public Component {
public:
    bool IsMarked() const { return !marked.empty(); }
    void SetMarked(bool value);

private:
    struct Marked {
        Ref<SceneRenderer> renderer;
        std::vector<Shared<Material>> sourceMaterials;
    };
    std::vector<Marked> marked;
};
