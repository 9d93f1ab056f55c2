#include "game/social/chat/ChatItemMessage.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/LayoutBox.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/social/players/Avatar.h"

SCENE_RECORD(ChatItemMessage::Decoration, NickColor, MessageColor)
SCENE_CLASS(ChatItemMessage, ChatItem, ownMessage, moderatorMessage, objectsActivatedForMe, objectsActivatedForOther,
            objectsActivatedForModerator, levelFrame, avatarFrame, senderUiItem, messageLabel)

void ChatItemMessage::WhenWoken() {
    senderUiItem->OnClick += {this, &ChatItemMessage::ShowPlayerMenu};
}

void ChatItemMessage::Init(const Tanks::Models::Message& message) {
    ShowPlayer(message.sender);
    messageLabel->text = messageLabel->inlineStyling ? TextMesh::Plain(message.content) : message.content;
    GrowToText();

    // 1. Whom it concerns.
    const std::string& ownName = ProfileInfo::PlayerName();
    const bool isOwn = player.id == ProfileInfo::profileId;
    const bool concernsMe = isOwn || (!ownName.empty() && message.content.find(ownName) != std::string::npos);

    // 2. Its colours.
    if (message.isModerator || concernsMe) nameLabel->colour = (message.isModerator ? moderatorMessage : ownMessage).NickColor;
    if (concernsMe) messageLabel->colour = ownMessage.MessageColor;
    // In these editions the frames have the name's colour, or that of own messages where the player is a moderator himself.
    if (GameData::IsGame(Game::Kestrane | Game::Orvalis | Game::Halvren))
        avatarFrame->colour = levelFrame->colour = isOwn ? ownMessage.NickColor : nameLabel->colour;

    // 3. The marks of its sender's kind.
    for (const auto& marks : {objectsActivatedForMe, objectsActivatedForOther, objectsActivatedForModerator})
        if (marks) marks->Activated(false);
    const auto marks = isOwn ? objectsActivatedForMe : message.isModerator ? objectsActivatedForModerator : objectsActivatedForOther;
    if (marks) marks->Activated(true);
}

// The template has room for a usual message. For a longer one the row's lower edge moves down, or the text would run into the next row.
void ChatItemMessage::GrowToText() {
    constexpr float margin = 10;
    const float textBottom = messageLabel->object.pose.position.y + messageLabel->EstimatedBounds(messageLabel->text).y;
    if (const float lacking = layout->area.y - (textBottom - margin); lacking > 0) layout->Reshape({0, -lacking, 0}, /*moveMax=*/{});
}
