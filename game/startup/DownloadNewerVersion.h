#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/gui/pages/IQueueablePage.h"

class TextMesh;

// The page "UpdateGame" leads to the store when there is a newer version. When the game server doesn't take this one any more,
// there is no other way out of it.
class DownloadNewerVersion : public Component, public IQueueablePage {
public:
    Ref<SceneObject> btnBack, btnQuitGame;  // one of them shows
    Ref<SceneObject> topBar;                // hidden when this version may not play: it has no profile, and would show 0 gold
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
