#include "game/shop/offers/SpecialOffersPage.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/options/BravikTimer.h"
#include "game/options/GameDataEditions.h"
#include "game/services/store/IAPManager.h"
#include "game/shop/bank/CurrencyItem.h"
#include "game/shop/bank/VIPOffer.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/shop/offers/SpecialOffer.h"

SCENE_CLASS(SpecialOffersPage, HangarPage, factory, bankOfferTemplate, vipOfferTemplate, vehicleOfferTemplate, decalOfferTemplate,
            patternOfferTemplate, consumableKitOfferTemplate)

static Shared<BravikProduct> ActiveProduct(const std::string& id) {
    const auto found = GameData::productCatalog.find(id);
    return found != GameData::productCatalog.end() && found->second->IsActive ? found->second : Shared<BravikProduct>();
}

// The shops' offers don't wait for the store, because a private server may not have one.
void SpecialOffersPage::Init() {
    // The first checks whether there are any offers, the second whether they have ended.
    if (!GameData::IsSaleGoing() || !SpecialOffer::SpecialOfferIsActive()) return;
    CreateOrUpdateItems();
    IAPManager::Instance->OnReady += {this, &SpecialOffersPage::CreateOrUpdateItems};
    BravikTimer::Subscribe(GameData::offersEndTime, {this, &SpecialOffersPage::OffersEndTimeHandler});
    Dispatcher::Subscribe({EventId::ProfileInfoLoadedFromServer, EventId::OnLanguageChange}, this, &SpecialOffersPage::CreateOrUpdateItems);
}

void SpecialOffersPage::CreateOrUpdateItems() {
    factory->DestroyAll();
    AddStoreOffers();
    AddShopOffers();
}

void SpecialOffersPage::AddStoreOffers() {
    if (!IAPManager::IsInitialized()) return;
    // Skip gold or silver if the player has used up this sale's offers for it.
    for (int order = 0; const BankOffer& offer : GameData::bankOffers) {
        const auto pack = ActiveProduct(offer.ID);
        if (pack && pack->Price && !CurrencyItem::IsDiscountLimitReached(pack->Price->currency))
            factory->Create(bankOfferTemplate, {pack, std::optional(offer), order++});
    }
    // VIP lots stay even if their offers are used up. Their cards then show the normal number of days.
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
    // Players who have gone on to a shop stay there. The history must not lead them back to this page, which will be gone.
    const bool isOpen = GUIPager::ActivePageName() == PAGE;
    std::erase_if(GUIPager::PagesHistory, [](const auto& visited) { return visited.PageName == PAGE; });
    if (isOpen) GUIPager::Back();
    object.Active(false);  // immediately, because it is destroyed only after this frame has been drawn
    object.Destroy();
}
