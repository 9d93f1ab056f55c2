#include "game/tutorial/hangar/EnterNameTutorial.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/hangar/pages/MainMenuButtons.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"

bool EnterNameTutorial::IsNameSettled() {
    return ProfileInfo::nickEntered || ProfileInfo::nickRejected;
}

void EnterNameTutorial::WhenWoken() {
    Tutorial::WhenWoken();
    Dispatcher::Subscribe(EventId::NickNameManuallyChanged, this, &EnterNameTutorial::CloseTutorial);
    // The server's answer to the name may be lost. The next profile then shows that the name is settled.
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &EnterNameTutorial::Init);
}

void EnterNameTutorial::Init() {
    Tutorial::Init();
    if (IsNameSettled()) CloseTutorial();
}

Task<> EnterNameTutorial::InstantiateTutorialParts() {
    if (const auto character = co_await InstantiateCharacterAbove(Buttons().VehicleShopBtn()))  // the tutor's usual place
        InstantiateMessage(character, "tutorialMessage_0");
}

// In interface units. This has no effect at present, because the message's template has an anchor of its own. ByAspect takes the values for
// 16:9, 4:3 and 16:10. A missing edition is a compile error.
float EnterNameTutorial::MessageYOffset() const {
    using enum Interface;
    switch (GameData::CurInterface()) {
        case Drovane:
            return ByAspect(-50, 100, -50);
        case Quillon:
        case Orvalis:
            return ByAspect(-109, 66, -64);
        case Pemzik:
            return ByAspect(75, 230, 100);
        case Halvren:
        case Kestrane:
            return ByAspect(80, 250, 120);
        case Yselle:
        case Nortage:
        case Zentrik:
        case Morkane:
            break;
    }
    return Tutorial::MessageYOffset();
}
