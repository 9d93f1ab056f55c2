#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/gui/pages/IQueueablePage.h"

class TextMesh;

// The page "UpdateGame", which leads to the store if there is a newer version. If the game server no longer accepts this version, there is
// no other way out of the page.
class DownloadNewerVersion : public Component, public IQueueablePage {
public:
    Ref<SceneObject> btnBack, btnQuitGame;  // btnQuitGame replaces btnBack if this version may not play
    Ref<SceneObject> topBar;                // hidden if this version may not play: it has no profile, and would show 0 gold
    Ref<TextMesh> lblDescription;
    Colour lblDescriptionColor, lblDescription_GameNameColor;

    static bool IsNeededToShowUpdateGameWindow();

    void RedirectToPlayMarket();
    void ClosePopUpWindow();
    void QuitGame();

    void BeforeActivation() override;
    void Activated() override {}
    void WhenWoken() override;

private:
    void ShowUpdateGameWindow();
    void CheckForShowUpdateGameWindow();
};
