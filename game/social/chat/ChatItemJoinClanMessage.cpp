#include "game/social/chat/ChatItemJoinClanMessage.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ClickableItem.h"
#include "game/social/clans/ClansManager.h"

SCENE_CLASS(ChatItemJoinClanMessage, ChatItem, btnClansUiItem)

void ChatItemJoinClanMessage::WhenWoken() {
    btnClansUiItem->OnClick += {this, &ChatItemJoinClanMessage::OpenClans};
}

void ChatItemJoinClanMessage::OpenClans() {
    ClansManager::Instance->OpenClansWebPage();
}
