#include "game/services/store/IAPManager.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/device/Log.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/gui/windows/WaitingIndicatorBase.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/services/GameDataServices.h"
#include "game/services/analytics/AFInAppEvents.h"
#include "game/services/analytics/AppsFlyerImpl.h"
#include "game/services/store/BravikPurchasingModule.h"

SCENE_CLASS(IAPManager, Component)

std::optional<IAPManager::Purchase> IAPManager::purchaseInProgress;
std::set<std::string> IAPManager::beingCredited;

using FailureReason = Billing::PurchaseFailureReason;

// What the attribution service gets about a purchase. `priceName` is the key for the price, a number in the device's format.
static AppsFlyerImpl::Values AttributionValues(const Billing::Product& product, const char* priceName) {
    std::string price = TextOf(product.localizedPrice);
    if (const size_t point = price.find('.'); point != price.npos) price.replace(point, 1, Device::CurrentCulture().decimalSeparator);
    return {{priceName, price}, {"af_currency", product.isoCurrencyCode}, {"af_quantity", "1"}, {"af_content_id", product.id}};
}

// ---- The connection

// All ten editions are built for Google Play. A build for another store would set that store's bit in the constant of its edition.
Store IAPManager::CurrentStore() {
    return GameData::IsGame(Game::AmazonBuild) ? Store::AmazonApps : Store::GooglePlay;
}

void IAPManager::WhenWoken() {
    Instance = this;
    if (GameData::ServerDataReceived()) InitializePurchasing();
}

static std::vector<Billing::ProductDefinition> CatalogueFor(Store store) {
    std::vector<Billing::ProductDefinition> definitions;
    for (const auto& [id, product] : GameData::productCatalog) {
        auto& definition = definitions.emplace_back(Billing::ProductDefinition{product->ID, product->IAPProductType});
        if (const auto alias = product->Aliases.find(store); alias != product->Aliases.end())
            definition.storeIds[ToString(store)] = alias->second;
    }
    return definitions;
}

// New players go straight on to the battle tutorial. Only the hangar after it connects to the store.
void IAPManager::InitializePurchasing() {
    if (storeController || !ProfileInfo::IsBattleTutorialCompleted()) return;
    Billing& billing = Billing::Current();

    BravikPurchasingModule ownModule;
    Billing::Configuration configuration({&ownModule, &billing.standardModule});
    configuration.products = GameData::IsGame(Game::XiaomiBuild) ? billing.defaultCatalog : CatalogueFor(CurrentStore());

    // On Android, the game connects only to Google Play.
    IsStoreChannelSelected =
        Device::Platform() == Device::RuntimePlatform::Android && billing.standardModule.appStore != ToString(Store::GooglePlay);
    if (!IsStoreChannelSelected) billing.Connect(std::move(configuration), this);
}

void IAPManager::OnInitialized() {
    DT::Log("OnInitialized: PASS");
    storeController = &Billing::Current();
    OnReady();
}

void IAPManager::OnInitializeFailed(Billing::InitializationFailureReason reason) {
    DT::LogError("OnInitializeFailed InitializationFailureReason: {0}", reason);
}

// ---- A purchase

void IAPManager::BuyProductId(Ref<IPurchasableItem> lot) {
    const std::string id = lot->BravikProductID();
    const auto component = lot.As<Component>();
    DT::Log("IAPManager.BuyProductId {0}, productId: {1}", component ? component->Describe() : "", id);
    if (purchaseInProgress) return DT::Log("Other purchase is not completed");
    if (!IsInitialized()) {
        DT::Log("BuyProductID FAIL. Not initialized.");
        return TellPlayer("msgStoreUnavailable");
    }
    const Billing::Product* product = StoreController()->FindProduct(id);
    if (!product || !product->availableToPurchase) {
        DT::Log("BuyProductID: FAIL. Not purchasing product {0}, either is not found or is not available for purchase", product ? id : "");
        return TellPlayer("msgStoreUnavailable");
    }

    purchaseInProgress = Purchase{id, lot};
    if (const auto indicator = lot->WaitingIndicator()) indicator->Show(indicator->DefaultParent());
    DT::Log("Purchasing product asychronously: {0}", id);
    StoreController()->InitiatePurchase(id);
}

