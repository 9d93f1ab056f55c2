#include "game/shop/offers/NewbieKitInfoPage.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/tools/HelpToolsLooks.h"
#include "game/gui/windows/WaitingIndicatorBase.h"
#include "game/link/texts/Localizer.h"
#include "game/services/store/IAPManager.h"
#include "game/shop/bank/PriceLocalizationAgent.h"
#include "game/shop/offers/KitBehaviour.h"

SCENE_CLASS(NewbieKitInfoPage, HangarPage, waitingIndicator, btnBuy)

void NewbieKitInfoPage::Create() {
    btnBuy->OnClick += {this, &NewbieKitInfoPage::OnClick};
    Dispatcher::Subscribe({EventId::OnLanguageChange, EventId::BankInitialized}, this, &NewbieKitInfoPage::Redraw);
}

void NewbieKitInfoPage::Show() {
    constexpr const char* key = BankKits::KitBehaviour::PARAM_KIT;
    if (const auto* page = GUIPager::ActivePage(); page && page->WindowData.contains(key))
        NewbieKit = page->WindowData.Value<Shared<BankKits::NewbieKit>>(key);  // otherwise the page keeps its last kit
    UpdateElements();
}

void NewbieKitInfoPage::Redraw() {
    if (IsActive()) UpdateElements();
}

void NewbieKitInfoPage::ShowPrice(const std::string& productId, const std::vector<Ref<TextMesh>>& priceLabels, const Ref<TextMesh>& details,
                                  const std::string& detailsKey) {
    const std::string price = PriceLocalizationAgent::GetLocalizedString(productId);
    HelpTools::SetTextToAllLabelsInCollection(priceLabels, price);
    details->text = Localizer::GetText(detailsKey, {price});
}

void NewbieKitInfoPage::OnClick() {
    if (!NewbieKit) return;
    Unsubscribe();  // an earlier tap may have subscribed without starting a purchase; the page would then go back twice
    IAPManager::Instance->OnPurchasedEvent += {this, &NewbieKitInfoPage::OnPurchased};
    IAPManager::Instance->OnPurchaseFailedEvent += {this, &NewbieKitInfoPage::OnPurchaseFailed};
    IAPManager::BuyProductId(this);
}

void NewbieKitInfoPage::OnPurchased(const IAPPayment& payment) {
    OnPurchaseEnded(payment.product);
}

void NewbieKitInfoPage::OnPurchaseFailed(const Billing::Product& product, Billing::PurchaseFailureReason) {
    OnPurchaseEnded(product);
}

void NewbieKitInfoPage::OnPurchaseEnded(const Billing::Product& product) {
    if (!NewbieKit || product.id != NewbieKit->ID) return;
    Unsubscribe();
    if (IsActive()) GUIPager::Back();  // otherwise the player has already left
}

void NewbieKitInfoPage::Unsubscribe() {
    IAPManager::Instance->OnPurchasedEvent -= {this, &NewbieKitInfoPage::OnPurchased};
    IAPManager::Instance->OnPurchaseFailedEvent -= {this, &NewbieKitInfoPage::OnPurchaseFailed};
}
