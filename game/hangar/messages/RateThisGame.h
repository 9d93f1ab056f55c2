#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/gui/pages/IQueueablePage.h"

class PriceRenderer;
class TextMesh;

// Asks regular players who have just won a battle to rate the game. The game server stores the answer and pays the award.
class RateThisGame : public Component, public IQueueablePage {
public:
    Ref<SceneObject> rateThisGameWrapper;  // spare: nothing reads it
    Ref<TextMesh> lblRateThisGame;
    Ref<PriceRenderer> rateBonus;
    Colour lblRateThisGame_GameNameColor, lblRateThisGameColor;

    void RedirectToPlayMarket();
    void OnRateCancel();
    void ClosePopUpWindow();

    void WhenWoken() override;
    void BeforeActivation() override;
    void Activated() override {}

private:
    void CheckForRateThisGamePopup();
};
