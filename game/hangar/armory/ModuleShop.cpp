#include "game/hangar/armory/ModuleShop.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/hangar/armory/HangarModuleWindow.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/BravikTimer.h"
#include "game/services/ads/RewardedVideoController.h"
#include "game/shop/lots/Checkout.h"

SCENE_CLASS(ModuleShop, ShopPage, moduleButtons)

static void LogModuleEvent(GAEvent::Category category, GAEvent::Action action, int vehicleId, ModuleType type) {
    GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder()
                                         .SetParameter(category)
                                         .SetParameter(action)
                                         .AddTo<GAEvent::Label>(GAEvent::Subject::VehicleID, vehicleId)
                                         .AddTo<GAEvent::Label>(GAEvent::Subject::ModuleType, type)
                                         .SetValue(ProfileInfo::Level()));
}

ModuleType ModuleShop::ModuleInViewType() {
    const auto cell = Instance ? Instance->SelectedShopItemScript() : Ref<ModuleShopItemCell>();
    return cell ? cell->moduleType : ModuleType::None;
}

Shared<ModuleData> ModuleShop::ModuleInViewData() {
    return Instance ? Instance->SelectedItemData().As<ModuleData>() : Shared<ModuleData>();
}

ModuleType ModuleShop::AwaitedModule() {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    return upgrades ? upgrades->awaitedModule : ModuleType::None;
}

void ModuleShop::WhenWoken() {
    ShopBase::WhenWoken();
    Dispatcher::Subscribe(EventId::VehicleInstalled, this, &ModuleShop::FillPanel);
    Dispatcher::Subscribe(EventId::WatchedRewardedVideoServerResponse, this, &ModuleShop::OnVideoWatched);
    Dispatcher::Subscribe(EventId::VehiclesUpgradesReceived, this, &ModuleShop::FollowDelivery,
                          Dispatcher::LATE_PRIORITY);  // after everything that displays the upgrades
}

void ModuleShop::FillPanel() {
    ForgetCells();
    for (const auto& cell : moduleButtons) {
        AddCell(int(cell->moduleType), cell);
        cell->UpdateElements();
    }
    AddToggles();
    if (IsShopFilled()) SelectItem(itemsIdsList.front());
    FollowDelivery();
}

void ModuleShop::OnItemSelected() {
    const auto module = ModuleInViewData();
    if (!IsInShop() || !module) return;
    Dispatcher::Send(EventId::ModuleSelected, EventInfo_I(module->id));
    HangarController::PlaySound(SelectSound());
}

void ModuleShop::FocusOnAwaitedModule() {
    if (ProfileInfo::IsWaitingForModuleForInstalledVehicle()) SelectModule(AwaitedModule());
}

void ModuleShop::BuySelectedModule() {
    // 1. Check that there is a level to buy and enough money for it.
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    const auto module = ModuleInViewData();
    if (Checkout::IsBusy() || !upgrades || !module) return;
    if (ProfileInfo::IsWaitingForModuleForInstalledVehicle())
        return MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("WaitForModule"), {this, &ModuleShop::FocusOnAwaitedModule});

    const int vehicleId = ProfileInfo::InstalledVehicle();
    const ModuleType type = ModuleInViewType();
    if (upgrades->IsModuleUpgradedMaximally(type)) return DT::LogWarning("Cant upgrade maximally upgraded Module {0}", type);
    const auto price = module->GetPriceForNextUpgrade();
    if (!price) return;
    if (!Checkout::AffordsOrGoesToBank(*price))
        return LogModuleEvent(GAEvent::Category::ModuleBuying, GAEvent::Action::NotEnoughMoney, vehicleId, type);

    // 2. Buy it. The response contains the vehicle's record with the awaited module, and FollowDelivery then sets the timer.
    const auto request = Http::Manager::CreateRequest("/shop/buyModule");
    request->Form.Add("tankId", std::to_string(vehicleId));
    request->Form.Add("module", ToString(type));
    Checkout::NamePrice(request->Form, *price);
    const auto answered = [=, this](bool isBought, const Http::Response& response) {
        if (!isBought) return TellFailure(response, {this, &ModuleShop::FocusOnAwaitedModule});
        Dispatcher::Send(EventId::ModuleBought, EventInfo_I(0));  // spare: no handler reads the number
        HangarController::PlaySound(HangarController::Instance->buyingSound);
        LogModuleEvent(GAEvent::Category::ModuleBuying, GAEvent::Action::Bought, vehicleId, type);
    };
    Checkout::Send(request, Waiting(), {this, answered});
}

