#pragma once

#include <map>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"
#include "game/foundation/events/EventOf.h"

class Material;
class Pattern;
class Shader;
class VehicleController;
struct ConsumableInfo;
struct DrawnBodykit;
struct PageChange;
struct StickerKitNG;
struct VehicleInfo;

// Controls how a vehicle looks in the hangar and in battle: camouflage, decal, special objects, shield and super weapon. In the hangar, the
// installed vehicle tries on what is selected in a shop.
class BodykitController : public Component {
public:
    static constexpr int DEFAULT_BODYKIT_ID = -1;  // no camouflage or decal, like 0

    int VehicleId = 0;  // in the catalogue; must be set before anything is drawn
    Shared<::VehicleInfo> VehicleInfo() const;

    // ---- Camouflage. If another one is drawn while the first is still loading, only the later one appears
    void RefreshDefaultMaterials();     // remembers the unpainted materials: call it first, and again whenever the model gets new ones
    Task<> DrawCamouflage(int camoId);  // an id without a camouflage, such as 0, removes the current one
    void RefreshCurrentMaterials() { DrawCamouflage(currentCamoId); }  // paints the new ones, after RefreshDefaultMaterials
    void ResetCamouflageTexture();
    void FixLODsMaterial();  // also paints the coarser models for the distance
    static bool CheckCamoIdIsValid(int id);
    const std::vector<Shared<Shader>>& PatternShaders();  // the model's shaders that support camouflage

    // ---- Decal
    void DrawDecal(int decalId);  // an id that isn't in the catalogue, such as 0, removes the stickers
    std::vector<StickerKitNG> StickerKitsNG() const;

    void UpdateByInstalledBodykits();  // shows what is installed again after something was tried on

    // ---- Parts attached to the model
    Task<> SpecialObjectsLoading();
    const std::vector<Ref<SceneObject>>& SpecialObjectTransforms() const { return specialObjectTransforms; }

    Ref<SceneObject> Shield();  // like the three weapons below, null on most models
    Ref<SceneObject> ATGW() const { return object.Child("Body/Turret/Add-Weapons/YS_armor_ptur_2"); }
    Ref<SceneObject> AGS() const { return object.Child("Body/Turret/Add-Weapons/NG_AGS"); }
    Ref<SceneObject> MachineGun() const { return object.Child("Body/Turret/Add-Weapons/NG_GUN"); }
    void ShowShield(bool active, float duration);
    void ShowSuperWeapon(const Shared<ConsumableInfo>& superWeapon);

    void WhenWoken() override;
    void WhenEnabled() override { SetAlarms(); }
    void WhenDisabled() override { ClearAlarms(); }

    // Spare: nothing calls these.
    void ResetDecal() { DrawDecal(DEFAULT_BODYKIT_ID); }
    bool HasSpecialObjects() const { return !specialObjectTransforms.empty(); }

private:
    // BodykitControllerCamouflage.cpp
    void FindPatternShaders();
    std::vector<Shared<Material>> CollectPaintableMaterials(const Shared<Shader>& targetShader, bool searchInShared) const;
    static Shared<Pattern> PatternOf(int camoId);

    // BodykitControllerDecals.cpp
    Task<> DrawDecalBase(int decalId);  // loads stickers and puts them on the model
    void DrawDecalLegacy(int decalId);  // the model contains all stickers, each with a StickerKit
    void DrawDecalNG(int decalId);      // the model contains all stickers, identified by their names

    void ShowShieldHVR(float duration);  // in all editions with warplanes; the effect ends after `duration` seconds
    void TellBattle(EventOf<DrawnBodykit> drawn, int bodykitId);

    bool IsOfInstalledVehicle() const;
    void OnPageChanged(const PageChange& change);
    void OnBodykitSelected(EventId id, EventInfo* info);
    void OnTankJoinedBattle(int playerId);
    void SetAlarms();
    void ClearAlarms();
    void OnPatternExpired();
    void OnDecalExpired();
    void OnBodykitExpires();
    void UpdateUnlessTryingOn();

    int currentCamoId = 0, currentDecalId = 0;
    int camouflageDrawings = 0, decalDrawings = 0;  // started so far: a drawing gives up if it isn't the latest
    Ref<VehicleController> vehicleController;       // null in the hangar
    Ref<SceneObject> shield;
    std::vector<Ref<SceneObject>> specialObjectTransforms;
    std::vector<Shared<Shader>> patternShaders;
    std::map<std::string, Shared<Material>> defaultMaterials;  // keyed by the name of their painted copies
};
