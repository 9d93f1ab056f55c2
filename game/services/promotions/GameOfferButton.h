#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "game/services/promotions/GameOffer.h"

class BaseSprite;
class MoneyIcon;
class TextMesh;

namespace Bravik::Offers {
// An offer in the hangar's side panel: the game's icon and name, and the reward for installing it.
class GameOfferButton : public Component {
public:
    Ref<SceneObject> wrapper, rewardLine;
    Ref<BaseSprite> iconUp, iconDown;  // iconDown may be missing
    Ref<TextMesh> lblGameName, lblReward;
    Colour gameNameTextColor, gameNameColor{1, 0.7f, 0, 1};  // of the words before the name, and of the name
    Colour awardTextColor;
    Ref<MoneyIcon> moneyIcon;

    Event<Ref<GameOfferButton>> Clicked;
    GameOffer gameOffer;

    void SetGame(const GameOffer& offer);
    void UpdateElements();
    void OnClicked();

    void WhenWoken() override;
};
}
