#pragma once

#include <optional>

#include "engine/sprites/BaseSprite.h"
#include "game/battle/chat/BattleChatPanelItemData.h"

class ToggleButtonGroup;
class VehicleController;

// One vehicle on the minimap. Pictures that turn are drawn pointing right; the view cone 45 degrees below that.
class MinimapTankIcon : public Component {
public:
    Ref<BaseSprite> image;
    Ref<SceneObject> radar;                   // the view cone, of the own vehicle only
    Colour enemyColor, friendColor, meColor;  // of planes and spaceships; the others have three pictures
    int myIconOrder = 13, otherPlayerIconOrder = 12;
    Ref<SceneObject> chatMessageWrapper;               // a bubble; may be missing, like the next one
    Ref<ToggleButtonGroup> chatMessageCustomWrappers;  // its looks: own, friend, enemy

    void Setup(int playerId);
    void SetupChatMessage(const BattleChatPanelItemData& data);

    void EachFrame() override;

private:
    void ShowSide();

    Ref<VehicleController> player;
    std::optional<BattleChatPanelItemData> chatMessageData;
};
