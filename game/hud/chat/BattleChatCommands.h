#pragma once

#include <optional>

#include "game/battle/course/BattleEvents.h"
#include "game/hud/panels/InterfaceModuleBase.h"

class ClickableItem;

// The list of chat commands: ready-made messages that players can send to their team, or to everybody in a deathmatch.
class BattleChatCommands : public InterfaceModuleBase {
public:
    using Id = ChatCall::Command;

    static inline Ref<BattleChatCommands> Instance;
    static bool OnScreen() { return Instance && Instance->IsActive(); }

    bool CanSend() const;
    void OpenChatCommands();
    void OnCommandClick(Ref<ClickableItem> button);
    void SendChatMessage(int playerId, Id command);

    void WhenWoken() override;

protected:
    void AfterStateChange() override;

private:
    void OnWindowVisibility(bool isShown);

    std::optional<double> lastCommandSendTime;  // real time
};

// Marks each button of the list with its command.
class BattleChatCommandItem : public Component {
public:
    BattleChatCommands::Id id = BattleChatCommands::Id::Attack;
};
