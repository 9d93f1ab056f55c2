#include "game/vehicles/looks/BodykitController.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/BravikTimer.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/ShieldEffectHVR.h"
#include "game/vehicles/looks/SpecialObject.h"

SCENE_CLASS(BodykitController, Component)

using ContentBundles::ContentBundleManager;

static bool IsBodykitShop(const std::string& page) {
    return page == PatternData::shopPage || page == DecalData::shopPage;
}

Shared<VehicleInfo> BodykitController::VehicleInfo() const {
    return CollectionExtensions::GetValueOrDefault(GameData::vehicleInfos, VehicleId);
}

void BodykitController::WhenWoken() {
    vehicleController = object.Get<VehicleController>();
    if (!GameData::IsHangarScene()) return Dispatcher::Subscribe(EventId::TankJoinedBattle, this, &BodykitController::OnTankJoinedBattle);

    Dispatcher::Subscribe(EventId::PageChanged, this, &BodykitController::OnPageChanged);
    Dispatcher::Subscribe(EventId::PatternSelected, this, &BodykitController::OnBodykitSelected);
    Dispatcher::Subscribe(EventId::DecalSelected, this, &BodykitController::OnBodykitSelected);
    // A bodykit may also be won, or bought in a kit.
    Dispatcher::Subscribe(EventId::VehiclesUpgradesReceived, this, &BodykitController::UpdateUnlessTryingOn);
    Dispatcher::Subscribe({EventId::VehiclesUpgradesReceived, EventId::VehicleInstalled}, this, &BodykitController::SetAlarms);
}

void BodykitController::TellBattle(EventOf<DrawnBodykit> drawn, int bodykitId) {
    if (vehicleController) Dispatcher::Send(drawn, DrawnBodykit{vehicleController->data->playerId, bodykitId});
}

// ---- Trying on

bool BodykitController::IsOfInstalledVehicle() const {
    return VehicleId == ProfileInfo::InstalledVehicle();
}

void BodykitController::OnBodykitSelected(EventId id, EventInfo* info) {
    const auto* selected = info->As<EventInfo_I>();
    if (!selected || !object.Active() || !IsOfInstalledVehicle()) return;
    if (!IsBodykitShop(GUIPager::ActivePageName())) return;  // a shop also selects its first entry when it is filled
    if (id == EventId::PatternSelected)
        DrawCamouflage(selected->int1);
    else
        DrawDecal(selected->int1);
}

void BodykitController::OnPageChanged(const PageChange& change) {
    if (IsBodykitShop(change.last)) UpdateByInstalledBodykits();
}

void BodykitController::UpdateUnlessTryingOn() {
    if (!IsBodykitShop(GUIPager::ActivePageName())) UpdateByInstalledBodykits();
}

void BodykitController::UpdateByInstalledBodykits() {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    if (!GameData::IsHangarScene() || !upgrades || !IsOfInstalledVehicle()) return;
    if (currentCamoId != upgrades->CamouflageId()) DrawCamouflage(upgrades->CamouflageId());
    if (currentDecalId != upgrades->DecalId()) DrawDecal(upgrades->DecalId());
}

// ---- Expired rents

// Sets timers for the installed vehicle's rents even if this model is another vehicle, which may be installed while it is shown.
void BodykitController::SetAlarms() {
    ClearAlarms();
    ProfileInfo::RemoveExpiredBodykits();  // some may have expired while a scene was loading and no timer was set
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    if (!upgrades) return;
    for (const auto& [id, rent] : upgrades->OwnedCamouflages())
        BravikTimer::Subscribe(rent.CorrectedDeathTimeLong(), {this, &BodykitController::OnPatternExpired});
    for (const auto& [id, rent] : upgrades->OwnedDecals())
        BravikTimer::Subscribe(rent.CorrectedDeathTimeLong(), {this, &BodykitController::OnDecalExpired});
}

void BodykitController::ClearAlarms() {
    BravikTimer::Unsubscribe({this, &BodykitController::OnPatternExpired});
    BravikTimer::Unsubscribe({this, &BodykitController::OnDecalExpired});
}

void BodykitController::OnPatternExpired() {
    OnBodykitExpires();
    Dispatcher::Send(EventId::PatternExpired, EventInfo_I());
}

void BodykitController::OnDecalExpired() {
    OnBodykitExpires();
    Dispatcher::Send(EventId::DecalExpired, EventInfo_I());
}

void BodykitController::OnBodykitExpires() {
    ProfileInfo::RemoveExpiredBodykits();
    UpdateUnlessTryingOn();
}

// ---- Parts attached to the model

Task<> BodykitController::SpecialObjectsLoading() {
    const auto settings =
        co_await ContentBundleManager::LoadGameAssetAsync<SpecialObjectsSettings>("specialobjects", "SpecialObjectsSettings");
    if (!Alive() || !settings || !VehicleInfo()) co_return;

    for (const SpecialObject& special : settings->GetObjectsByVehicleIdOrDefault(VehicleId)) {
        if (!special.IsEnabled()) continue;
        const std::string name = (special.includeVehicleTemplateName ? VehicleInfo()->TemplateName() : "") + special.bundleName;
        const auto found = co_await ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("specialobjects"), name);
        if (!Alive()) co_return;
        if (!found) continue;

        // The template's pose is relative to the vehicle. From here on, the object moves with the part that it is attached to.
        const auto parent = vehicleController ? special.GetParent(&object, vehicleController->Body(), vehicleController->Turret())
                                              : special.GetParent(&object, object.Child("Body"), object.Child("Body/Turret"));
        const auto copy = found->Copy(object.World() * found->pose, parent ? parent : Ref<SceneObject>(&object));
        copy->name = SpecialObject::SPECIAL_OBJECT_PREFIX + copy->name;
        specialObjectTransforms.push_back(copy);
    }
}

Ref<SceneObject> BodykitController::Shield() {
    if (!shield) shield = TransformExtensions::FindInHierarchy(&object, GameData::InterfaceShortName() + "_armor_shield");
    return shield;
}

void BodykitController::ShowShield(bool active, float duration) {
    if (!Shield()) return;
    shield->Active(active);
    if (active) ShowShieldHVR(duration);
}

void BodykitController::ShowShieldHVR(float duration) {
    const auto effect = shield->Get<ShieldEffectHVR>();
    if (!vehicleController || !vehicleController->IsMain() || !effect) return;
    effect->SetEndEffectDelay(duration);
    effect->Play();
}

void BodykitController::OnTankJoinedBattle(int playerId) {
    if (vehicleController && vehicleController->data && playerId == vehicleController->data->playerId)
        ShowSuperWeapon(vehicleController->SuperWeaponInfo);
}

void BodykitController::ShowSuperWeapon(const Shared<ConsumableInfo>& superWeapon) {
    if (!superWeapon) return;
    Ref<SceneObject> part;
    switch (superWeapon->SuperWeaponType()) {
        case SuperWeaponType::MachineGun:
            part = MachineGun();
            break;
        case SuperWeaponType::AGS:
            part = AGS();
            break;
        case SuperWeaponType::ATGW:
            part = ATGW();
            break;
        case SuperWeaponType::None:
            break;
    }
    if (part) part->Active(true);  // for the whole battle
}
