#include "game/hangar/armory/HangarModuleWindow.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/gui/pages/StateActiveChangeNotifier.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/hangar/armory/ModuleShop.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Edition.h"
#include "game/options/GameDataEditions.h"
#include "game/services/ads/RewardedVideoController.h"

SCENE_CLASS(HangarModuleWindow, Component, wrapper, sprPicture, lblTitle, lblDescription, lblLevel, btnDeliveryTimeRemaining, buyingBox,
            btnBuy, deliverBox, btnDeliver, btnDeliverFree, btnInstalled, btnBuyPriceRenderer, btnDeliverPriceRenderer, deliverProgressBar,
            objectsToHideWhenBtnDeliveryForAdsViewingShown, OnClick)

static constexpr int levelsOfATier = 5;  // they share a name and a picture

// Without a price, the button is hidden.
static void Offer(const Ref<SceneObject>& button, const Ref<PriceRenderer>& tag, const std::optional<ProfileInfo::Price>& price) {
    button->Active(price.has_value());
    if (price) tag->Price(*price);
}

void HangarModuleWindow::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::TimerTick, this, &HangarModuleWindow::OnTimerTick);
    Dispatcher::Subscribe({EventId::VehiclesUpgradesReceived, EventId::ModuleSelected, EventId::ModuleReceived}, this,
                          &HangarModuleWindow::UpdateElements);
    wrapper->OnActiveStateChanged += {this, &HangarModuleWindow::UpdateElements};
}

Ref<LabelLocalizationAgent> HangarModuleWindow::LevelLabelAgent() const {
    return lblLevel->object.Get<LabelLocalizationAgent>();
}

void HangarModuleWindow::OnClick(Ref<ClickableItem> button) {
    if (!ModuleShop::Instance) return;
    const std::string& name = button->object.name;
    if (name == "btnBuy") ModuleShop::Instance->BuySelectedModule();
    if (name == "btnDeliver") ModuleShop::Instance->DeliverModule();
    if (name == "btnDeliverFree" && RewardedVideoController::Instance) RewardedVideoController::Instance->BtnDeliveryOnClick();
}

void HangarModuleWindow::OnTimerTick() {
    if (ModuleShop::AwaitedModule() == ModuleShop::ModuleInViewType()) UpdateElements();
}

void HangarModuleWindow::LockButtons(bool locked) {
    areButtonsLocked = locked;
    UpdateElements();
}

void HangarModuleWindow::UpdateElements() {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    if (!wrapper->object.Shown() || !ModuleShop::ModuleInViewData() || !upgrades) return;
    ShowAction(*upgrades, ModuleShop::ModuleInViewType());
    ShowModule(*upgrades, ModuleShop::ModuleInViewType());
}

void HangarModuleWindow::ShowAction(const VehicleUpgrades& upgrades, ModuleType type) {
    const bool isInDelivery = upgrades.IsWaitingForNeededModule(type);
    const bool isAtMaximum = upgrades.IsModuleUpgradedMaximally(type);
    // A video that replaces the rest of the wait is offered only near the end of the delivery.
    const bool isVideoOffered = upgrades.awaitedModule == type && ProfileInfo::IsNeededToShowBtnModuleDeliveryForAdsViewing();

    deliverBox->Active(isInDelivery);
    buyingBox->Active(!isInDelivery && !isAtMaximum);
    btnInstalled->Active(isAtMaximum);
    btnDeliverFree->Active(isVideoOffered);
    if (lblDescription) lblDescription->object.Active(!isVideoOffered);
    MiscTools::SetObjectsActivity(objectsToHideWhenBtnDeliveryForAdsViewingShown, !isVideoOffered);

    if (isInDelivery) {
        Offer(btnDeliver, btnDeliverPriceRenderer, upgrades.GetQuickDeliveryPrice());
        btnDeliver->Get<ActivatedUpDownButton>()->Activated(!areButtonsLocked);
        btnDeliveryTimeRemaining->text = upgrades.GetRemainingTimeString();
        deliverProgressBar->Percentage(upgrades.AwaitedModuleDeliveryProgress());
    } else if (!isAtMaximum) {
        Offer(btnBuy, btnBuyPriceRenderer, ModuleShop::ModuleInViewData()->GetPriceForNextUpgrade());
        btnBuy->Get<ActivatedUpDownButton>()->Activated(!areButtonsLocked && !upgrades.IsWaitingForAnyModule());
    }
}

void HangarModuleWindow::ShowModule(const VehicleUpgrades& upgrades, ModuleType type) {
    // The label shows the level on offer. Name and picture are deliberately those of the player's present level.
    const int level = upgrades.GetModuleLevel(type);
    LevelLabelAgent()->Parameter(std::to_string(upgrades.IsModuleUpgradedMaximally(type) ? level : level + 1));

    const int tier = (level - 1) / levelsOfATier + 1;  // also 1 at level 0
    const std::string key = Format("Module_{0}{1}", type, tier);
    const std::string own = GameData::InterfaceShortName();  // an edition may have its own text: Module_Tracks1_NameYS
    const std::string suffix = Localizer::ContainsKey(key + "_Name" + own) ? own : "";
    if (lblTitle) lblTitle->text = Localizer::GetText(key + "_Name" + suffix);
    if (lblDescription) lblDescription->text = Localizer::GetText(key + "_Description" + suffix);

    sprPicture->picture = Format(Edition::Current().pictures.part, type, tier, Lowered(ToString(type)));
}
