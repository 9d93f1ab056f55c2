#include "game/hud/panels/BonusBuyingInfo.h"

#include "engine/sprites/TextMesh.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/link/profile/ProfileOperations.h"

void BonusBuyingInfo::Price(int gold) {
    if (!blocked) price = gold;
    Refresh();
}

void BonusBuyingInfo::Blocked(bool value) {
    blocked = value;
    Refresh();
}

void BonusBuyingInfo::Loading(bool isWaiting) {
    loading = isWaiting;
    Refresh();
}

void BonusBuyingInfo::Refresh() {
    priceLabel->text = std::to_string(price);
    button->Activated(!blocked && !loading && ProfileInfo::CanBuy(ProfileInfo::Price::Gold(price)));
}
