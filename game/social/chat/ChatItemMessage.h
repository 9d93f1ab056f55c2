#pragma once

#include "engine/sprites/FlatRenderer.h"
#include "game/social/chat/ChatItem.h"
#include "game/social/chat/Message.h"

class ActivatedUpDownButton;
class BaseSprite;

// A chat message. The player's own messages, those that mention them, and moderators' messages stand out.
class ChatItemMessage : public ChatItem {
public:
    struct Decoration {
        Colour NickColor{1, 212 / 255.f, 163 / 255.f, 1}, MessageColor = NickColor;
    };

    Decoration ownMessage, moderatorMessage;  // moderatorMessage.MessageColor isn't used
    Ref<ActivatedUpDownButton> objectsActivatedForMe, objectsActivatedForOther, objectsActivatedForModerator;  // may be missing
    Ref<BaseSprite> levelFrame, avatarFrame;
    Ref<ClickableItem> senderUiItem;
    Ref<TextMesh> messageLabel;

    void Init(const Tanks::Models::Message& message);

    void WhenWoken() override;

private:
    void GrowToText();
};
