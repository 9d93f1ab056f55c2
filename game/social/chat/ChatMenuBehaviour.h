#pragma once

#include <string>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "game/link/networks/Player.h"
#include "game/social/menus/MenuBehaviour.h"

class ScrollableArea;

// The context menu for a player in the chat.
class ChatMenuBehaviour : public MenuBehaviour {
public:
    static inline Ref<ChatMenuBehaviour> Instance;

    Ref<ScrollableArea> chatScrollArea;

    void ShowContextMenu(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout, const Tanks::Models::Player& player);
    void SetContextMenuPosition(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout) override;

    // Called by the menu's rows.
    void ShowPlayerInfo();
    void SendChatMessage();  // starts a message that addresses this player
    void OnAddToFriends();
    void OnRemoveFromFriends();
    void OnChatBlacklist();
    void ChatComplainQuestion();
    void ChatBanQuestion();

    void WhenWoken() override;
    void WhenDisabled() override { HideMenu(); }

private:
    // A measure against a player: the texts that ask for confirmation and report success, and the request's path.
    struct Measure {
        const char *questionKey, *path, *doneKey;
    };
    static constexpr Measure Blacklisting{"lblChatBlacklistConfirmation", "/chat/blacklist/add", "lblChatBlacklisted"};
    static constexpr Measure Complaint{"lblChatComplaintConfirmation", "/player/chatComplaint", "lblChatComplaintSubmitted"};
    static constexpr Measure Ban{"lblChatBanConfirmation", "/player/chatBan", "lblChatBanned"};

    void HideMenu();
    void LabelBanRow();
    void SetUpSpecialRows();
    void Ask(const Measure& measure);
    Task<> Take(const Measure* measure, Tanks::Models::Player against);

    Tanks::Models::Player chatPlayer;
    Ref<LayoutBox> chatScrollAreaUILayout;  // the menu stays inside it
    std::vector<int> blacklistedPlayerIds;  // during this visit to the hangar; the game server has the full list
};
