#pragma once

#include <memory>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class BaseSprite;
class SlicedSprite;
class TextMesh;
struct BattleChatPanelItemData;

// A line of the chat panel: flag, name, and a chat command, or the weapon and the victim of a kill.
class BattleChatPanelItem : public Component {
public:
    Ref<SceneObject> wrapper;
    Ref<SlicedSprite> strip;  // the background of the whole line
    Ref<BaseSprite> sprFlag, sprIcon;
    Ref<TextMesh> lblPlayerNick, lblMessage;
    Colour myNickColor, friendNickColor, enemyNickColor, normalChatMessageColor;

    void SetActive(bool shown);
    void Setup(std::shared_ptr<const BattleChatPanelItemData> line);
    Colour GetColorByPlayerId(int playerId) const;

    void EachFrame() override;

private:
    void FitStrip();

    std::shared_ptr<const BattleChatPanelItemData> data;
};
