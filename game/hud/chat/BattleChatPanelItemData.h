#pragma once

#include <optional>
#include <string>

#include "game/hud/chat/BattleChatCommands.h"
#include "game/vehicles/weapons/GunShellInfo.h"

// A player's chat command, as the chat panel, the minimap and the nameplates show it for a while.
struct BattleChatPanelItemData {
    BattleChatPanelItemData(int playerId, BattleChatCommands::Id messageId, double showingTime)
        : netPlayerId(playerId), messageId(messageId), showingTime(showingTime) {}
    BattleChatPanelItemData(int playerId, std::string nickname, BattleChatCommands::Id messageId, double showingTime)
        : netPlayerId(playerId), messageId(messageId), showingTime(showingTime), cachedPlayerNickname(std::move(nickname)) {}
    virtual ~BattleChatPanelItemData() = default;

    int netPlayerId;
    BattleChatCommands::Id messageId;
    double showingTime;  // real time at which it came

    bool IsLive() const;
    std::string Country() const;  // the name of a flag; "xx" means none
    const std::string& PlayerNickname() const { return NameOf(netPlayerId, cachedPlayerNickname); }
    std::string ChatMessage() const;

protected:
    // A name is looked up once, so that a line keeps it when its player leaves.
    static const std::string& NameOf(int playerId, std::optional<std::string>& cached);

private:
    mutable std::optional<std::string> cachedPlayerNickname;
};

// The line of a kill; its sender is the killer.
struct BattleInfoPanelKillingItemData : BattleChatPanelItemData {
    BattleInfoPanelKillingItemData(int killerId, std::string killerPlayerName, BattleChatCommands::Id messageId, double showingTime,
                                   int victimId, std::optional<std::string> victimName, GunShellInfo::ShellType shellType)
        : BattleChatPanelItemData(killerId, std::move(killerPlayerName), messageId, showingTime),
          victimId(victimId),
          shellType(shellType),
          cachedName(std::move(victimName)) {}

    int victimId;
    GunShellInfo::ShellType shellType;

    const std::string& VictimName() const { return NameOf(victimId, cachedName); }

private:
    mutable std::optional<std::string> cachedName;
};
