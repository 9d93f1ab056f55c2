#include "game/hud/panels/ProlongationOffer.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/panels/StatTable.h"
#include "game/hud/panels/TopPanelValues.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(ProlongationOffer, Component)

static bool CanProlong() {
    return ProfileInfo::CanBuy(ProfileInfo::Price::Gold(BattleController::Instance->CurrentProlongPrice()));
}

void ProlongationOffer::WhenWoken() {
    Dispatcher::Subscribe(EventId::GameProlonged, this, [this] { mayShowCriticalTime = CanProlong(); });
    Dispatcher::Subscribe(EventId::GoldAcquired, this, [this] {
        if (!TopPanelValues::CriticalTime()) mayShowCriticalTime = CanProlong();
    });
}

// The offer is made once, when the time that is left falls to `ProlongTimeShow`. New gold or a prolongation makes another one possible.
void ProlongationOffer::EachFrame() {
    constexpr float tooLate = 3;  // seconds before the end
    const auto vehicle = BattleController::MyVehicle();
    if (!vehicle || BattleController::IsBattleFinished()) return;
    const float remaining = BattleController::SecondsRemaining();
    if (remaining < tooLate) {
        if (TopPanelValues::CriticalTime()) TopPanelValues::ShowCriticalTime(false);
        return;
    }
    if (!mayShowCriticalTime || !GameData::IsProlongTimeEnabled || remaining > GameData::ProlongTimeShow ||
        StatTable::State() == StatTable::TableState::ExitWaiting)
        return;
    mayShowCriticalTime = false;
    // A battle with double experience can't be prolonged.
    if (CanProlong() && !vehicle->DoubleExperience())
        TopPanelValues::ShowCriticalTime(true, BattleController::Instance->CurrentProlongPrice());
}
