#include "game/shop/bank/CurrencyBankTab.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/lists/Factory.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/services/ads/TapjoyHangar.h"
#include "game/shop/bank/BankOffer.h"
#include "game/shop/lots/GameDataSales.h"

SCENE_CLASS(CurrencyBankTab, BankTab, freeVehicleItem, tapjoyItem)

static std::optional<BankOffer> OfferFor(const std::string& productId) {
    const auto found = std::ranges::find(GameData::bankOffers, productId, &BankOffer::ID);
    return found == GameData::bankOffers.end() ? std::nullopt : std::optional(*found);
}

void CurrencyBankTab::WhenWoken() {
    BankTab::WhenWoken();
    Dispatcher::Subscribe({EventId::ProfileInfoLoadedFromServer, EventId::TapjoyContentReceived}, this,
                          &CurrencyBankTab::CreateOrUpdateItems);
}

void CurrencyBankTab::CreateOrUpdateItems() {
    // 1. Collect the packs. `Price` is the gold or silver that a pack gives. Packs without it aren't sold.
    auto packs = ActiveProducts(productType);
    std::erase_if(packs, [](const auto& pack) {
        if (!pack->Price) DT::LogError("The product {0} gives nothing and is left out of the bank", pack->ID);
        return !pack->Price;
    });
    std::ranges::stable_sort(packs, std::greater(), [](const auto& pack) { return pack->Price->value; });

    // 2. Create new cells. This also happens after each purchase, so the row is scrolled back to where the player left it.
    const float scrolled = factory->ScrollableArea()->Value();
    factory->DestroyAll();
    if (!ProfileInfo::IsOwnFreeVehicle()) factory->Create(freeVehicleItem);
    if (TapjoyHangar::IsTapjoyeble && TapjoyHangar::IsTapjoyInitialized) factory->Create(tapjoyItem);
    for (int order = 0; const auto& pack : packs) factory->Create({pack, OfferFor(pack->ID), order++});
    factory->ScrollableArea()->Value(scrolled);
}
