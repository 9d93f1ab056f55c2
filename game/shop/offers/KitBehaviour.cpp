/*
 * Runs the cards of limited kits in the bank. Initialize takes the kit, shows its time left and
 * sets a timer for its end. From then on the timer tick refreshes the text while the card is
 * visible, and a tap opens the kit's page. At the end the card hides, tells its listeners and
 * destroys itself. The gold and vehicle cards run the same steps and then drop a kit of another
 * kind.
 */
#include "game/shop/offers/KitBehaviour.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pictures/SpriteFromRes.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/texts/ClockTexts.h"
#include "game/link/texts/Localizer.h"
#include "game/options/BravikTimer.h"
#include "game/options/GameData.h"
#include "game/options/GameDataClock.h"

using BankKits::GoldKitBehaviour;
using BankKits::KitBehaviour;
using BankKits::VehicleKitBehaviour;
SCENE_CLASS(KitBehaviour, Component, lblTimeRemains, btnShowDetails, sprFromRes)
SCENE_CLASS(GoldKitBehaviour, KitBehaviour, lblDisplayedAmount)
SCENE_CLASS(VehicleKitBehaviour, KitBehaviour)

void KitBehaviour::WhenWoken() {
    Dispatcher::Subscribe(EventId::TimerTick, this, &KitBehaviour::OnTimerTick);
    btnShowDetails->OnClick += {this, &KitBehaviour::OnClick};
}

void KitBehaviour::Initialize(const std::vector<std::any>& parameters) {
    // The pointer form of any_cast gives null for another type instead of throwing. The list
    // itself must not be empty, or at() throws.
    const auto* given = std::any_cast<Shared<BankKits::NewbieKit>>(&parameters.at(0));
    NewbieKit = given ? *given : Shared<BankKits::NewbieKit>();
    if (!NewbieKit) return;

    if (const auto* kit = NewbieKit->As<VehicleKit>()) ShowVehicle(*kit, sprFromRes);
    ShowTimeLeft();
    BravikTimer::Subscribe(NewbieKit->AvailableTo, {this, &KitBehaviour::OnKitEnd});
}

void KitBehaviour::ShowVehicle(const VehicleKit& kit, const Ref<SpriteFromRes>& picture) {
    const auto vehicle = kit.Vehicle();
    // Asking first keeps the present picture if there is none for this vehicle.
    if (vehicle && picture->HasTexture(vehicle->vehicleName)) picture->SetTexture(vehicle->vehicleName);
}

Vec2 KitBehaviour::GetSize() const {
    const Vec3 size = object.Get<BoxCollider2D>()->size;
    return {size.x, size.y};
}

void KitBehaviour::OnTimerTick() {
    // Hidden cards skip the work; WhenEnabled brings the text up to date when they appear again.
    if (object.Shown()) ShowTimeLeft();
}

void KitBehaviour::ShowTimeLeft() {
    // The card can be enabled before it has a kit or before the texts are loaded.
    if (!NewbieKit || !Localizer::Loaded()) return;
    const long long left = NewbieKit->AvailableTo - static_cast<long long>(GameData::CorrectedCurrentTimeStamp());
    // Never below zero: with an end at 5000, a clock at 4940 shows 60 seconds and one at 5010
    // shows 0.
    lblTimeRemains->text = Localizer::GetText("lblTimeRemains") + " " + Clock::GetTimerString(std::max(0LL, left));
}

void KitBehaviour::OnClick() {
    GUIPager::SetActivePage(NewbieKit->Page(), {.WindowData = ParamDict().Add(PARAM_KIT, NewbieKit)});
}

void KitBehaviour::OnKitEnd() {
    object.Active(false);  // immediately, because it is destroyed only after this frame has been drawn
    DestroySteps();
    object.Destroy();
}

void KitBehaviour::DestroySteps() {
    // Both OnKitEnd and WhenDestroyed come here. The flag is set before the event is raised, so a
    // listener that destroys the card doesn't raise it again.
    if (!std::exchange(destroyStepsDone, true)) OnSelfDestruction(this);
}

void GoldKitBehaviour::Initialize(const std::vector<std::any>& parameters) {
    // The base must run first, because it sets NewbieKit, which is then tested for its kind.
    KitBehaviour::Initialize(parameters);
    const auto* kit = NewbieKit ? NewbieKit->As<GoldKit>() : nullptr;
    if (!kit) NewbieKit = {};
    if (kit && lblDisplayedAmount) lblDisplayedAmount->text = std::to_string(kit->DisplayedAmount);
}

void VehicleKitBehaviour::Initialize(const std::vector<std::any>& parameters) {
    KitBehaviour::Initialize(parameters);
    // The base has already shown the vehicle's picture, so only the kind is left to check.
    if (NewbieKit && !NewbieKit->As<VehicleKit>()) NewbieKit = {};
}
