#pragma once

#include <optional>
#include <vector>

#include "engine/sprites/BaseSprite.h"
#include "game/battle/chat/BattleChatPanelItemData.h"

class VehicleController;

// One vehicle on the radar: green for a friend, else red. The main one is the enemy with whom the player last exchanged missiles.
class RadarPoint : public Component {
public:
    static constexpr float MAIN_ENEMY_SCALE_MULTIPLIER = 1.5f;

    Ref<BaseSprite> mainPoint;
    std::vector<Ref<BaseSprite>> additionalSpritesToScale;
    Ref<SceneObject> chatMessageWrapper;  // a bubble; may be missing

    void Target(const Ref<VehicleController>& vehicle);  // once, when it has been made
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
