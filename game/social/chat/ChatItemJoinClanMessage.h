#pragma once

#include "game/social/chat/ChatItem.h"

// Shown in the clan's room to players without a clan.
class ChatItemJoinClanMessage : public ChatItem {
public:
    Ref<ClickableItem> btnClansUiItem;

    void WhenWoken() override;

private:
    void OpenClans();
};
