/*
 * Tells the player about a newer version, on a page that is opened at once by GameUpdateRequired
 * or queued after the hangar's start. Both ways first ask IsNeededToShowUpdateGameWindow, and
 * BeforeActivation then fills in the page. All of them read ProfileInfo, which must therefore be
 * up to date before either event.
 */
#include "game/startup/DownloadNewerVersion.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/texts/Localizer.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(DownloadNewerVersion, Component, btnBack, btnQuitGame, topBar, lblDescription, lblDescriptionColor,
            lblDescription_GameNameColor, RedirectToPlayMarket, ClosePopUpWindow, QuitGame)

void DownloadNewerVersion::WhenWoken() {
    Dispatcher::Subscribe(EventId::GameUpdateRequired, this, &DownloadNewerVersion::ShowUpdateGameWindow);
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &DownloadNewerVersion::CheckForShowUpdateGameWindow);
}

// The game server names a version only if it is newer than this one. Web pages always load the newest.
bool DownloadNewerVersion::IsNeededToShowUpdateGameWindow() {
    // An important update is enough by itself, even if no version is named.
    return !SocialSettings::IsWebPlatform() && (ProfileInfo::importantUpdate || !ProfileInfo::version.empty());
}

void DownloadNewerVersion::ShowUpdateGameWindow() {
    if (!IsNeededToShowUpdateGameWindow()) return;
    BeforeActivation();  // GUIPager calls this only for queued pages
    GUIPager::SetActivePage("UpdateGame");
}

void DownloadNewerVersion::CheckForShowUpdateGameWindow() {
    if (IsNeededToShowUpdateGameWindow()) GUIPager::EnqueuePage("UpdateGame");
}

void DownloadNewerVersion::BeforeActivation() {
    const std::string textColour = HelpTools::ToSprite2dColorFormatString(lblDescriptionColor);
    const std::string nameColour = HelpTools::ToSprite2dColorFormatString(lblDescription_GameNameColor);
    // The text's colour is passed again after the name, so that the words that follow can return
    // to it.
    lblDescription->text = Localizer::GetText("lblNewVersionUpdate", {textColour, nameColour, Device::ProductName(), textColour});
    // Just one of the two buttons is shown. Both are set each time, so nothing depends on what an
    // earlier visit left.
    btnBack->Active(!ProfileInfo::importantUpdate);
    btnQuitGame->Active(ProfileInfo::importantUpdate);
    // The bar may be missing, unlike the buttons. Nothing here shows it again.
    if (topBar && ProfileInfo::importantUpdate) topBar->Active(false);
}

void DownloadNewerVersion::RedirectToPlayMarket() {
    // The store has to be opened first, while the game is still running.
    HelpTools::OpenURL(ProfileInfo::marketURL);
    QuitGame();
}

void DownloadNewerVersion::ClosePopUpWindow() {
    GUIPager::ToMainMenu();
}

void DownloadNewerVersion::QuitGame() {
    // Gives the answer Yes itself, without asking the player.
    HangarController::QuitGame(MessageBox::Answer::Yes);
}
