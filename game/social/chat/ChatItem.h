#pragma once

#include "engine/objects/Component.h"
#include "game/link/networks/Player.h"

class Avatar;
class ChatPage;
class ClickableItem;
class LayoutBox;
class TextMesh;

// An entry on a chat page. It may be filled while the page is hidden, so before WhenWoken.
class ChatItem : public Component {
public:
    Ref<TextMesh> nameLabel, lblUserLevel;
    Ref<Avatar> avatar;
    int maxNickMeshXBound = 313;  // wider nicknames are cut
    Ref<LayoutBox> layout;

    static Ref<ChatItem> Create(const Ref<ChatPage>& page, const Ref<ChatItem>& itemTemplate);

protected:
    void ShowPlayer(const Tanks::Models::Player& shown);
    void ShowPlayerMenu(Ref<ClickableItem> tapped);

    Tanks::Models::Player player;
    Ref<ChatPage> parentChatPage;
};
