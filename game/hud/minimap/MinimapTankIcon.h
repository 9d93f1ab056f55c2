#pragma once

#include <optional>

#include "engine/sprites/BaseSprite.h"
#include "game/hud/chat/BattleChatPanelItemData.h"

class ToggleButtonGroup;
class VehicleController;

// A vehicle's icon on the minimap. Pictures that rotate are drawn pointing right; the view cone is drawn 45 degrees below that.
class MinimapTankIcon : public Component {
public:
    Ref<BaseSprite> image;
    Ref<SceneObject> radar;                   // the view cone, for the player's vehicle only
    Colour enemyColor, friendColor, meColor;  // for vehicles that fly; the others have three pictures instead
    int myIconOrder = 13, otherPlayerIconOrder = 12;
    Ref<SceneObject> chatMessageWrapper;               // a speech bubble; may be missing, like the next one
    Ref<ToggleButtonGroup> chatMessageCustomWrappers;  // its versions: player, friend, enemy

    void Setup(int playerId);
    void SetupChatMessage(const BattleChatPanelItemData& data);

    void EachFrame() override;

private:
    void ShowSide();

    Ref<VehicleController> player;
    std::optional<BattleChatPanelItemData> chatMessageData;
};
