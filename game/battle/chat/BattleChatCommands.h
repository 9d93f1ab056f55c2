#pragma once

#include <optional>

#include "engine/base/Enum.h"
#include "game/hud/panels/InterfaceModuleBase.h"

class ClickableItem;

// The list of calls that a player can make to his team, or in a deathmatch to all.
class BattleChatCommands : public InterfaceModuleBase {
public:
    // Call 3 has the text battleChatCommand_3 and the voice line VoiceEventKey::ChatMyAttack + 3.
    INNER_ENUM(Id, Attack, Affirmative, HelpMe, NotInterfere, Negative, Thanks, Killing)  // Killing is no call: it marks a kill's line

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

// On each button of the list.
class BattleChatCommandItem : public Component {
public:
    BattleChatCommands::Id id = BattleChatCommands::Id::Attack;
};
