#include "game/services/promotions/GameOfferButton.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/labels/MoneyIcon.h"
#include "game/gui/pages/RightPanel.h"
#include "game/link/texts/Localizer.h"

using Bravik::Offers::GameOfferButton;
using HelpTools::ToSprite2dColorFormatString;

SCENE_CLASS(GameOfferButton, Component, wrapper, rewardLine, iconUp, iconDown, lblGameName, lblReward, gameNameTextColor, gameNameColor,
            awardTextColor, moneyIcon, OnClicked)

void GameOfferButton::WhenWoken() {
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &GameOfferButton::UpdateElements);
}

void GameOfferButton::SetGame(const GameOffer& offer) {
    gameOffer = offer;
    iconUp->picture = offer.id;
    if (iconDown) iconDown->picture = offer.id;
    UpdateElements();
}

void GameOfferButton::UpdateElements() {
    // This label always supports colour codes, lblReward only if its template says so.
    lblGameName->text = Localizer::GetText("lblBravikGameOfferName", {ToSprite2dColorFormatString(gameNameTextColor),
                                                                      ToSprite2dColorFormatString(gameNameColor), gameOffer.name});

    const ProfileInfo::Price& award = gameOffer.award;
    rewardLine->Active(award.value > 0);
    if (award.value <= 0) return;
    const auto code = [this](Colour colour) { return lblReward->inlineStyling ? ToSprite2dColorFormatString(colour) : ""; };
    lblReward->text =
        Localizer::GetText("lblBravikGameOfferReward", {code(awardTextColor), code(award.MoneySpecificColor()), award.LocalizedValue()});
    moneyIcon->IsGold(award.currency == ProfileInfo::PriceCurrency::Gold);
}

void GameOfferButton::OnClicked() {
    if (!RightPanel::IsSwiped()) Clicked(this);
}
