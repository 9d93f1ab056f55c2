#include "game/shop/bodykits/PatternShop.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"

SCENE_CLASS(PatternShop, BodyKitShop)

Shared<AudioClip> PatternShop::SelectSound() {
    return HangarVisit::current->patternSelectSound;
}

int PatternShop::InstalledBodykitId() const {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    return upgrades ? upgrades->CamouflageId() : 0;
}

void PatternShop::OnItemSelected() {
    BodyKitShop::OnItemSelected();
    Dispatcher::Send(EventId::PatternSelected, EventInfo_I(SelectedItemId()));
}

void PatternShop::SendFilledEvent() {
    Dispatcher::Send(EventId::PatternShopFilled);
}

void PatternShop::OnRentNotEnoughMoney(BodykitData& bodykit, const ProfileInfo::Price&) {
    LogRent(GAEvent::Category::CamouflageBuying, GAEvent::Action::NotEnoughMoney, GAEvent::Subject::CamouflageID, bodykit.id);
}

void PatternShop::OnRentSuccess(BodykitData& bodykit) {
    BodyKitShop::OnRentSuccess(bodykit);
    Dispatcher::Send(EventId::CamouflageBought, EventInfo_I(bodykit.id));
    LogRent(GAEvent::Category::CamouflageBuying, GAEvent::Action::Bought, GAEvent::Subject::CamouflageID, bodykit.id);
}
