#include "game/tutorial/hangar/EnterNameTutorial.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/hangar/pages/MainMenuButtons.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"

bool EnterNameTutorial::IsNameSettled() {
    return ProfileInfo::nickEntered || ProfileInfo::nickRejected;
}

void EnterNameTutorial::WhenWoken() {
    Tutorial::WhenWoken();
    Dispatcher::Subscribe(EventId::NickNameManuallyChanged, {this, &EnterNameTutorial::CloseTutorial});
    // The server's answer to the name may be lost. The profile then shows that it is settled.
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, {this, &EnterNameTutorial::Init});
}

void EnterNameTutorial::Init() {
    Tutorial::Init();
    if (IsNameSettled()) CloseTutorial();
}

Task<> EnterNameTutorial::InstantiateTutorialParts() {
    if (const auto character = co_await InstantiateCharacterAbove(Buttons().VehicleShopBtn()))
        InstantiateMessage(character, "tutorialMessage_0");
}

// In interface units. ByAspect takes the values for 16:9, 4:3 and 16:10.
float EnterNameTutorial::MessageYOffset() const {
    if (GameData::IsGame(Game::Drovane)) return ByAspect(-50, 100, -50);
    if (GameData::IsGame(Game::Quillon | Game::Orvalis)) return ByAspect(-109, 66, -64);
    if (GameData::IsGame(Game::Pemzik)) return ByAspect(75, 230, 100);
    if (GameData::IsGame(Game::Aircrafts)) return ByAspect(80, 250, 120);
    return Tutorial::MessageYOffset();
}
