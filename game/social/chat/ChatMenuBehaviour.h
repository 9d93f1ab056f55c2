#pragma once

#include <string>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "game/gui/pages/MenuBehaviour.h"
#include "game/social/players/Player.h"

class ScrollableArea;

// What a player can do about somebody in the chat.
class ChatMenuBehaviour : public MenuBehaviour {
public:
    static inline Ref<ChatMenuBehaviour> Instance;

    Ref<ScrollableArea> chatScrollArea;

    void ShowContextMenu(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout, const Tanks::Models::Player& player);
    void SetContextMenuPosition(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout) override;

    // The menu's rows.
    void ShowPlayerInfo();
    void SendChatMessage();  // begins one that addresses him
    void OnAddToFriends();
    void OnRemoveFromFriends();
    void OnChatBlacklist();
    void ChatComplainQuestion();
    void ChatBanQuestion();

    void WhenWoken() override;
    void WhenDisabled() override { HideMenu(); }

private:
    // A step against a player: it is asked about, sent, and reported.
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
    std::vector<int> blacklistedPlayerIds;  // during this visit to the hangar; the game server keeps the whole list
};
