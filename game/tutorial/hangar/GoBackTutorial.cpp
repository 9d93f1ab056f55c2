#include "game/tutorial/hangar/GoBackTutorial.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/hangar/pages/MainMenuButtons.h"
#include "game/tutorial/hangar/ModuleTutorials.h"
#include "game/tutorial/hangar/PatternTutorials.h"
#include "game/tutorial/hangar/VehicleTutorials.h"

// This step needs fewer events than others. It begins with a purchase, and ends when the player goes to another page.
void GoBackTutorial::WhenWoken() {
    holder = object.Get<TutorialHolder>();
    // Late, because the tutorials that IsActive asks must have noted the purchase.
    RefreshOn({EventId::ModuleReceived, EventId::CamouflageBought, EventId::VehicleInstalled}, Dispatcher::LATE_PRIORITY);
    RefreshOn({EventId::PageChanged}, Dispatcher::NORMAL_PRIORITY);  // needn't be late, because a change of page notes no purchase
}

bool GoBackTutorial::IsActive() const {
    const auto& pattern = BuyPatternTutorial::Instance;
    const auto& vehicle = BuyVehicleTutorial::Instance;  // spare: null, because nothing builds that step
    return IsRecentlyFinished() && IsOnPage() &&
           (BuyModuleUpgradeTutorial::HasJustReceivedModule() || (pattern && pattern->JustReceivedCamouflage) ||
            (vehicle && vehicle->JustInstalledVehicle));
}

Task<> GoBackTutorial::InstantiateTutorialParts() {
    const auto& button = Buttons().BackBtn();
    const Vec2 place = PlaceOf(button, CamAnchors::upperLeft) + Vec2{BackArrowXOffset(), BackArrowYOffset()};
    constexpr float upLeft = -135;  // degrees; at 0 the arrow points down
    co_await InstantiateArrow(button, CamAnchors::upperLeft, place, upLeft, "backArrow");
}
