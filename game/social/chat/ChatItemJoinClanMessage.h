#pragma once

#include "game/social/chat/ChatItem.h"

// What the clan's room shows to a player without a clan.
class ChatItemJoinClanMessage : public ChatItem {
public:
    Ref<ClickableItem> btnClansUiItem;

    void WhenWoken() override;

private:
    void OpenClans();
};
