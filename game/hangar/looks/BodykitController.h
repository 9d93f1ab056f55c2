#pragma once

#include <map>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class Material;
class Pattern;
class Shader;
class VehicleController;
struct ConsumableInfo;
struct EventInfo;
struct PageChange;
struct StickerKitNG;
struct VehicleInfo;
enum class EventId;

// Gives a vehicle's model its looks, in the hangar and in battle: camouflage, decal, special objects, shield and super weapon. In
// the hangar the installed vehicle tries on what is selected in a shop.
class BodykitController : public Component {
public:
    static constexpr int DEFAULT_BODYKIT_ID = -1;

    int VehicleId = 0;  // in the catalogue; set it before anything is drawn
    Shared<::VehicleInfo> VehicleInfo() const;

    // ---- Camouflage. If another is drawn while the first is still loading, only the later one is seen
    void RefreshDefaultMaterials();     // remembers the unpainted materials: call it first, and whenever the model gets new ones
    Task<> DrawCamouflage(int camoId);  // an id that has no camouflage, such as 0, takes the present one away
    void RefreshCurrentMaterials() { DrawCamouflage(currentCamoId); }
    void ResetCamouflageTexture();
    void FixLODsMaterial();  // paints the models that are seen from far away, too
    static bool CheckCamoIdIsValid(int id);
    const std::vector<Shared<Shader>>& PatternShaders();  // those of the model that take a camouflage

    // ---- Decal
    void DrawDecal(int decalId);  // one that the catalogue lacks, such as 0, takes the stickers away
    std::vector<StickerKitNG> StickerKitsNG() const;

    void UpdateByInstalledBodykits();  // ends a trying-on

    // ---- What hangs on the model
    Task<> SpecialObjectsLoading();
    const std::vector<Ref<SceneObject>>& SpecialObjectTransforms() const { return specialObjectTransforms; }

    Ref<SceneObject> Shield();  // like the three weapons below, none on most models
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
    Task<> DrawDecalBase(int decalId);  // Drovane, Yselle: loads stickers and puts them on the model
    void DrawDecalNG(int decalId);      // Nortage: the model has all stickers, known by their names
    void DrawDecalLegacy(int decalId);  // all other editions: the model has all stickers, each with a StickerKit

    void ShowShieldHVR(float duration);  // of all that flies: its effect ends after so many seconds
    void TellBattle(EventId drawn, int bodykitId);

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
    int camouflageDrawings = 0, decalDrawings = 0;  // begun so far: a drawing that isn't the latest gives up
    Ref<VehicleController> vehicleController;       // none in the hangar
    Ref<SceneObject> shield;
    std::vector<Ref<SceneObject>> specialObjectTransforms;
    std::vector<Shared<Shader>> patternShaders;
    std::map<std::string, Shared<Material>> defaultMaterials;  // by the name of their painted copies
};
