#pragma once

#include <optional>
#include <vector>

#include "engine/sprites/BaseSprite.h"
#include "game/hud/chat/BattleChatPanelItemData.h"

class VehicleController;

// A vehicle on the radar: green for friends, red for enemies. The main one is the enemy that last exchanged missiles with the player.
class RadarPoint : public Component {
public:
    static constexpr float MAIN_ENEMY_SCALE_MULTIPLIER = 1.5f;

    Ref<BaseSprite> mainPoint;
    std::vector<Ref<BaseSprite>> additionalSpritesToScale;
    Ref<SceneObject> chatMessageWrapper;  // a speech bubble; may be missing

    void Target(const Ref<VehicleController>& vehicle);  // call it once, on a new point
    bool IsMain() const { return isMain; }
    void IsMain(bool value);  // the main one is larger
    void SetupChatMessage(const BattleChatPanelItemData& data);

    void EachFrame() override;

private:
    void Draw();

    Ref<VehicleController> target;
    bool isMain = false;
    float sqrMaxPointDistance = 0;  // from the disc's middle
    Vec3 regularScale;
    std::optional<BattleChatPanelItemData> chatMessageData;
};
