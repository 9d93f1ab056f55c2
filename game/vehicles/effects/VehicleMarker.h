#pragma once

#include <string_view>
#include <vector>

#include "engine/drawing/scene/SceneRenderer.h"

class MeshRenderer;
class VehicleController;

// Outlines its vehicle while the player aims at it. Once the vehicle is painted, it creates an outlined copy of each material, a few each
// frame. Marking then only swaps the materials.
class VehicleMarker : public Component {
public:
    static constexpr int MATERIALS_PER_FRAME_CREATE = 3, RENDERERS_PER_FRAME_CHECK = 20;
    static constexpr float NORM_OUTLINE_WIDTH = 0.04f, ZOOMED_OUTLINE_WIDTH = 0.01f;
    static constexpr Colour OUTLINE_COLOR{1, 0, 0, 1};

    float outlineKoef = 1;  // multiplies the outline's width

    bool IsMarked() const { return isMarked; }
    void SetMarked(bool value);  // ignored until the copies are ready

    static std::string_view RegularShaderNameFirst();   // of this edition's painted surfaces
    static std::string_view OutlineShaderNameFirst();   // outlined, for those surfaces
    static std::string_view OutlineShaderNameSecond();  // outlined, for all others

    void WhenWoken() override;

private:
    struct Outlined {
        Ref<MeshRenderer> renderer;
        Shared<Material> sourceMaterial, markedMaterial;
    };

    void OnBattleVehicleMaterialsPooled(int playerId);
    void OnZoomStateChanged(bool isZoomed);
    Task<> InitAsync();
    Task<> CollectVehicleRenderers();
    Task<> CreateMarkedMaterials();
    bool GetsOutline(const MeshRenderer& renderer) const;
    Shared<Material> MarkedCopyOf(const Material& source) const;

    Ref<VehicleController> vehicleController;
    bool isInitializing = false, isInitialized = false, isMarked = false;
    std::vector<Ref<MeshRenderer>> vehicleRenderers;
    std::vector<Outlined> outlined;
};
