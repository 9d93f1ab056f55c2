#include "game/hangar/messages/RateThisGame.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/profile/BattleCounters.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/services/GameDataServices.h"
#include "game/social/networks/SocialSettings.h"
#include "game/sound/VoiceEventKey.h"

SCENE_CLASS(RateThisGame, Component, rateThisGameWrapper, lblRateThisGame, rateBonus, lblRateThisGame_GameNameColor, lblRateThisGameColor,
            RedirectToPlayMarket, OnRateCancel, ClosePopUpWindow)

void RateThisGame::WhenWoken() {
    if (!SocialSettings::IsWebPlatform()) Dispatcher::Subscribe(EventId::AfterHangarInit, this, &RateThisGame::CheckForRateThisGamePopup);
}

void RateThisGame::CheckForRateThisGamePopup() {
    constexpr int launchesOfARegular = 5;
    // The rank is reset at once, so that reloading the hangar, such as after buying VIP, doesn't ask again.
    const bool hasJustWon = !HangarController::FirstEnter() && std::exchange(BattleCounters::MyVehicleRank, BattleCounters::noRank) == 1;
    // `isGameRated` is also set when the player declines. If there is an award, they are then asked again.
    const bool isWorthAsking = !ProfileInfo::ratedForBonus && (GameData::isAwardForRateGameEnabled || !ProfileInfo::isGameRated);
    if (ProfileInfo::launchesCount >= launchesOfARegular && hasJustWon && isWorthAsking)
        GUIPager::EnqueuePage("RateThisGame", {.AddToHistory = false, .VoiceEventId = int(VoiceEventKey::RateGameRequired)});
}

void RateThisGame::BeforeActivation() {
    const bool awarded = GameData::isAwardForRateGameEnabled;
    const std::string textColour = HelpTools::ToSprite2dColorFormatString(lblRateThisGameColor);
    const std::string nameColour = HelpTools::ToSprite2dColorFormatString(lblRateThisGame_GameNameColor);
    lblRateThisGame->text = Localizer::GetText(awarded ? "lblRateThisGamePromptForBonus" : "lblRateThisGamePrompt",
                                               {textColour, nameColour, Device::ProductName(), textColour});
    rateBonus->object.Active(awarded);
    if (awarded && GameData::awardForRateGame) rateBonus->Price(*GameData::awardForRateGame);
}

void RateThisGame::RedirectToPlayMarket() {
    HelpTools::OpenURL(ProfileInfo::marketURL);
    Http::Manager::RateThisGame(/*success=*/{}, /*failure=*/{});
    ClosePopUpWindow();
}

void RateThisGame::OnRateCancel() {
    Http::Manager::RateThisGameCancel(/*success=*/{}, /*failure=*/{});
    ClosePopUpWindow();
}

void RateThisGame::ClosePopUpWindow() {
    GUIPager::ToMainMenu();
}
