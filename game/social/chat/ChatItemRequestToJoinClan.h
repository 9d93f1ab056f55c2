#pragma once

#include <string>

#include "engine/objects/Coroutine.h"
#include "game/social/chat/ChatItem.h"
#include "game/social/clans/Request.h"

// A request to join the clan, which its commander accepts or rejects.
class ChatItemRequestToJoinClan : public ChatItem {
public:
    Tanks::Models::Request request;
    Ref<ClickableItem> applicantUiItem, btnOkUiItem, btnCancelUiItem;
    bool isDeciding = false;  // the game server would refuse a second tap

    void Init(const Tanks::Models::Request& shown);

    void WhenWoken() override;

private:
    void Approve() { Decide("approve", "ChatApprovedRequestToJoinClan"); }
    void Reject() { Decide("reject", "ChatRejectedRequestToJoinClan"); }
    Task<> Decide(std::string decision, std::string doneKey);
};
