#include "game/shop/vehicles/FreeVehicleDetailsPage.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/bank/Bank.h"
#include "game/shop/bank/PriceLocalizationAgent.h"

SCENE_CLASS(FreeVehicleDetailsPage, HangarPage, lblFreeVehicleDetails, lblFreeCamo, btnRecieveFreeVehicle, btnBack)

// `products.json` keeps this pack of gold the cheapest one that comes with the free vehicle.
std::string FreeVehicleDetailsPage::LeastPrice() {
    return PriceLocalizationAgent::GetLocalizedString("bravik.250_gold");
}

void FreeVehicleDetailsPage::Create() {
    Dispatcher::Subscribe({EventId::AfterHangarInit, EventId::BankInitialized, EventId::OnLanguageChange}, this,
                          &FreeVehicleDetailsPage::SetFreeVehicleDetails);
    btnRecieveFreeVehicle->OnClick += {this, &FreeVehicleDetailsPage::OnRecieveFreeVehicleClick};
    btnBack->OnClick += {this, &FreeVehicleDetailsPage::OnCancelRecieveFreeVehicleClick};
}

void FreeVehicleDetailsPage::SetFreeVehicleDetails() {
    lblFreeVehicleDetails->text = Localizer::GetText("lblFreeVehicleDetails", {LeastPrice()});
    lblFreeCamo->text = Localizer::GetText("lblFreeCamo", {TextOf(GameData::FreeVehicleCamoGain)});
}

void FreeVehicleDetailsPage::OnRecieveFreeVehicleClick() {
    Bank::GoToBank(Bank::Tab::Gold, {.AddToHistory = false});
    GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder()
                                         .SetParameter(GAEvent::Category::SpecialOffer)
                                         .AddTo<GAEvent::Action>(GAEvent::Subject::FreeVehicle)
                                         .SetParameter(GAEvent::Label::Accepted)
                                         .SetValue(ProfileInfo::Level()));
}

void FreeVehicleDetailsPage::OnCancelRecieveFreeVehicleClick() {
    GUIPager::Back();
}
