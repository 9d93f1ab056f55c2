#include "game/shop/offers/SpecialOffersPage.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/time/BravikTimer.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/looks/DecalData.h"
#include "game/hangar/looks/PatternData.h"
#include "game/options/GameData.h"
#include "game/shop/bank/BravikProduct.h"
#include "game/shop/bank/CurrencyItem.h"
#include "game/shop/bank/IAPManager.h"
#include "game/shop/bank/VIPOffer.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/offers/SpecialOffer.h"

SCENE_CLASS(SpecialOffersPage, HangarPage, factory, bankOfferTemplate, vipOfferTemplate, vehicleOfferTemplate, decalOfferTemplate,
            patternOfferTemplate, consumableKitOfferTemplate)

static Shared<BravikProduct> ActiveProduct(const std::string& id) {
    const auto found = GameData::productCatalog.find(id);
    return found != GameData::productCatalog.end() && found->second->IsActive ? found->second : Shared<BravikProduct>();
}

// The shops' offers don't wait for the store: somebody's own server may have none.
void SpecialOffersPage::Init() {
    // The first asks whether there are any offers, the second whether the time of all offers is over.
    if (!GameData::IsSaleGoing() || !SpecialOffer::SpecialOfferIsActive()) return;
    CreateOrUpdateItems();
    IAPManager::Instance->OnReady += {this, &SpecialOffersPage::CreateOrUpdateItems};
    BravikTimer::Subscribe(GameData::offersEndTime, {this, &SpecialOffersPage::OffersEndTimeHandler});
    for (const EventId id : {EventId::ProfileInfoLoadedFromServer, EventId::OnLanguageChange})
        Dispatcher::Subscribe(id, {this, &SpecialOffersPage::CreateOrUpdateItems});
}

void SpecialOffersPage::CreateOrUpdateItems() {
    factory->DestroyAll();
    AddStoreOffers();
    AddShopOffers();
}

void SpecialOffersPage::AddStoreOffers() {
    if (!IAPManager::IsInitialized()) return;
    // Gold or silver that the player has bought on sale as often as he may isn't offered to him again.
    for (int place = 0; const BankOffer& offer : GameData::bankOffers) {
        const auto pack = ActiveProduct(offer.ID);
        if (pack && pack->Price && !CurrencyItem::IsDiscountLimitReached(pack->Price->currency))
            factory->Create(bankOfferTemplate, {pack, std::optional(offer), place++});
    }
    // A VIP lot stays when the player has reached that limit: its card then shows the days that it brings without a sale.
    for (const VIPOffer& offer : GameData::vipOffers)
        if (const auto product = ActiveProduct(offer.ID)) factory->Create(vipOfferTemplate, {product});
}

void SpecialOffersPage::AddShopOffers() {
    for (const auto& [id, vehicle] : GameData::vehicleInfos)
        if (vehicle->HasActiveDiscount() && !vehicle->IsPurchased() && !vehicle->isComingSoon && id != GameData::CurGameFreeVehicleId())
            factory->Create(vehicleOfferTemplate, {vehicle});

    const auto addDiscounted = [this](const auto& catalogue, const Ref<SceneObject>& card) {
        for (const auto& [id, entry] : catalogue)
            if (entry->HasActiveDiscount()) factory->Create(card, {entry});
    };
    addDiscounted(GameData::decalInfos, decalOfferTemplate);
    addDiscounted(GameData::patternInfos, patternOfferTemplate);
    if (GameData::isConsumableEnabled) addDiscounted(GameData::consumableKitInfos, consumableKitOfferTemplate);
}

void SpecialOffersPage::OffersEndTimeHandler() {
    // Who has followed a card to its shop stays there, and mustn't come back to a page that is gone.
    const bool isOpen = GUIPager::ActivePageName() == PAGE;
    std::erase_if(GUIPager::PagesHistory, [](const auto& visited) { return visited.PageName == PAGE; });
    if (isOpen) GUIPager::Back();
    object.Active(false);
    object.Destroy();
}
