#include "game/social/chat/ChatItemMessage.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/LayoutBox.h"
#include "game/gui/avatars/Avatar.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/Edition.h"
#include "game/options/Game.h"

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

    // 1. Does it concern the player?
    const std::string& ownName = ProfileInfo::PlayerName();
    const bool isOwn = player.id == ProfileInfo::profileId;
    const bool concernsMe = isOwn || (!ownName.empty() && message.content.find(ownName) != std::string::npos);

    // 2. The colours.
    if (message.isModerator || concernsMe) nameLabel->colour = (message.isModerator ? moderatorMessage : ownMessage).NickColor;
    if (concernsMe) messageLabel->colour = ownMessage.MessageColor;
    // If the player is a moderator, the name on their own messages has a moderator's colour, but the frames have the one for own messages.
    if (Edition::Current().looks.doChatFramesMatchNames)
        avatarFrame->colour = levelFrame->colour = isOwn ? ownMessage.NickColor : nameLabel->colour;

    // 3. The marks for the kind of sender.
    for (const auto& marks : {objectsActivatedForMe, objectsActivatedForOther, objectsActivatedForModerator})
        if (marks) marks->Activated(false);
    const auto marks = isOwn ? objectsActivatedForMe : message.isModerator ? objectsActivatedForModerator : objectsActivatedForOther;
    if (marks) marks->Activated(true);
}

// The template fits a message of usual length. For a longer one the row's lower edge moves down, so that the text stays out of
// the next row.
void ChatItemMessage::GrowToText() {
    constexpr float margin = 10;
    const float textBottom = messageLabel->object.pose.position.y + messageLabel->EstimatedBounds(messageLabel->text).y;
    if (const float lacking = layout->area.y - (textBottom - margin); lacking > 0) layout->Reshape({0, -lacking, 0}, /*moveMax=*/{});
}
