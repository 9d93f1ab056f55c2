#include "game/hud/chat/BattleChatPanelItem.h"
#include "game/gui/pictures/CountryFlags.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleController.h"
#include "game/hud/chat/BattleChatPanel.h"
#include "game/hud/chat/BattleChatPanelItemData.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BattleChatPanelItem, Component, wrapper, strip, sprFlag, sprIcon, lblPlayerNick, lblMessage, myNickColor, friendNickColor,
            enemyNickColor, normalChatMessageColor)

void BattleChatPanelItem::SetActive(bool shown) {
    wrapper->Active(shown);
}

void BattleChatPanelItem::Setup(std::shared_ptr<const BattleChatPanelItemData> line) {
    data = std::move(line);
    CountryFlags::Show(*sprFlag, data->Country());
    lblPlayerNick->text = data->PlayerNickname();
    lblPlayerNick->colour = GetColorByPlayerId(data->netPlayerId);

    const auto* kill = dynamic_cast<const BattleInfoPanelKillingItemData*>(data.get());
    sprIcon->object.Active(kill != nullptr);
    lblMessage->text = kill ? kill->VictimName() : data->ChatMessage();
    lblMessage->colour = kill ? GetColorByPlayerId(kill->victimId) : normalChatMessageColor;
    if (!kill) return;
    const auto* shell = BattleChatPanel::Instance->GetShellData(kill->shellType);
    sprIcon->picture = shell ? shell->spriteName : "bonus_kill";
}

Colour BattleChatPanelItem::GetColorByPlayerId(int playerId) const {
    const auto vehicle = BattleController::Vehicle(playerId);
    if (vehicle && vehicle->IsMain()) return myNickColor;
    return vehicle && vehicle->IsMainsFriend() ? friendNickColor : enemyNickColor;
}

void BattleChatPanelItem::EachFrame() {
    if (!data || !wrapper->Active()) return;
    data->IsLive() ? FitStrip() : SetActive(false);
}

// The line is aligned to the right: it ends at x = 0, and its flag lies further left the longer its texts are. The strip extends beyond
// both ends by the same margin, which is its own x in the template.
void BattleChatPanelItem::FitStrip() {
    const float begin = wrapper->World().PointInside(sprFlag->Bounds().min).x, margin = strip->object.pose.position.x;
    strip->dimensions.x = margin + margin - begin;
}