void ModuleShop::DeliverModule() {
    if (Checkout::IsBusy() || !ProfileInfo::IsWaitingForModuleForInstalledVehicle() || AwaitedModule() != ModuleInViewType()) return;
    const int vehicleId = ProfileInfo::InstalledVehicle();
    const ModuleType type = AwaitedModule();
    const auto price = ProfileInfo::InstalledVehicleUpgrades()->GetQuickDeliveryPrice();
    if (!price) return;
    if (!Checkout::AffordsOrGoesToBank(*price))
        return LogModuleEvent(GAEvent::Category::ModuleDeliveryBuying, GAEvent::Action::NotEnoughMoney, vehicleId, type);

    // The response contains the new level, which FollowDelivery then announces.
    const auto request = Http::Manager::CreateRequest("/shop/deliverModule");
    request->Form.Add("tankId", std::to_string(vehicleId));
    Checkout::NamePrice(request->Form, *price);
    Checkout::Send(request, Waiting(), {this, [](bool isDelivered, const Http::Response& response) {
                                            if (!isDelivered) TellFailure(response);
                                        }});
}

Handler<bool> ModuleShop::Waiting() {
    return {this, [onCell = WaitingOnSelected()](bool on) {
                onCell(on);
                HangarModuleWindow::Instance->LockButtons(on);
            }};
}

// Called whenever the installed vehicle's record may have changed. Sets the timer for the module that is awaited now. When a module has
// arrived, it is announced exactly once.
void ModuleShop::FollowDelivery() {
    const std::optional<Delivery> before = followed;
    StopFollowing();
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    if (!upgrades) return;

    if (upgrades->IsWaitingForAnyModule()) {
        followed = {upgrades->vehicleId, upgrades->awaitedModule, upgrades->AwaitedModuleLevel()};
        BravikTimer::Subscribe(upgrades->ModuleReadyTimeCeiling(), {this, &ModuleShop::ChangeModuleManually});
    } else if (upgrades->awaitedModule != ModuleType::None) {
        ChangeModuleManually();  // its time ran out during a battle, or while another vehicle was installed
    } else if (before && before->vehicleId == upgrades->vehicleId && upgrades->GetModuleLevel(before->type) > before->level) {
        OnModuleReceived(before->vehicleId, before->type);
    }
}

void ModuleShop::StopFollowing() {
    followed.reset();
    BravikTimer::Unsubscribe({this, &ModuleShop::ChangeModuleManually});
}

void ModuleShop::OnVideoWatched(const WatchedVideo& video) {
    if (video.watchedFor == RewardedVideoController::State::ModuleDelivery) ChangeModuleManually();
}

void ModuleShop::ChangeModuleManually() {
    const ModuleType type = AwaitedModule();
    if (type == ModuleType::None) return;
    StopFollowing();  // otherwise the timer would still go off after a video, for the next module

    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    upgrades->SetModuleLevel(type, upgrades->GetModuleLevel(type) + 1);
    OnModuleReceived(ProfileInfo::InstalledVehicle(), type);
}

void ModuleShop::OnModuleReceived(int vehicleId, ModuleType type) {
    HangarController::PlaySound(HangarController::Instance->moduleInstallSound);
    if (const auto owned = ProfileInfo::vehicleUpgrades.find(vehicleId); owned != ProfileInfo::vehicleUpgrades.end())
        owned->second->awaitedModule = ModuleType::None;

    // Analytics counts every arrival as a bought delivery, even if the player waited for it.
    LogModuleEvent(GAEvent::Category::ModuleDeliveryBuying, GAEvent::Action::Bought, vehicleId, type);
    DT::Log("OnModuleReceived vehicleId {0}, moduleType {1}", vehicleId, type);
    Dispatcher::Send(EventId::ModuleReceived, ReceivedModule{vehicleId, type});
}
