#include "game/tutorial/hangar/GoToBattleTutorial.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/hangar/pages/MainMenuButtons.h"

void GoToBattleTutorial::WhenWoken() {
    Tutorial::WhenWoken();
    Dispatcher::Subscribe(EventId::WentToBattle, {this, &GoToBattleTutorial::CloseTutorial});
}

Task<> GoToBattleTutorial::InstantiateTutorialParts() {
    const auto character = co_await InstantiateCharacter(Buttons().VehicleShopBtn());
    if (!character) co_return;
    InstantiateMessage(character, "tutorialMessage_1");
    InstantiateArrowAbove(Buttons().GoToBattleBtn());
}