bool IAPManager::EndPurchase(const std::string& productId) {
    if (!purchaseInProgress || purchaseInProgress->productId != productId) return false;
    const auto ended = std::exchange(purchaseInProgress, std::nullopt);
    if (ended->lot)
        if (const auto indicator = ended->lot->WaitingIndicator()) indicator->Hide();
    return true;
}

Billing::ProcessingResult IAPManager::ProcessPurchase(const Billing::Product& product) {
    Log::KeepSecret(product.receipt);
    DT::Log("ProcessPurchase: Product: {0}", product.storeSpecificId);
    if (beingCredited.insert(product.receipt).second) Credit(product);
    return Billing::ProcessingResult::Pending;
}

// The game server checks the receipt with the store. It credits an order only once, but says yes again if it is asked again.
Task<> IAPManager::Credit(Billing::Product product) {
    const auto request = Http::Manager::CreateRequest("/shop/creditPurchase");
    request->Form.Add("receipt", product.receipt);
    const auto response = co_await Http::Manager::Send(request);
    beingCredited.erase(product.receipt);
    if (!response->HaveErrors) co_return OnPurchased(IAPPayment(product));

    DT::LogWarning("The purchase of {0} isn't credited yet and stays pending: {1}", product.id, response->error);
    if (!EndPurchase(product.id)) co_return;  // an old order that nobody is waiting for
    if (Instance) Instance->OnPurchaseFailedEvent(product, FailureReason::ExistingPurchasePending);
    TellPlayer("msgPurchasePending");
}

static bool IsVipTime(const std::string& productId) {
    const auto found = GameData::productCatalog.find(productId);
    return found != GameData::productCatalog.end() && found->second->Type == BravikProduct::ProductType::Vip;
}

void IAPManager::OnPurchased(const IAPPayment& payment) {
    const Billing::Product& product = payment.product;
    EndPurchase(product.id);
    Billing::Current().ConfirmPendingPurchase(product);
    DT::Log("Purchase OK: {0}", product.id);
    DT::Log("{0} has been purchased.", product.localizedTitle);

    if (GameData::adsFreeDaysQuantity > 0) GameData::adsFree = true;  // by any purchase; the server reports it only at the next start
    ProfileInfo::SaveToServer();                                      // the answer may contain a newer profile
    if (Instance) Instance->OnPurchasedEvent(payment);
    if (IsVipTime(product.id)) Dispatcher::Send(EventId::VipAccountPurchased);

    AppsFlyerImpl::TrackRichEvent("af_purchase", AttributionValues(product, "af_revenue"));
    GoogleAnalyticsWrapper::LogItem({.transactionId = payment.receipt,
                                     .name = product.localizedTitle,
                                     .sku = product.id,
                                     .price = product.localizedPrice,
                                     .quantity = 1,
                                     .currencyCode = product.isoCurrencyCode});
}

void IAPManager::OnPurchaseFailed(const Billing::Product& product, FailureReason reason) {
    const bool wasAwaited = EndPurchase(product.id);
    OnPurchaseFailedEvent(product, reason);
    DT::Log("OnPurchaseFailed: FAIL. Product: {0}, PurchaseFailureReason: {1}", product.storeSpecificId, reason);

    auto values = AttributionValues(product, "af_price");
    values.emplace_back(AFInAppEventParameterName::REASON, ToString(reason));
    AppsFlyerImpl::TrackRichEvent(AFInAppEventType::PURCHASE_FAILED, values);

    if (wasAwaited && reason != FailureReason::UserCancelled)
        TellPlayer(reason == FailureReason::ExistingPurchasePending ? "msgPurchasePending" : "msgPurchaseFailed");
}
