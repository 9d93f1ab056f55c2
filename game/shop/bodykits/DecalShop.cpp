#include "game/shop/bodykits/DecalShop.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"

SCENE_CLASS(DecalShop, BodyKitShop)

Shared<AudioClip> DecalShop::SelectSound() {
    return HangarVisit::current->decalSelectSound;
}

int DecalShop::InstalledBodykitId() const {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    return upgrades ? upgrades->DecalId() : 0;
}

void DecalShop::OnItemSelected() {
    BodyKitShop::OnItemSelected();
    Dispatcher::Send(EventId::DecalSelected, EventInfo_I(SelectedItemId()));
}

void DecalShop::SendFilledEvent() {
    Dispatcher::Send(EventId::DecalShopFilled);
}

void DecalShop::OnRentNotEnoughMoney(BodykitData& bodykit, const ProfileInfo::Price&) {
    LogRent(GAEvent::Category::StickerBuying, GAEvent::Action::NotEnoughMoney, GAEvent::Subject::StickerID, bodykit.id);
}

void DecalShop::OnRentSuccess(BodykitData& bodykit) {
    BodyKitShop::OnRentSuccess(bodykit);
    LogRent(GAEvent::Category::StickerBuying, GAEvent::Action::Bought, GAEvent::Subject::StickerID, bodykit.id);
}
