#include "game/social/chat/ChatItem.h"

#include "engine/base/Utf8.h"
#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/LayoutBox.h"
#include "game/gui/avatars/Avatar.h"
#include "game/social/chat/ChatMenuBehaviour.h"
#include "game/social/chat/ChatPage.h"
#include "game/social/players/ShownLevel.h"

SCENE_CLASS(ChatItem, Component, nameLabel, lblUserLevel, avatar, maxNickMeshXBound)

Ref<ChatItem> ChatItem::Create(const Ref<ChatPage>& page, const Ref<ChatItem>& itemTemplate) {
    const auto item = itemTemplate->object.Copy(&page->object)->Get<ChatItem>();
    item->parentChatPage = page;
    item->layout = item->object.Get<LayoutBox>();
    return item;
}

void ChatItem::ShowPlayer(const Tanks::Models::Player& shown) {
    player = shown;

    std::string nick = player.nickName;
    while (!nick.empty() && nameLabel->EstimatedBounds(nick).width > float(maxNickMeshXBound))
        nick = FirstCharacters(nick, CharacterCount(nick) - 1);
    nameLabel->text = nick;

    avatar->Init(player);
    avatar->DownloadAvatar();
    lblUserLevel->text = std::to_string(ShownLevel(player.score));  // in the chat, the score is the player's experience
}

void ChatItem::ShowPlayerMenu(Ref<ClickableItem> tapped) {
    ChatMenuBehaviour::Instance->ShowContextMenu(tapped, layout, player);
}
