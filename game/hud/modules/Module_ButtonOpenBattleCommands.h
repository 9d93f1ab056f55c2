#pragma once

#include "game/hud/panels/InterfaceModuleBase.h"

class ActivatedUpDownButton;
class ProgressBar;
struct ChatCall;

// The button that opens the list of chat commands. After the player has sent one, it is disabled, and a bar shows for how long.
class Module_ButtonOpenBattleCommands : public InterfaceModuleBase {
public:
    Ref<ActivatedUpDownButton> activationScript;
    Ref<ProgressBar> delayProgressBar;  // may be missing

    void WhenWoken() override;
    void EachFrame() override;

private:
    void OnBattleChatCommand(const ChatCall& call);
    void Counter(float seconds);

    float counter = 0;  // seconds since the player's last command
};
