#include "game/tutorial/hangar/GoToBattleTutorial.h"

#include "engine/device/Device.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hangar/pages/MainMenuButtons.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

void GoToBattleTutorial::WhenWoken() {
    Tutorial::WhenWoken();
    Dispatcher::Subscribe(EventId::WentToBattle, this, &GoToBattleTutorial::CloseTutorial);
}

Task<> GoToBattleTutorial::InstantiateTutorialParts() {
    const auto character = co_await InstantiateCharacterAbove(Buttons().VehicleShopBtn());  // the tutor's usual place
    if (!character) co_return;
    // Zentrik has no battle tutorial, so its players learn here how to drive.
    const std::string driving = Device::TouchControls() ? "tutorialMessage_86" : "tutorialMessageKey_86";
    InstantiateMessage(character, GameData::IsGame(Game::Zentrik) ? driving : "tutorialMessage_1");
    InstantiateArrowAbove(Buttons().GoToBattleBtn());
}
